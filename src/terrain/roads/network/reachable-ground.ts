/** Which ground a road can get to: the sea, settlements, the canyon and the wall cut the land into parts. */

import type { WorkUnit } from "../../../core/time/time-sliced-job.js";
import { STEP_X, STEP_Y } from "../../../landscape/grids/neighbours.js";
import { filledGrid, lendGrid, takeBack } from "../../grids.js";
import { texelOf } from "../../texels.js";
import { isOffLand } from "../road-costs.js";
import { BLOCKED, type Member, type RoadNet } from "./road-net.js";

/** Texels looked at between two looks at the clock. */
const TEXELS_PER_UNIT = 1024;

/**
 * Marks in `seen` the texels that a road can reach from one of them. It stops at the first that bears a mark of
 * `until`, and is true then.
 */
export function* markReachable(
  { plan: { data }, marks, isClosedByLandform }: RoadNet,
  seen: Uint8Array,
  first: number,
  until: number,
): Generator<WorkUnit, boolean, void> {
  const { W, H } = data;
  const queue = lendGrid(Int32Array, W * H);
  let count = 1;
  queue[0] = first;
  seen[first] = 1;
  let hasMet = false;
  for (let i = 0; i < count && !hasMet; i++) {
    if (i % TEXELS_PER_UNIT === 0) yield "go on";
    const at = queue[i];
    const column = at % W;
    const row = (at - column) / W;
    for (let step = 0; step < STEP_X.length && !hasMet; step++) {
      const x = column + STEP_X[step];
      const y = row + STEP_Y[step];
      if (x < 0 || y < 0 || x >= W || y >= H) continue;
      const to = y * W + x;
      if (seen[to] || isOffLand(data, at, to) || marks[to] & BLOCKED || isClosedByLandform(to)) continue;
      hasMet = (marks[to] & until) !== 0;
      seen[to] = 1;
      queue[count++] = to;
    }
  }
  takeBack(queue);
  return hasMet;
}

/** Those of some members that a road from another one could reach. */
export function* membersInReach(
  net: RoadNet,
  from: Member,
  others: readonly Member[],
): Generator<WorkUnit, Member[], void> {
  const { data } = net.plan;
  const reached = yield* filledGrid(Uint8Array, net.marks.length);
  for (const { ax, ay } of from.starts) {
    const first = texelOf(data, ax, ay);
    if (!reached[first]) yield* markReachable(net, reached, first, 0);
  }
  const inReach = others.filter(({ starts }) =>
    starts.some(({ ax, ay }) => reached[texelOf(data, ax, ay)] === 1),
  );
  takeBack(reached);
  return inReach;
}
