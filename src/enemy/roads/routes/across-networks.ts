/**
 * Not all roads of a land hang together. Whoever is bound for a road that those before him don't lead to leaves them where
 * they come near it, and drives on across country.
 */

import type { WorkUnit } from "../../../core/time/time-sliced-job.js";
import { type RoadPlace, seekRoad } from "../network/nearest-road.js";
import { acrossCountry } from "./off-road.js";
import { type Drive, wayFrom } from "./way-from.js";
import { OFF_ROAD, searchWays, type Ways } from "./ways.js";

/** All ways over one network to the place where it is left, and where the goal's is joined: nowhere beyond water. */
interface Exit {
  ways: Ways;
  joins: RoadPlace | null;
}

/** The ways to a place from everywhere, with the exits of the other networks that somebody has come from. */
export interface Approach {
  ways: Ways;
  exits: Map<number, Exit | null>;
}

export function* seekApproach(goal: RoadPlace): Generator<WorkUnit, Approach | null, void> {
  const ways = yield* searchWays(goal);
  return ways && { ways, exits: new Map() };
}

/** Near the goal or, where water lies in between, near the entry: where the two networks come nearest to each other. */
function* seekExit(entry: RoadPlace, goal: RoadPlace): Generator<WorkUnit, Exit | null, void> {
  const { land, network } = entry.edge;
  const near = (yield* seekRoad(goal, land, undefined, { network })) ?? entry;
  const joins = yield* seekRoad(near, land, undefined, { network: goal.edge.network });
  const last = joins
    ? yield* seekRoad(joins, land, undefined, { network })
    : yield* seekRoad(goal, land, undefined, { network, needsDryWay: false });
  const ways = last && (yield* searchWays(last));
  return ways && { ways, joins };
}

function joined(first: Drive, second: Drive): Drive {
  const [x, y] = first.pts.slice(-2);
  const across = acrossCountry({ x, y }, { x: second.pts[0], y: second.pts[1] });
  const before = first.k.length + across.length / 2 - 1;
  return {
    pts: first.pts.concat(across, second.pts.slice(2)),
    k: first.k.concat(new Array<number>(across.length / 2).fill(OFF_ROAD), second.k.slice(1)),
    bridges: first.bridges.concat(second.bridges.map((bridge) => ({ ...bridge, i: bridge.i + before }))),
  };
}

/** The way from a place on any road; it ends where no dry one leads on. Null where no open road leads there. */
export function* approachFrom(
  { ways, exits }: Approach,
  entry: RoadPlace,
): Generator<WorkUnit, Drive | null, void> {
  const { network } = entry.edge;
  if (network === null || network === ways.goal.edge.network) return wayFrom(ways, entry);
  let exit = exits.get(network);
  if (exit === undefined) {
    exit = yield* seekExit(entry, ways.goal);
    exits.set(network, exit);
  }
  const first = exit && wayFrom(exit.ways, entry);
  if (!first || !exit?.joins) return first;
  const second = wayFrom(ways, exit.joins);
  return second && joined(first, second);
}
