/** Sends groups of units somewhere, each to a spot of its own: the nearest unit takes the first. */

import type { Point } from "../../../core/geometry.js";
import type { Work } from "../../../core/time/time-sliced-job.js";
import { kindOf } from "../../../core/world/target-kinds.js";
import { worldTargets } from "../../../core/world/world-lists.js";
import type { LandUnit, VehicleRoute } from "../../../core/world/world-target.js";
import type { TerrainPiece } from "../../../terrain/terrain-piece.js";
import { isBuiltOver, ownsPoint } from "../../../world/index.js";
import { isBehindWall } from "../network/lands.js";
import { roadAt } from "../network/nearest-road.js";
import { crossesHouses } from "../routes/off-road.js";
import { driveStraight } from "../routes/plan-drive.js";
import { routeUnit } from "../routes/route-planner.js";
import { setOut, waitAside } from "./order-states.js";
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
/** Spots in a town are reached from a road no farther off, world units. */
const ROAD_REACH = 300;
/** Nearer to its middle he stands on it, world units; and this near to a house in its wall. */
const CARRIAGEWAY = 28;
const HALF_WIDTH = 8;
/** Between the columns and rows of a grid, world units, and how many spots are tried for each unit. */
const GRID_GAP = 70;
const GRID_TRIES = 4;

/** Between it and the road that passes it stand houses. */
function isHemmedIn(spot: Readonly<Point>): boolean {
  const road = roadAt(spot, ROAD_REACH);
  return road !== null && crossesHouses(spot, road);
}

const awayFrom =
  (centre: Readonly<Point>) =>
  (a: Readonly<Point>, b: Readonly<Point>): number =>
    (a.x - centre.x) ** 2 + (a.y - centre.y) ** 2 - (b.x - centre.x) ** 2 - (b.y - centre.y) ** 2;

/**
 * Gives out spots in their order as long as there are free ones. Whoever gets none stays, and so does everybody who can't
 * get there. The answer is who goes.
 */
function sendToSpots(
  units: readonly LandUnit[],
  centre: Readonly<Point>,
  reach: number,
  spots: Iterable<Point>,
): LandUnit[] {
  const waiting = units.filter((unit) => !isBehindWall(unit, centre)).sort(awayFrom(centre));
  const around = lookRound(centre, reach, waiting);
  const sent: LandUnit[] = [];
  for (const spot of spots) {
    if (sent.length === waiting.length) break;
    if (!isFree(spot, around) || roadAt(spot, ROAD_ROOM) || isHemmedIn(spot)) continue;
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

const sendRound = (units: readonly LandUnit[], at: Readonly<Point>): LandUnit[] =>
  sendToSpots(units, at, FIRST_RING + RING_GAP * RINGS, ringsRound(at));

/** Sends units round a point; the answer is how many go. */
export function sendTo(units: readonly LandUnit[], x: number, y: number): number {
  return sendRound(units, { x, y }).length;
}

/** Drives a unit straight to a free spot beside it; false when there is none. */
function moveAside(unit: LandUnit, begin: (unit: LandUnit, route: VehicleRoute) => void): boolean {
  const around = lookRound(unit, FIRST_RING + RING_GAP * PULL_OVER_RINGS, [unit]);
  for (const spot of ringsRound(unit, PULL_OVER_RINGS)) {
    const isOpen = isFree(spot, around) && !roadAt(spot, ROAD_ROOM) && !crossesHouses(spot, unit);
    const route = isOpen ? driveStraight(unit, spot) : null;
    if (!route) continue;
    begin(unit, route);
    return true;
  }
  return false;
}

/** A unit that waits for a way does so beside it; false when there is no room. */
export const pullOver = (unit: LandUnit): boolean => moveAside(unit, waitAside);

/** On a road or in a house. */
const isInTheWay = (at: Readonly<Point>): boolean =>
  roadAt(at, CARRIAGEWAY) !== null || isBuiltOver(at, HALF_WIDTH);

/** Whoever had to stop on a road drives off it, if there is room beside it. */
export function makeWay(unit: LandUnit): void {
  if (unit.holding && isInTheWay(unit)) moveAside(unit, setOut);
}

/**
 * A piece's roads and houses stand. Whoever was sent there before anybody knew of them, and has parked in their way or is
 * about to, takes another spot.
 */
export function* clearRoadsOf(piece: TerrainPiece): Work {
  const units = worldTargets.filter((unit) => unit.alive && !unit.mission && kindOf(unit).followsCalls);
  for (const unit of units as LandUnit[]) {
    const spot = unit.goal ?? (unit.parked ? unit : null);
    if (!spot || !ownsPoint(piece, spot) || !isInTheWay(spot)) continue;
    if (spot !== unit || !moveAside(unit, setOut)) sendTo([unit], spot.x, spot.y);
    yield "go on";
  }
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

/**
 * Lines units up at a point, facing a map angle, and sends those for whom the sea or a town leaves no room there to a
 * spot round it; they no longer answer any report. The answer is who goes.
 */
export function sendToGrid(units: readonly LandUnit[], at: Readonly<Point>, facing: number): LandUnit[] {
  const reach = GRID_GAP * GRID_TRIES * Math.ceil(Math.sqrt(units.length));
  const sent = sendToSpots(units, at, reach, gridAt(at, facing, units.length));
  const left = units.filter((unit) => !sent.includes(unit));
  if (left.length > 0) sent.push(...sendRound(left, at));
  for (const unit of sent) unit.answer = null;
  return sent;
}
