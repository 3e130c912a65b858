/** Which road the network gets next. */

import type { SettlementGate } from "../gates.js";
import { BIG_PIECE } from "../settlements.js";
import { isTown, type Member, type RoadNet, type Target } from "./road-net.js";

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

interface Nearest {
  target: Target;
  square: number;
}

/** The nearest target that isn't the member's own. */
function nearestTarget(net: RoadNet, member: Member, gate: SettlementGate, limit: number): Nearest | null {
  let target: Target | null = null;
  let square = limit * limit;
  for (const candidate of net.targets) {
    if (candidate.owner === member) continue;
    const away = (candidate.x - gate.ax) ** 2 + (candidate.y - gate.ay) ** 2;
    if (away >= square) continue;
    square = away;
    target = candidate;
  }
  return target && { target, square };
}

/** The shortest link from anything not yet joined, so that the network grows outwards. */
export function nextTreeLink(net: RoadNet): Link | null {
  let open = net.members.filter(({ connected, failed }) => !connected && !failed);
  // On a large island the towns come first: highways join them.
  if (isHighwayIsland(net) && open.some(isTown)) open = open.filter(isTown);
  let link: Link | null = null;
  let least = Infinity;
  for (const member of open)
    for (const start of member.starts) {
      const nearest = start.used ? null : nearestTarget(net, member, start, Infinity);
      if (!nearest || nearest.square >= least) continue;
      least = nearest.square;
      link = { member, start, target: nearest.target, isLoop: false };
    }
  return link;
}

/** A town's second way out, on the side away from its first. */
export function loopLink(net: RoadNet, member: Member): Link | null {
  const first = member.starts.find(({ used }) => used);
  const fromFirst = ({ ax, ay }: SettlementGate): number =>
    first ? Math.hypot(ax - first.ax, ay - first.ay) : 0;
  const free = member.starts.filter(({ used }) => !used).sort((a, b) => fromFirst(b) - fromFirst(a));
  for (const start of free) {
    const nearest = nearestTarget(net, member, start, LOOP_REACH * net.plan.piece.size);
    if (nearest) return { member, start, target: nearest.target, isLoop: true };
  }
  return null;
}
