/** Where units can park: on dry ground of their own, off airfields, compounds and houses, and not in each other. */

import { inAirport } from "../../core/airfields/airport-geometry.js";
import type { Point } from "../../core/geometry.js";
import { isLandUnit } from "../../core/world/target-kinds.js";
import { worldAirports, worldTargets } from "../../core/world/world-lists.js";
import type { Compound, LandUnit, WorldTarget } from "../../core/world/world-target.js";
import { isBuiltOver } from "../../world/index.js";
import { isDry } from "./dry-ground.js";

/** World units: to the next river, between two parked units, off an airfield, off a house. */
const BANK_ROOM = 15;
const UNIT_ROOM = 45;
const AIRFIELD_ROOM = 40;
const HOUSE_ROOM = 12;
/** The ground of a compound that names no radius of its own. */
const COMPOUND_R = 450;

/** Ground that is somebody's. */
interface Taken extends Point {
  r: number;
}

/** What a live target keeps to itself: a unit where it stands or is bound for, a compound its whole ground. */
function groundOf(target: WorldTarget): Taken | null {
  if (target.compound === true) {
    const { x, y, clearR = COMPOUND_R } = target as Compound;
    return target.unplaced ? null : { x, y, r: clearR };
  }
  if (!isLandUnit(target) || !target.alive) return null;
  const { x, y } = target.goal ?? target;
  return { x, y, r: UNIT_ROOM };
}

/** The taken ground within reach of a point; what belongs to the units that look for a place is free to them. */
export function takenRound(centre: Readonly<Point>, reach: number, seekers: readonly LandUnit[]): Taken[] {
  const own = new Set<WorldTarget>(seekers);
  const taken: Taken[] = [];
  for (const target of worldTargets) {
    if (own.has(target)) continue;
    const ground = groundOf(target);
    if (ground && Math.hypot(ground.x - centre.x, ground.y - centre.y) < reach + ground.r) taken.push(ground);
  }
  return taken;
}

export function isFree(at: Readonly<Point>, taken: readonly Taken[]): boolean {
  return (
    isDry(at, BANK_ROOM) &&
    taken.every(({ x, y, r }) => Math.hypot(x - at.x, y - at.y) >= r) &&
    !worldAirports.some((airport) => inAirport(airport, at.x, at.y, AIRFIELD_ROOM)) &&
    !isBuiltOver(at, HOUSE_ROOM)
  );
}
