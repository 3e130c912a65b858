/** Finds every sea island a place, clear of the ship's route and of all other land, and makes the islands there. */

import { THEATER_SIZE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { asShare } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Island } from "../../core/world/island.js";
import { pointInPolygon } from "../../landscape/index.js";
import type { Polygon } from "../../landscape/landmass/landmass.js";
import { carrierPathDistance } from "../../ship/index.js";
import { generateIsland } from "../population/generate-island.js";
import { seaIslandOutline } from "../population/island-outline.js";
import { nearestSpot } from "../population/spots.js";
import { islandSeed, sideOf, type TheatrePlan } from "./theatre-plan.js";

/** Open water kept either side of the ship's route, world units. */
const ROUTE_CORRIDOR = 15_000;
/** Where an island is placed, its outline counts as reaching this much farther than its size. */
const REACH = 1.2;
/** Its finished outline may reach farther yet: two islands keep so much water between them, world units. */
const CHANNEL = 600;
const LARGE_SIZE = 30_000;
/** Kept between an island's reach and the map's edge, and between a large one's middle and the edge, world units. */
const EDGE = 20_000;
const LARGE_EDGE = 50_000;

/** True when an outline comes within `reach` of a point outside it. */
function comesNear({ x, y }: Point, outline: Polygon, reach: number): boolean {
  for (let i = 0, j = outline.length - 1; i < outline.length; j = i++) {
    const a = outline[j];
    const dx = outline[i].x - a.x;
    const dy = outline[i].y - a.y;
    const along = ((x - a.x) * dx + (y - a.y) * dy) / (dx * dx + dy * dy || 1);
    const t = asShare(along);
    if ((a.x + dx * t - x) ** 2 + (a.y + dy * t - y) ** 2 < reach * reach) return true;
  }
  return false;
}

/** An island's size and place as an attempt draws them. */
interface Candidate extends Point {
  size: number;
}

/** True in the ship's corridor. */
function isOnRoute({ x, y, size }: Candidate): boolean {
  const reach = REACH * size;
  return carrierPathDistance(x, y - reach, y + reach) < ROUTE_CORRIDOR + reach;
}

function isWithin(spot: Point, outline: Polygon, reach: number): boolean {
  return pointInPolygon(spot.x, spot.y, outline) || comesNear(spot, outline, reach);
}

/** An island of this size has no room here: other land or the ship's corridor is too near. */
function isTaken(spot: Candidate, land: readonly Polygon[]): boolean {
  return isOnRoute(spot) || land.some((outline) => isWithin(spot, outline, REACH * spot.size));
}

/** An island that has its place, and will be made there. */
interface PlannedIsland extends Candidate {
  seed: string;
  points: Polygon;
}

function planIsland(seed: string, { x, y, size }: Candidate): PlannedIsland {
  return { seed, x, y, size, points: seaIslandOutline(new SeededRandom(seed), x, y, size) };
}

/** True when there is no channel between two outlines. */
export function touch(a: Polygon, b: Polygon): boolean {
  return a.some((p) => isWithin(p, b, CHANNEL)) || b.some((p) => isWithin(p, a, CHANNEL));
}

/** Moves the later one of two islands that touch just as far as it takes: all others stay where saves know them. */
function partIslands(planned: PlannedIsland[], sectors: readonly Polygon[]): void {
  for (let i = 0; i < planned.length; i++) {
    const island = planned[i];
    const touches = ({ points }: PlannedIsland, others: readonly PlannedIsland[]): boolean =>
      [...sectors, ...others.map((other) => other.points)].some((land) => touch(points, land));
    if (!touches(island, planned.slice(0, i))) continue;
    const others = planned.filter((other) => other !== island);
    const spot = nearestSpot(island, (x, y) => {
      const moved = planIsland(island.seed, { x, y, size: island.size });
      return !isOnRoute(moved) && !touches(moved, others);
    });
    if (spot) planned[i] = planIsland(island.seed, { ...spot, size: island.size });
  }
}

interface IslandKind {
  /** The word in its streams' names; `placed` counts the kind's islands so far. */
  stream(placed: number): string;
  count: number;
  /** Attempts for the whole kind. */
  tries: number;
  /** Its side of the ship's route: +1 the land's, −1 the open sea's, 0 either. */
  side: -1 | 0 | 1;
  draw(random: SeededRandom, attempt: number): Candidate;
}

/** Somewhere on the map, with the island's reach clear of its edges. */
function anywhere(random: SeededRandom, size: number): Candidate {
  const from = size + EDGE;
  const to = THEATER_SIZE - size - EDGE;
  return { size, x: random.range(from, to), y: random.range(from, to) };
}

