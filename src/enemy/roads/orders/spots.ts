/** Where units can park: on dry ground of their own, off airfields, compounds and houses, and not in each other. */

import type { Airport } from "../../../core/airfields/airport.js";
import { inAirport } from "../../../core/airfields/airport-geometry.js";
import type { Point } from "../../../core/geometry.js";
import { isLandUnit } from "../../../core/world/target-kinds.js";
import { worldAirports, worldTargets } from "../../../core/world/world-lists.js";
import type { Compound, LandUnit, WorldTarget } from "../../../core/world/world-target.js";
import type { RiverIndex } from "../../../landscape/rivers/river-index.js";
import { isBuiltOver, isOnLand } from "../../../world/index.js";
import { riversAt } from "../network/dry-ground.js";

/** World units: to the next river, between two parked units, off an airfield, off a house. */
const BANK_ROOM = 15;
const UNIT_ROOM = 45;
const AIRFIELD_ROOM = 40;
/** From an airfield's middle to its farthest corner, at most. */
const AIRFIELD_REACH = 2500;
const HOUSE_ROOM = 12;
/** The ground of a compound that names no radius of its own. */
const COMPOUND_R = 450;

/** Ground that is somebody's. */
interface Taken extends Point {
  r: number;
}

/**
 * Tells what a live target keeps to itself: a compound its whole ground, a unit the spot that it is bound for, and where
 * it stands as long as it has no way there.
 */
function keepGround(target: WorldTarget, keep: (at: Readonly<Point>, r: number) => void): void {
  if (target.compound === true) {
    if (!target.unplaced) keep(target, (target as Compound).clearR ?? COMPOUND_R);
  } else if (isLandUnit(target) && target.alive) {
    const { goal, route } = target;
    if (goal) keep(goal, UNIT_ROOM);
    if (!goal || !route) keep(target, UNIT_ROOM);
  }
}

/** What a search for places round a point has to heed, gathered once for all of them. */
interface Surroundings {
  taken: readonly Taken[];
  airports: readonly Airport[];
  rivers: RiverIndex | null;
}

/** What belongs to the units that look for a place is free to them. */
export function lookRound(
  centre: Readonly<Point>,
  reach: number,
  seekers: readonly LandUnit[],
): Surroundings {
  const own = new Set<WorldTarget>(seekers);
  const isNear = ({ x, y }: Readonly<Point>, r: number): boolean =>
    Math.abs(x - centre.x) < reach + r && Math.abs(y - centre.y) < reach + r;
  const taken: Taken[] = [];
  const keep = (at: Readonly<Point>, r: number): void => {
    if (isNear(at, r)) taken.push({ x: at.x, y: at.y, r });
  };
  for (const target of worldTargets) if (!own.has(target)) keepGround(target, keep);
  const airports = worldAirports.filter((airport) => isNear(airport, AIRFIELD_REACH));
  return { taken, airports, rivers: riversAt(centre) };
}

export function isFree(at: Readonly<Point>, { taken, airports, rivers }: Surroundings): boolean {
  return (
    taken.every(({ x, y, r }) => (x - at.x) ** 2 + (y - at.y) ** 2 >= r * r) &&
    isOnLand(at) &&
    !rivers?.anyWithin(at.x, at.y, BANK_ROOM) &&
    !airports.some((airport) => inAirport(airport, at.x, at.y, AIRFIELD_ROOM)) &&
    !isBuiltOver(at, HOUSE_ROOM)
  );
}
