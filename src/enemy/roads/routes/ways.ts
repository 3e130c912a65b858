/**
 * The quickest ways over the roads to one place, from everywhere. Searched outward from the goal, one search serves all
 * who drive there, wherever they come from.
 */

import { chance } from "../../../core/chance.js";
import { angleBetween, DEGREE } from "../../../core/geometry.js";
import type { WorkUnit } from "../../../core/time/time-sliced-job.js";
import { CellHeap } from "../../../landscape/index.js";
import type { RoadKind } from "../../../terrain/terrain-data.js";
import { isOpen } from "../network/fallen-bridges.js";
import { pointAlong } from "../network/lines.js";
import type { RoadPlace } from "../network/nearest-road.js";
import { nodeRoom, type RoadEdge, type RoadNode, roadEdges, roadsVersion } from "../network/road-network.js";

/** How much faster than on a street a vehicle is on each kind of road, and how much slower off them. */
export const ROAD_PACE: Readonly<Record<RoadKind, number>> = {
  highway: 2,
  main: 1.4,
  secondary: 1.4,
  street: 1,
  lane: 1,
  track: 1,
  taxiway: 1,
};
export const OFF_ROAD = 0.5;

/** What the search knows of every node, by its id: worth nothing once a road has come or gone. */
export interface Ways {
  version: number;
  goal: RoadPlace;
  /** From the node to the goal: the least cost, Infinity where the search didn't get. */
  cost_n: Float64Array;
  /** The edge that leads on from it. */
  next_n: (RoadEdge | undefined)[];
  /** What a world unit of an edge costs. */
  price(edge: RoadEdge): number;
}

/** Ticks for a vehicle of speed 1. */
const byTime = ({ kind }: RoadEdge): number => 1 / ROAD_PACE[kind];
/** The way's length. */
export const byLength = (): number => 1;

/**
 * A sharp corner costs as much as so many world units of street. In a town's grid many ways are equally long, and nobody
 * turns at every block.
 */
const CORNER = 10;

const SHARP = 135 * DEGREE;

/** Which way an edge leaves a node, radians. */
function bearing({ pts, a }: RoadEdge, node: RoadNode): number {
  const k = a === node ? 2 : pts.length - 4;
  return Math.atan2(pts[k + 1] - node.y, pts[k] - node.x);
}

const isCorner = (node: RoadNode, one: RoadEdge, next: RoadEdge): boolean =>
  Math.abs(angleBetween(bearing(one, node), bearing(next, node))) < SHARP;

/** Nodes, or roads, looked at in one step of a search. */
const NODES_A_STEP = 200;
const ROADS_A_STEP = 500;

/**
 * Searches from a place outward, as far as `most` allows; each step takes a fraction of a millisecond. Null when roads
 * came or went between two steps.
 */
export function* searchWays(
  goal: RoadPlace,
  price: Ways["price"] = byTime,
  most = Infinity,
): Generator<WorkUnit, Ways | null, void> {
  const version = roadsVersion;
  const room = nodeRoom();
  const cost_n = new Float64Array(room).fill(Infinity);
  // As long as it will be: filled here and there, a list that grows is many times slower.
  const next_n = new Array<RoadEdge | undefined>(room);
  const ways: Ways = { version, goal, cost_n, next_n, price };
  const heap = new CellHeap();
  const reach = (node: RoadNode, cost: number, by: RoadEdge): void => {
    if (cost >= cost_n[node.id]) return;
    cost_n[node.id] = cost;
    next_n[node.id] = by;
    heap.push(node.id, cost);
  };
  const { edge, s } = goal;
  reach(edge.a, s * price(edge), edge);
  reach(edge.b, (edge.len - s) * price(edge), edge);
  for (let looked = 1; !heap.empty; looked++) {
    const cost = heap.least;
    const id = heap.pop();
    const onward = next_n[id]!;
    const { a, b } = onward;
    const node = a.id === id ? a : b;
    if (cost > most) break;
    if (looked % NODES_A_STEP === 0) {
      yield "go on";
      if (version !== roadsVersion) return null;
    }
    if (cost > cost_n[id]) continue;
    for (const road of node.edges) {
      if (!isOpen(road)) continue;
      const begins = cost + (isCorner(node, road, onward) ? CORNER : 0);
      reach(road.a === node ? road.b : road.a, begins + road.len * price(road), road);
    }
  }
  return ways;
}

/** Every place on the roads from which the way to the goal costs just so much: where a drive of that length can begin. */
export function* placesAt(
  { version, goal, cost_n, price }: Ways,
  cost: number,
): Generator<WorkUnit, RoadPlace[], void> {
  const places: RoadPlace[] = [];
  let looked = 0;
  for (const edge of roadEdges) {
    if (++looked % ROADS_A_STEP === 0) yield "go on";
    if (version !== roadsVersion) return [];
    const { a, b, len, land } = edge;
    const whole = len * price(edge);
    if (land !== goal.edge.land || !isOpen(edge)) continue;
    if (edge === goal.edge) {
      // Straight along it, either way.
      for (const s of [goal.s - cost / price(edge), goal.s + cost / price(edge)])
        if (s >= 0 && s <= len) places.push(placeOn(edge, s));
      continue;
    }
    const fromA = cost_n[a.id];
    const fromB = cost_n[b.id];
    // Each half of the edge is left by its own end.
    const turning = (fromB - fromA + whole) / 2;
    const beyondA = cost - fromA;
    const beyondB = cost - fromB;
    if (beyondA >= 0 && beyondA <= Math.min(whole, turning))
      places.push(placeOn(edge, beyondA / price(edge)));
    if (beyondB >= 0 && beyondB < Math.min(whole, whole - turning))
      places.push(placeOn(edge, len - beyondB / price(edge)));
  }
  return places;
}

function placeOn(edge: RoadEdge, s: number): RoadPlace {
  return { ...pointAlong(edge.pts, s), s, d: 0, edge };
}

/** Tries places in any order, one in each step, until one is of use. */
export function* anyOf<T>(
  places: readonly RoadPlace[],
  use: (place: RoadPlace) => T | null,
): Generator<WorkUnit, T | null, void> {
  const left = [...places];
  while (left.length > 0) {
    const [place] = left.splice(Math.floor(chance() * left.length), 1);
    const found = use(place);
    if (found) return found;
    yield "go on";
  }
  return null;
}
