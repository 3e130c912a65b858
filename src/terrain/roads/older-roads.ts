/**
 * Roads of campaigns begun before the road network: a spanning tree with loops over settlements, airfields and base
 * gates, each road found over the ground and sharing the roads before it.
 */

import type { Work, WorkUnit } from "../../core/time/time-sliced-job.js";
import { FIRST_DIAGONAL, STEP_X, STEP_Y } from "../../landscape/grids/neighbours.js";
import { CellHeap } from "../../landscape/index.js";
import type { RoadKind } from "../terrain-data.js";
import { texelOf, texelX, texelY } from "../texels.js";
import { reservedGround } from "./reserved-ground.js";
import { ESTIMATE, isOffLand, POPS_PER_UNIT, RESERVED_COST, stepCost } from "./road-costs.js";
import { addRoad, isVillage, landformTest, ownsGround, type RoadPlan, smoothPath } from "./road-plan.js";

/**
 * Coordinates are in the piece's own frame, which `texelOf` takes: settlements have it already,
 * gates of airfields and compounds are shifted into it.
 */
interface Place {
  x: number;
  y: number;
  /** Villages and base gates get narrower roads. */
  isMinor: boolean;
  /**
   * Earns the place a try for one more connection beyond the tree.
   */
  isTown: boolean;
}

interface Connection {
  a: Place;
  b: Place;
  /** Squared straight distance. */
  square: number;
}

/** A step on an existing road costs this share. */
const SHARED_COST = 0.55;
/** A new road of fewer texels is none. */
const SHORTEST = 3;

function places({ data, piece, airports, compounds }: RoadPlan): Place[] {
  const local = (x: number, y: number, isMinor: boolean): Place => ({
    x: x - data.wx,
    y: y - data.wy,
    isMinor,
    isTown: false,
  });
  return [
    ...data.sites.map((site) => ({
      x: site.x,
      y: site.y,
      isMinor: isVillage(site),
      isTown: !isVillage(site),
    })),
    ...airports.flatMap(({ gate }) => (ownsGround(piece, gate) ? [local(gate.x, gate.y, false)] : [])),
    ...compounds.flatMap(({ base, gate }) =>
      base && gate && ownsGround(piece, gate) ? [local(gate.x, gate.y, true)] : [],
    ),
  ];
}

function connect(a: Place, b: Place): Connection {
  return { a, b, square: (a.x - b.x) ** 2 + (a.y - b.y) ** 2 };
}

/** A spanning tree, then each town's nearest neighbour not yet joined to it; the shortest are built first. */
function connections(plan: RoadPlan): Connection[] {
  // The tree starts from the first place and takes in, round by round, the outside place nearest
  // to any joined one.
  const all = places(plan);
  const joined = all.slice(0, 1);
  const tree: Connection[] = [];
  while (joined.length < all.length && joined.length > 0) {
    let next: Connection | null = null;
    for (const a of joined)
      for (const b of all) {
        if (joined.includes(b)) continue;
        const candidate = connect(a, b);
        if (!next || candidate.square < next.square) next = candidate;
      }
    // `next` is set here: while the loop runs, some place is still outside, and the first
    // candidate is taken at any distance.
    tree.push(next!);
    joined.push(next!.b);
  }
  // Squared, to be compared with `square`: a piece of size 1000 gives 900, so 810000.
  const reach = (0.9 * plan.piece.size) ** 2;
  for (const town of all.filter(({ isTown }) => isTown)) {
    // `tree` grows during this loop, so loops added for earlier towns count as joined too. If A
    // and B are each other's nearest and A has just added A–B, B gets its next nearest instead.
    const nearest = all
      .filter((other) => other !== town)
      .filter((other) => !tree.some(({ a, b }) => (a === town && b === other) || (b === town && a === other)))
      .map((other) => connect(town, other))
      .sort((p, q) => p.square - q.square)[0];
    if (nearest && nearest.square < reach) tree.push(nearest);
  }
  // The order matters: later searches find the roads of earlier ones cheaper to follow.
  return tree.sort((p, q) => p.square - q.square);
}

/**
 * Shared by all searches of one plan. The first four fields are reset for each search; `onRoad`
 * must last, since it carries the roads from one connection to the next.
 */
interface OlderSearch {
  cost: Float32Array;
  from: Int32Array;
  closed: Uint8Array;
  heap: CellHeap;
  reserved: Uint8Array;
  /** 1 on and beside every road so far. */
  onRoad: Uint8Array;
  isClosedByLandform: (texel: number) => boolean;
}