/** A large island somewhere between two map y. */
function largeBetween(random: SeededRandom, north: number, south: number): Candidate {
  const x = random.range(LARGE_EDGE, THEATER_SIZE - LARGE_EDGE);
  return { size: LARGE_SIZE, x, y: random.range(north, south) };
}

/** The first island lies beside the route just north of the ship's start: the campaign's first objective. */
function starterSpot(
  { origin, pathX, landSide }: TheatrePlan,
  hasLand: boolean,
  random: SeededRandom,
): Candidate {
  const size = random.range(4000, 6000);
  const drawnSide = sideOf(random.next());
  const side = hasLand ? -landSide : drawnSide;
  const y = origin.y - (size + 15_000);
  return { size, x: pathX(y) + side * (ROUTE_CORRIDOR + REACH * size + 2000), y };
}

/** The layout's islands in the order in which they are made, without the ones that only fill up. */
function plannedKinds(plan: TheatrePlan, hasLand: boolean): IslandKind[] {
  const { layout } = plan;
  const quarter = THEATER_SIZE / 4;
  const side = layout.seaSideOnly ? -1 : 0;
  const word = (name: string) => (placed: number) => `${name}-${placed}`;
  return [
    {
      stream: () => "starter",
      count: layout.starter,
      tries: 500,
      side: 0,
      draw: (random) => starterSpot(plan, hasLand, random),
    },
    {
      stream: word("large4"),
      count: layout.large4,
      tries: 2000,
      side,
      draw: (random) => largeBetween(random, LARGE_EDGE, quarter),
    },
    {
      stream: word("large3"),
      count: layout.large3,
      tries: 2000,
      side,
      draw: (random) => largeBetween(random, quarter, 2 * quarter),
    },
    {
      stream: word("medium"),
      count: layout.medium,
      tries: 2000,
      side,
      draw: (random) => anywhere(random, random.range(12_000, 18_000)),
    },
    {
      stream: word("small"),
      count: layout.small,
      tries: 500,
      side,
      draw: (random) => anywhere(random, random.range(2000, 8000)),
    },
    {
      stream: () => "bi-medium",
      count: layout.besideLand,
      tries: 1999,
      side: 1,
      draw: (random) => anywhere(random, random.range(12_000, 18_000)),
    },
    {
      stream: () => "bi-small",
      count: layout.besideLand,
      tries: 1999,
      side: 1,
      draw: (random) => anywhere(random, random.range(3000, 7000)),
    },
  ];
}

function isOnSide({ pathX, landSide }: TheatrePlan, { x, y }: Point, side: -1 | 0 | 1): boolean {
  return side === 0 || Math.sign(x - pathX(y)) === side * landSide;
}

function placeKind(
  plan: TheatrePlan,
  sectors: readonly Polygon[],
  planned: PlannedIsland[],
  kind: IslandKind,
): void {
  let placed = 0;
  for (let attempt = 1; attempt <= kind.tries && placed < kind.count; attempt++) {
    const stream = `${plan.seed}-${kind.stream(placed)}`;
    const spot = kind.draw(new SeededRandom(`${stream}-${attempt}`), attempt);
    const land = [...sectors, ...planned.map(({ points }) => points)];
    if (!isOnSide(plan, spot, kind.side) || isTaken(spot, land)) continue;
    planned.push(planIsland(islandSeed(stream), spot));
    placed++;
  }
}

/**
 * Where the layout's sea islands go. Where a kind found too little room, more islands, ever smaller, make up the total;
 * the oldest saves' theatres stay without them, and a layout without a starter is all land.
 */
function planSeaIslands(plan: TheatrePlan, sectors: readonly Polygon[], fillUp: boolean): PlannedIsland[] {
  const planned: PlannedIsland[] = [];
  for (const kind of plannedKinds(plan, sectors.length > 0)) placeKind(plan, sectors, planned, kind);
  if (!fillUp || plan.layout.starter === 0) return planned;
  const already = sectors.length + planned.length;
  placeKind(plan, sectors, planned, {
    stream: (placed) => `fill-${already + placed}`,
    count: plan.total - already,
    tries: 5999,
    side: plan.layout.seaSideOnly ? -1 : 0,
    draw: (random, attempt) =>
      anywhere(random, random.range(4000, 15_000) * Math.max(0.35, 1 - attempt / 4000)),
  });
  return planned;
}

/** Adds the layout's sea islands to the sectors already there. */
export function placeSeaIslands(plan: TheatrePlan, islands: Island[], fillUp: boolean): void {
  const sectors = islands.map(({ points }) => points);
  const planned = planSeaIslands(plan, sectors, fillUp);
  partIslands(planned, sectors);
  for (const { seed, x, y, size } of planned) {
    const island = generateIsland(seed, x, y, size, plan);
    plan.names.add(island.name);
    islands.push(island);
  }
}
