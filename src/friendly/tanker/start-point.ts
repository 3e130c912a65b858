/**
 * Where the tanker comes up: on the line from the jet to the nearest place where it can land, out of sight, with its
 * whole racetrack clear of the enemy's missiles and fighters.
 */

import { nearestLanding } from "../../core/airfields/nearest-landing.js";
import { chance } from "../../core/chance.js";
import { PIXELS_PER_KM, PIXELS_PER_MILE, VIEW_SQUASH } from "../../core/constants.js";
import { bearingTo, type Point, type Pose } from "../../core/geometry.js";
import { view } from "../../core/screen/camera.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { SAM_RANGE_MI } from "../../core/sortie/weapon-constants.js";
import { guidesMissiles, isBandit } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import { isPlaced } from "../../core/world/world-target.js";

/** The racetrack: its straight legs and its turns' radius, world units. */
export const PATTERN_LEG = 9 * PIXELS_PER_MILE;
export const TURN_R = 3 * PIXELS_PER_MILE;

const SAM_CLEAR = SAM_RANGE_MI * PIXELS_PER_MILE;
const FIGHTER_CLEAR = 15 * PIXELS_PER_MILE;
/** Nearest to the jet, this far outside the view, and how much farther out the search goes on. */
const NEAREST = 7 * PIXELS_PER_MILE;
const OUT_OF_VIEW = 1500;
const SEARCHED = 10 * PIXELS_PER_MILE;
/** Line and racetrack are looked at every kilometre. */
const STEP = PIXELS_PER_KM;

export interface TankerStart extends Pose {
  turnDir: 1 | -1;
}

interface Threat extends Point {
  reach: number;
}

const square = (a: Readonly<Point>, b: Readonly<Point>): number => (a.x - b.x) ** 2 + (a.y - b.y) ** 2;

/** The tanker's base: the ship, her deck closed or not; without her the nearest open airfield. */
export function tankerHome(from: Readonly<Point>): Readonly<Point> {
  return (carrier.active ? null : nearestLanding(from, false)) ?? carrierPivotWorld();
}

function threats(): Threat[] {
  const found: Threat[] = [];
  for (const target of worldTargets) {
    if (!target.alive || !isPlaced(target)) continue;
    const { x, y } = target;
    if (isBandit(target)) found.push({ x, y, reach: FIGHTER_CLEAR });
    else if (guidesMissiles(target)) found.push({ x, y, reach: SAM_CLEAR });
  }
  return found;
}

const isClear = (point: Readonly<Point>, all: readonly Threat[]): boolean =>
  all.every((threat) => square(point, threat) >= threat.reach ** 2);

/** Points of the racetrack that begins at `start` along the unit vector `way`; `side`: 1 turns right. */
function* racetrack(start: Readonly<Point>, way: Readonly<Point>, side: 1 | -1): Generator<Point> {
  const at = (ahead: number, aside: number): Point => ({
    x: start.x + way.x * ahead - way.y * aside * side,
    y: start.y + way.y * ahead + way.x * aside * side,
  });
  for (let ahead = 0; ahead <= PATTERN_LEG; ahead += STEP) {
    yield at(ahead, 0);
    yield at(ahead, 2 * TURN_R);
  }
  for (let angle = 0; angle <= Math.PI; angle += STEP / TURN_R) {
    yield at(PATTERN_LEG + Math.sin(angle) * TURN_R, TURN_R * (1 - Math.cos(angle)));
    yield at(-Math.sin(angle) * TURN_R, TURN_R * (1 + Math.cos(angle)));
  }
}

function isRacetrackClear(
  start: Readonly<Point>,
  way: Readonly<Point>,
  side: 1 | -1,
  all: readonly Threat[],
): boolean {
  for (const point of racetrack(start, way, side)) if (!isClear(point, all)) return false;
  return true;
}

function clearSpot(jet: Readonly<Point>, base: Readonly<Point>): TankerStart | null {
  const distance = Math.hypot(base.x - jet.x, base.y - jet.y);
  const heading = (bearingTo(jet, base) + 360) % 360;
  const way = { x: Math.sin((heading * Math.PI) / 180), y: -Math.cos((heading * Math.PI) / 180) };
  const all = threats();
  const start = Math.max(NEAREST, Math.hypot(view.w, view.h / VIEW_SQUASH) / 2 + OUT_OF_VIEW);
  const end = Math.max(distance, start + SEARCHED);
  const sides: (1 | -1)[] = chance() < 0.5 ? [1, -1] : [-1, 1];
  for (let away = start; away < end; away += STEP) {
    const spot = { x: jet.x + way.x * away, y: jet.y + way.y * away };
    if (!isClear(spot, all)) continue;
    for (const turnDir of sides)
      if (isRacetrackClear(spot, way, turnDir, all)) return { ...spot, heading, turnDir };
  }
  return null;
}

/** With nothing clear it starts from home. Either way it flies off from the jet, which closes in from behind. */
export function tankerStart(jet: Readonly<Point>): TankerStart {
  const base = nearestLanding(jet);
  const spot = base && clearSpot(jet, base);
  if (spot) return spot;
  const { x, y } = tankerHome(jet);
  return { x, y, heading: (bearingTo(jet, { x, y }) + 360) % 360, turnDir: 1 };
}