/** The texels from one place to another, or none when the sea or the mountains are between. */
function* search(
  { data }: RoadPlan,
  grids: OlderSearch,
  { a, b }: Connection,
): Generator<WorkUnit, number[], void> {
  const { W, H, texel } = data;
  const { cost, from, closed, heap, reserved, onRoad } = grids;
  cost.fill(Infinity);
  from.fill(-1);
  closed.fill(0);
  heap.clear();
  const start = texelOf(data, a.x, a.y);
  const goal = texelOf(data, b.x, b.y);
  cost[start] = 0;
  heap.push(start, 0);
  for (let pops = 1; !heap.empty; pops++) {
    if (pops % POPS_PER_UNIT === 0) yield "go on";
    const at = heap.pop();
    // A texel is pushed again whenever a cheaper way to it turns up, so dearer entries for it may
    // surface after it is closed.
    if (closed[at]) continue;
    if (at === goal) break;
    closed[at] = 1;
    const column = at % W;
    const row = (at - column) / W;
    for (let step = 0; step < STEP_X.length; step++) {
      const i = column + STEP_X[step];
      const j = row + STEP_Y[step];
      if (i < 0 || j < 0 || i >= W || j >= H) continue;
      const to = j * W + i;
      if (closed[to] || isOffLand(data, at, to) || grids.isClosedByLandform(to)) continue;
      let price = stepCost(data, at, to, (step < FIRST_DIAGONAL ? 1 : Math.SQRT2) * texel);
      // The two factors multiply with the step's own cost: a step of 10 onto a road costs 5.5
      // before any reserved ground is counted.
      if (onRoad[to]) price *= SHARED_COST;
      if (reserved[to]) price *= RESERVED_COST;
      if (cost[at] + price >= cost[to]) continue;
      cost[to] = cost[at] + price;
      from[to] = at;
      const left = Math.hypot(i - (goal % W), j - Math.floor(goal / W)) * texel;
      heap.push(to, cost[to] + ESTIMATE * left);
    }
  }
  // The heap ran empty before the goal was reached. The caller then builds nothing for this
  // connection.
  if (cost[goal] === Infinity) return [];
  const way: number[] = [];
  // The start keeps its -1 in `from`, which ends the walk back.
  for (let at = goal; at >= 0; at = from[at]) way.push(at);
  return way.reverse();
}

/** Turns the stretches that aren't on a road yet into roads, each beginning and ending on one. */
function buildStretches(
  { data }: RoadPlan,
  { onRoad }: OlderSearch,
  way: readonly number[],
  kind: RoadKind,
): void {
  // Holds the last road texel met, if any, and the free ones after it.
  let stretch: number[] = [];
  const finish = (): void => {
    if (stretch.length >= SHORTEST)
      addRoad(
        data,
        kind,
        smoothPath(
          data,
          stretch.flatMap((at) => [texelX(data, at), texelY(data, at)]),
        ),
      );
  };
  for (const at of way) {
    if (!onRoad[at]) {
      stretch.push(at);
      continue;
    }
    // For road, free, free, road the stretch closes with four texels and is built. Successive road
    // texels just replace each other, as the length stays 1.
    if (stretch.length > 1) {
      stretch.push(at);
      finish();
    }
    stretch = [at];
  }
  // The way ended on free ground, so this last stretch has no road at its far end.
  if (stretch.length > 1) finish();
  const { W, H } = data;
  // Marked only after the whole way is split, or its own texels would pass for an existing road.
  // The neighbours are marked too, so a later way running right beside this one shares it. The end
  // of `fill` is exclusive, hence the last + 1.
  for (const at of way) {
    const column = at % W;
    const row = (at - column) / W;
    for (let j = Math.max(0, row - 1); j <= Math.min(H - 1, row + 1); j++)
      onRoad.fill(1, j * W + Math.max(0, column - 1), j * W + Math.min(W - 1, column + 1) + 1);
  }
}

export function* planOlderRoads(plan: RoadPlan): Work {
  const { W, H } = plan.data;
  const grids: OlderSearch = {
    cost: new Float32Array(W * H),
    from: new Int32Array(W * H),
    closed: new Uint8Array(W * H),
    heap: new CellHeap(),
    reserved: yield* reservedGround(plan),
    onRoad: new Uint8Array(W * H),
    isClosedByLandform: landformTest(plan, new Uint8Array(W * H)),
  };
  for (const connection of connections(plan)) {
    const way = yield* search(plan, grids, connection);
    // One minor end is enough to make the whole connection secondary.
    const isMinor = connection.a.isMinor || connection.b.isMinor;
    buildStretches(plan, grids, way, isMinor ? "secondary" : "main");
    yield "go on";
  }
}
