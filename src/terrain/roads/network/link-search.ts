/** Finds the way of one link over the ground: a best-first search that ends at the first road or gate it may join. */

import type { WorkUnit } from "../../../core/time-sliced-job.js";
import { CellHeap } from "../../../landscape/index.js";
import { texelOf, texelX, texelY } from "../../texels.js";
import type { SettlementGate } from "../gates.js";
import {
  COAST_ROOM,
  ESTIMATE,
  FIRST_DIAGONAL,
  POPS_PER_UNIT,
  RESERVED_COST,
  STEP_X,
  STEP_Y,
  stepCost,
} from "../road-costs.js";
import type { Link } from "./next-link.js";
import { type Edge, gateAt, type Member, type RoadNet } from "./road-net.js";

/** A crossing more acute than about 40 degrees is no junction. */
const LEAST_CROSSING = 0.64;
/** A town's second road ends at least this many radii away from it. */
const LOOP_ROOM = 2.5;
/** Beside a road, without joining it, the way is this much dearer. */
const BESIDE_COST = 3;

/** The way found, flat x, y through texel centres, and what it joins. */
export type FoundWay = { path: number[] } & ({ edge: Edge } | { member: Member; gate: SettlementGate });

type Meeting = { edge: Edge } | { member: Member; gate: SettlementGate };

/** The grids of a search, kept for the next one. */
export interface LinkSearch {
  cost: Float32Array;
  from: Int32Array;
  closed: Uint8Array;
  heap: CellHeap;
}

export function newLinkSearch({ plan: { data } }: RoadNet): LinkSearch {
  const texels = data.W * data.H;
  return {
    cost: new Float32Array(texels),
    from: new Int32Array(texels),
    closed: new Uint8Array(texels),
    heap: new CellHeap(),
  };
}

/** What a step meets: something to join, "open" ground, or a road that may not be joined here. */
function meet(net: RoadNet, link: Link, to: number, step: number): Meeting | "open" | "closed" {
  const { member, isLoop } = link;
  const { data } = net.plan;
  const { site } = member;
  const isTooClose =
    isLoop &&
    site !== null &&
    Math.hypot(texelX(data, to) - site.x, texelY(data, to) - site.y) < LOOP_ROOM * site.r;
  const joined = isTooClose ? null : gateAt(net, to);
  if (joined && joined.member !== member) return joined;
  if (net.band[to] === 0) return "open";
  const edge = net.edges[net.band[to] - 1];
  const crossing =
    Math.abs(STEP_X[step] * net.bandY[to] - STEP_Y[step] * net.bandX[to]) /
    Math.hypot(STEP_X[step], STEP_Y[step]);
  return edge.owner === member || isTooClose || crossing < LEAST_CROSSING ? "closed" : { edge };
}

function wayTo({ plan: { data } }: RoadNet, { from }: LinkSearch, goal: number): number[] {
  const backwards: number[] = [];
  for (let at = goal; at >= 0; at = from[at]) backwards.push(texelY(data, at), texelX(data, at));
  return backwards.reverse();
}

export function* searchLink(
  net: RoadNet,
  search: LinkSearch,
  link: Link,
): Generator<WorkUnit, FoundWay | null, void> {
  const { data } = net.plan;
  const { W, H, texel, sd } = data;
  const { cost, from, closed, heap } = search;
  cost.fill(Infinity);
  from.fill(-1);
  closed.fill(0);
  heap.clear();
  const first = texelOf(data, link.start.ax, link.start.ay);
  const goal = texelOf(data, link.target.x, link.target.y);
  const goalColumn = goal % W;
  const goalRow = (goal - goalColumn) / W;
  cost[first] = 0;
  heap.push(first, 0);
  yield "go on";
  for (let pops = 1; !heap.empty; pops++) {
    if (pops % POPS_PER_UNIT === 0) yield "go on";
    const at = heap.pop();
    if (closed[at]) continue;
    closed[at] = 1;
    const column = at % W;
    const row = (at - column) / W;
    for (let step = 0; step < STEP_X.length; step++) {
      const i = column + STEP_X[step];
      const j = row + STEP_Y[step];
      if (i < 0 || j < 0 || i >= W || j >= H) continue;
      const to = j * W + i;
      if (closed[to] || sd[to] < COAST_ROOM || net.blocked[to] || net.isClosedByLandform(to)) continue;
      const met = meet(net, link, to, step);
      if (met === "closed") continue;
      if (met !== "open") {
        from[to] = at;
        return { path: wayTo(net, search, to), ...met };
      }
      let price = stepCost(data, at, to, (step < FIRST_DIAGONAL ? 1 : Math.SQRT2) * texel);
      if (net.beside[to]) price *= BESIDE_COST;
      if (net.reserved[to]) price *= RESERVED_COST;
      if (cost[at] + price >= cost[to]) continue;
      cost[to] = cost[at] + price;
      from[to] = at;
      heap.push(to, cost[to] + Math.hypot(i - goalColumn, j - goalRow) * texel * ESTIMATE);
    }
  }
  return null;
}
