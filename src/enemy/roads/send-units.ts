/** Sends groups of units somewhere, each to a spot of its own: the nearest unit takes the first. */

import type { Point } from "../../core/geometry.js";
import type { LandUnit } from "../../core/world/world-target.js";
import { roadAt } from "./nearest-road.js";
import { driveStraight } from "./plan-drive.js";
import { routeUnit } from "./route-planner.js";
import { isFree, lookRound } from "./spots.js";

/** Spots lie on rings round a point, world units; a report's own compound may take up the inner ones. */
const FIRST_RING = 80;
const RING_GAP = 70;
const RINGS = 20;
const PULL_OVER_RINGS = 4;
/** Spots on the first ring; each further one has as many more. */
const RING_SPOTS = 6;
/** Each ring is turned against the one inside it by this share of a full turn. */
const RING_TWIST = 0.13;
/** Nobody parks on a road: so far off its middle he stands clear of it, world units. */
const ROAD_ROOM = 45;
/** Between the columns and rows of a grid, world units, and how many spots are tried for each unit. */
const GRID_GAP = 70;
const GRID_TRIES = 4;

const awayFrom =
  (centre: Readonly<Point>) =>
  (a: Readonly<Point>, b: Readonly<Point>): number =>
    (a.x - centre.x) ** 2 + (a.y - centre.y) ** 2 - (b.x - centre.x) ** 2 - (b.y - centre.y) ** 2;

/** Gives out spots in their order as long as there are free ones; whoever gets none stays. The answer is who goes. */
function sendToSpots(
  units: readonly LandUnit[],
  centre: Readonly<Point>,
  reach: number,
  spots: Iterable<Point>,
): LandUnit[] {
  const waiting = [...units].sort(awayFrom(centre));
  const around = lookRound(centre, reach, units);
  const sent: LandUnit[] = [];
  for (const spot of spots) {
    if (sent.length === waiting.length) break;
    if (!isFree(spot, around) || roadAt(spot, ROAD_ROOM)) continue;
    const unit = waiting[sent.length];
    routeUnit(unit, spot.x, spot.y);
    sent.push(unit);
  }
  return sent;
}

function* ringsRound({ x, y }: Readonly<Point>, rings = RINGS): Generator<Point> {
  for (let ring = 1; ring <= rings; ring++) {
    const radius = FIRST_RING + RING_GAP * (ring - 1);
    const count = RING_SPOTS * ring;
    for (let i = 0; i < count; i++) {
      const angle = (i / count + RING_TWIST * ring) * 2 * Math.PI;
      yield { x: x + Math.cos(angle) * radius, y: y + Math.sin(angle) * radius };
    }
  }
}

/** Sends units round a point; the answer is how many go. */
export function sendTo(units: readonly LandUnit[], x: number, y: number): number {
  return sendToSpots(units, { x, y }, FIRST_RING + RING_GAP * RINGS, ringsRound({ x, y })).length;
}

/** A unit that waits for a way does so at a free spot beside it; false when there is none. */
export function pullOver(unit: LandUnit): boolean {
  const around = lookRound(unit, FIRST_RING + RING_GAP * PULL_OVER_RINGS, [unit]);
  for (const spot of ringsRound(unit, PULL_OVER_RINGS)) {
    const isOpen = isFree(spot, around) && !roadAt(spot, ROAD_ROOM);
    const route = isOpen ? driveStraight(unit, spot) : null;
    if (!route) continue;
    unit.route = route;
    unit.goal = spot;
    return true;
  }
  return false;
}

/** Rows across the point, the first on it and the others behind, for units that face a map angle. */
function* gridAt({ x, y }: Readonly<Point>, facing: number, count: number): Generator<Point> {
  const columns = Math.ceil(Math.sqrt(count));
  const cos = Math.cos(facing);
  const sin = Math.sin(facing);
  for (let i = 0; i < GRID_TRIES * count; i++) {
    const across = ((i % columns) - (columns - 1) / 2) * GRID_GAP;
    const behind = Math.floor(i / columns) * GRID_GAP;
    yield { x: x - sin * across - cos * behind, y: y + cos * across - sin * behind };
  }
}

/** Lines units up at a point, facing a map angle; they no longer answer any report. */
export function sendToGrid(units: readonly LandUnit[], at: Readonly<Point>, facing: number): void {
  const reach = GRID_GAP * GRID_TRIES * Math.ceil(Math.sqrt(units.length));
  for (const unit of sendToSpots(units, at, reach, gridAt(at, facing, units.length))) {
    unit.answer = null;
  }
}
