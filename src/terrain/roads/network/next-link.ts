/** Which road the network gets next. */

import type { WorkUnit } from "../../../core/time/time-sliced-job.js";
import type { SettlementGate } from "../../terrain-data.js";
import { BIG_PIECE } from "../towns/settlements.js";
import { isTown, type Member, type Nearest, type RoadNet, roadBefore, type Target } from "./road-net.js";

/** A road wanted: from a member's gate, steered to the nearest thing it could join. */
export interface Link {
  member: Member;
  start: SettlementGate;
  target: Target;
  /** A town's second road. */
  isLoop: boolean;
}

/** A second road is built when something to join lies within this share of the piece's size. */
const LOOP_REACH = 0.9;

/** An island large enough for highways of its own. */
export function isHighwayIsland({ plan: { piece } }: RoadNet): boolean {
  return !piece.landmass && piece.size >= BIG_PIECE;
}

/** Looks on through the targets that were added since the gate's nearest was last asked for: they are never taken away. */
function lookOn(net: RoadNet, member: Member, gate: SettlementGate, nearest: Nearest): Nearest {
  const { targets } = net;
  for (; nearest.seen < targets.length; nearest.seen++) {
    const candidate = targets[nearest.seen];
    if (candidate.owner === member) continue;
    const away = (candidate.x - gate.ax) ** 2 + (candidate.y - gate.ay) ** 2;
    if (away >= nearest.square) continue;
    nearest.square = away;
    nearest.target = candidate;
  }
  return nearest;
}

/** The shortest link from anything not yet joined, so that the network grows outwards. */
export function* nextTreeLink(net: RoadNet): Generator<WorkUnit, Link | null, void> {
  let open = net.members.filter(({ connected, failed }) => !connected && !failed);
  // On a large island the towns come first: highways join them.
  if (isHighwayIsland(net) && open.some(isTown)) open = open.filter(isTown);
  let link: Link | null = null;
  let least = Infinity;
  for (const member of open) {
    for (const start of member.starts) {
      if (start.used) continue;
      const known = net.nearest.get(start) ?? { target: null, square: Infinity, seen: 0 };
      net.nearest.set(start, known);
      const { target, square } = lookOn(net, member, start, known);
      if (!target || square >= least) continue;
      least = square;
      link = { member, start, target, isLoop: false };
    }
    yield "go on";
  }
  return link;
}

/** A town's second way out, on the side away from its first. */
export function loopLink(net: RoadNet, member: Member): Link | null {
  const first = member.starts.find(({ used }) => used);
  const fromFirst = ({ ax, ay }: SettlementGate): number =>
    first ? Math.hypot(ax - first.ax, ay - first.ay) : 0;
  const free = member.starts
    .filter((start) => !start.used && !roadBefore(net, member, start))
    .sort((a, b) => fromFirst(b) - fromFirst(a));
  for (const start of free) {
    const square = (LOOP_REACH * net.plan.piece.size) ** 2;
    const { target } = lookOn(net, member, start, { target: null, square, seen: 0 });
    if (target) return { member, start, target, isLoop: true };
  }
  return null;
}
