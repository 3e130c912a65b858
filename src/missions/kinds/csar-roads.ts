/** A place beside a road where a pilot may hide, with roads long enough for whoever comes for him. */

import { between, chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import type { VehicleRoute } from "../../core/world/world-target.js";
import { keepRight } from "../../enemy/index.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { theaterManager } from "../../theatre/index.js";
import { builtIslands, landAt } from "../../world/index.js";
import { enemySectorAt } from "../flight-now.js";
import type { Placing } from "../tasking.js";
import { wayOfLength, waysByRoad } from "./ways-in.js";

/** From the jet, world units. */
const NEAR = 12 * PIXELS_PER_MILE;
const FAR = 20 * PIXELS_PER_MILE;
/** Most roads are streets. */
const SAMPLES = 120;
const TRIES = 6;
/** Off the road, world units. */
const HIDES_NEAR = 60;
const HIDES_FAR = 120;
const HIDE_TRIES = 12;
/** Nobody hides within reach of a compound's guns, nor does a helicopter hover there, world units. */
const QUIET = 1.5 * PIXELS_PER_MILE;
/** Two vehicles begin at least this far apart, world units. */
const APART = 300;

export interface HidingPlace {
  survivor: Point;
  sector: string;
  /** One for each length asked for, in that order, each to the survivor himself. */
  ways: VehicleRoute[];
}

/** The enemy's standing compounds. */
const compounds = (): Point[] =>
  theaterManager.islands.flatMap(({ structures }) =>
    structures.filter(({ alive, unplaced }) => alive && !unplaced),
  );

/** A piece's towns and villages, where he could hide from nobody. */
const townsOf = ({ x, y, terrain }: TerrainPiece): (Point & { r: number })[] =>
  (terrain?.sites ?? []).map((site) => ({ x: x + site.x, y: y + site.y, r: site.r }));

/** Quiet points of country roads in the enemy's sectors at the right distance. */
function* roadPoints(): Generator<"go on", Point[], void> {
  const jet = playerCentre();
  const noisy = compounds();
  const points: Point[] = [];
  for (const piece of [...builtIslands]) {
    const roads = piece.terrain?.roads.filter(({ kind }) => kind !== "taxiway") ?? [];
    if (roads.length === 0 || !piece.name) continue;
    const towns = townsOf(piece);
    for (let i = 0; i < SAMPLES; i++) {
      const { pts } = roads[Math.floor(chance() * roads.length)];
      const k = 2 * Math.floor((chance() * pts.length) / 2);
      const at = { x: piece.x + pts[k], y: piece.y + pts[k + 1] };
      const distance = away(jet, at);
      if (distance < NEAR || distance > FAR || !enemySectorAt(at)) continue;
      const isNoisy = noisy.some((compound) => away(compound, at) < QUIET);
      if (!isNoisy && towns.every((town) => away(town, at) > town.r + HIDES_FAR)) points.push(at);
    }
    yield "go on";
  }
  return points;
}

/** Trees and ditches beside a road. */
function hideBy(road: Readonly<Point>): Point {
  for (let tries = 0; tries < HIDE_TRIES; tries++) {
    const angle = between(0, 2 * Math.PI);
    const reach = between(HIDES_NEAR, HIDES_FAR);
    const at = { x: road.x + Math.cos(angle) * reach, y: road.y + Math.sin(angle) * reach };
    if (landAt(at.x, at.y)) return at;
  }
  return { x: road.x, y: road.y };
}

/** Ways to a point by the roads, one of each length and no two from the same corner; null when one is missing. */
function* waysTo(
  survivor: Readonly<Point>,
  road: Readonly<Point>,
  lengths: readonly number[],
): Placing<VehicleRoute[]> {
  const ways = yield* waysByRoad(road, APART, 1.3 * Math.max(...lengths));
  if (!ways) return null;
  const found: VehicleRoute[] = [];
  for (const length of lengths) {
    const way = yield* wayOfLength(ways, length, ({ x, y }) =>
      found.every(({ pts }) => Math.hypot(pts[0] - x, pts[1] - y) >= APART),
    );
    if (!way) return null;
    keepRight(way);
    const pts = [...way.pts, survivor.x, survivor.y];
    found.push({ pts, k: new Array(pts.length / 2).fill(1), bridges: way.bridges, i: 1, bi: 0 });
  }
  return found;
}

/** `lengthsFor`: how long the ways to a point must be, world units. */
export function* findHidingPlace(lengthsFor: (at: Readonly<Point>) => number[]): Placing<HidingPlace> {
  const points = yield* roadPoints();
  for (let tries = 0; tries < TRIES && points.length > 0; tries++) {
    const [road] = points.splice(Math.floor(chance() * points.length), 1);
    const survivor = hideBy(road);
    const ways = yield* waysTo(survivor, road, lengthsFor(road));
    const sector = enemySectorAt(survivor);
    if (ways && sector) return { survivor, sector, ways };
    yield "go on";
  }
  return null;
}
