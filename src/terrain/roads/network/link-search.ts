/** Finds the way of one link over the ground: a best-first search that ends at the first road or gate it may join. */

import type { WorkUnit } from "../../../core/time/time-sliced-job.js";
import { FIRST_DIAGONAL, STEP_X, STEP_Y } from "../../../landscape/grids/neighbours.js";
import { CellHeap } from "../../../landscape/index.js";
import { filledGrid, lendGrid, takeBack } from "../../grids.js";
import type { SettlementGate } from "../../terrain-data.js";
import { texelOf, texelX, texelY } from "../../texels.js";
import { ESTIMATE, isOffLand, POPS_PER_UNIT, RESERVED_COST, stepCost } from "../road-costs.js";
import type { Link } from "./next-link.js";
import { markReachable } from "./reachable-ground.js";
import {
  AT_GATE,
  BESIDE_ROAD,
  BLOCKED,
  type Edge,
  gateAt,
  type Member,
  ON_ROAD,
  RESERVED,
  type RoadNet,
  roadBefore,
} from "./road-net.js";

/** A crossing more acute than about 40 degrees is no junction. */
const LEAST_CROSSING = 0.64;
/** Roads meet this many texels from a river at least: the junction lies beside the texel where the search ends. */
const BANK_TEXELS = 1.5;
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
  /** The texels that the search has given a cost. */
  reached: Int32Array;
  reachedCount: number;
  /**
   * By texel: 1 where an earlier search came by and found nothing to join, so that no other need try from there. Null
   * once a road has been added.
   */
  deadEnd: Uint8Array | null;
}

export function* newLinkSearch({ plan: { data } }: RoadNet): Generator<WorkUnit, LinkSearch, void> {
  const texels = data.W * data.H;
  return {
    cost: yield* filledGrid(Float32Array, texels, Infinity),
    from: lendGrid(Int32Array, texels),
    closed: yield* filledGrid(Uint8Array, texels),
    heap: new CellHeap(),
    reached: lendGrid(Int32Array, texels),
    reachedCount: 0,
    deadEnd: null,
  };
}

/** Another road was added: every search may find a way now. */
export function forgetDeadEnds(search: LinkSearch): void {
  takeBack(search.deadEnd);
  search.deadEnd = null;
}

export function closeLinkSearch(search: LinkSearch): void {
  forgetDeadEnds(search);
  takeBack(search.cost, search.from, search.closed, search.reached);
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
  if ((net.marks[to] & ON_ROAD) === 0) return "open";
  // Nobody turns off along a compound's fence, nor from a bridge.
  if (net.marks[to] & RESERVED || (data.riverD && data.riverD[to] < BANK_TEXELS * data.texel))
    return "closed";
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

/** Forgets the last search. */
function startAfresh(search: LinkSearch): void {
  const { cost, closed, reached, reachedCount, heap } = search;
  for (let i = 0; i < reachedCount; i++) {
    cost[reached[i]] = Infinity;
    closed[reached[i]] = 0;
  }
  search.reachedCount = 0;
  heap.clear();
}

function reach(search: LinkSearch, to: number, from: number, cost: number): void {
  if (search.cost[to] === Infinity) search.reached[search.reachedCount++] = to;
  search.cost[to] = cost;
  search.from[to] = from;
}

/** After so many texels a search may well have no end. */
const LONG_SEARCH = 16_384;

/**
 * True when the ground that can be reached from a texel holds a road or a joined gate. Where it doesn't, no search that
 * comes by need try.
 */
function* leadsSomewhere(
  net: RoadNet,
  search: LinkSearch,
  first: number,
): Generator<WorkUnit, boolean, void> {
  const { deadEnd } = search;
  const seen = yield* filledGrid(Uint8Array, net.marks.length);
  if (deadEnd) seen.set(deadEnd);
  if (yield* markReachable(net, seen, first, ON_ROAD | AT_GATE)) {
    takeBack(seen);
    return true;
  }
  // Where it began on a road or a gate, another search could still meet that one.
  const isForAll = (net.marks[first] & (ON_ROAD | AT_GATE)) === 0;
  if (isForAll) search.deadEnd = seen;
  takeBack(isForAll ? deadEnd : seen);
  return false;
}

/** Looks at the steps from a texel that the search has come to. The answer is a way found, null when it goes on. */
function stepOn(net: RoadNet, search: LinkSearch, link: Link, at: number, goal: number): FoundWay | null {
  const { data } = net.plan;
  const { W, H, texel } = data;
  const { marks } = net;
  const { cost, from, closed, heap } = search;
  const goalColumn = goal % W;
  const goalRow = (goal - goalColumn) / W;
  const column = at % W;
  const row = (at - column) / W;
  for (let step = 0; step < STEP_X.length; step++) {
    const i = column + STEP_X[step];
    const j = row + STEP_Y[step];
    if (i < 0 || j < 0 || i >= W || j >= H) continue;
    const to = j * W + i;
    const mark = marks[to];
    if (closed[to] || isOffLand(data, at, to) || mark & BLOCKED || net.isClosedByLandform(to)) continue;
    const met = mark & (ON_ROAD | AT_GATE) ? meet(net, link, to, step) : "open";
    if (met === "closed") continue;
    if (met !== "open") {
      from[to] = at;
      return { path: wayTo(net, search, to), ...met };
    }
    const run = (step < FIRST_DIAGONAL ? 1 : Math.SQRT2) * texel;
    // No step costs less than its length.
    if (cost[at] + run >= cost[to]) continue;
    let price = stepCost(data, at, to, run);
    if (mark & BESIDE_ROAD) price *= BESIDE_COST;
    if (mark & RESERVED) price *= RESERVED_COST;
    if (cost[at] + price >= cost[to]) continue;
    reach(search, to, at, cost[at] + price);
    heap.push(to, cost[to] + Math.sqrt((i - goalColumn) ** 2 + (j - goalRow) ** 2) * texel * ESTIMATE);
  }
  return null;
}

export function* searchLink(
  net: RoadNet,
  search: LinkSearch,
  link: Link,
): Generator<WorkUnit, FoundWay | null, void> {
  const { data } = net.plan;
  const { closed, heap } = search;
  const { ax, ay } = link.start;
  // A road that runs past the gate is joined right there: from beyond it the way would have to turn back.
  const passing = roadBefore(net, link.member, link.start);
  if (passing) return { path: [ax, ay], edge: passing };
  const first = texelOf(data, ax, ay);
  if (!link.isLoop && search.deadEnd?.[first]) return null;
  startAfresh(search);
  const goal = texelOf(data, link.target.x, link.target.y);
  reach(search, first, -1, 0);
  heap.push(first, 0);
  yield "go on";
  for (let pops = 1; !heap.empty; pops++) {
    if (pops % POPS_PER_UNIT === 0) yield "go on";
    if (pops === LONG_SEARCH && !link.isLoop && !(yield* leadsSomewhere(net, search, first))) return null;
    const at = heap.pop();
    if (closed[at]) continue;
    closed[at] = 1;
    const way = stepOn(net, search, link, at, goal);
    if (way) return way;
  }
  return null;
}
