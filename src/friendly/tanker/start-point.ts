/**
 * Where the tanker comes up: at the nearest place out of sight that lies on the way from the jet to any of its landing
 * places, or beyond one, and from which its whole racetrack is clear of the enemy's missiles and fighters.
 */

import { landingPlaces, nearestLanding } from "../../core/airfields/nearest-landing.js";
import { chance } from "../../core/chance.js";
import { PIXELS_PER_KM, PIXELS_PER_MILE, THEATER_SIZE, VIEW_SQUASH } from "../../core/constants.js";
import { bearingTo, fromFrame, type Point, type Pose, pointAlong } from "../../core/geometry.js";
import { view } from "../../core/screen/camera.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { SAM_RANGE_MI } from "../../core/sortie/weapon-constants.js";
import { guidesMissiles, isBandit } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import { isPlaced } from "../../core/world/world-target.js";
import { peaksNear } from "../../flight/index.js";

/** The racetrack: its straight legs and its turns' radius, world units. */
export const PATTERN_LEG = 9 * PIXELS_PER_MILE;
export const TURN_R = 3 * PIXELS_PER_MILE;

const SAM_CLEAR = SAM_RANGE_MI * PIXELS_PER_MILE;
const FIGHTER_CLEAR = 15 * PIXELS_PER_MILE;
/** Nearest to the jet, and this far outside the view. */
const NEAREST = 7 * PIXELS_PER_MILE;
const OUT_OF_VIEW = 1500;
/** Lines and racetracks are looked at every kilometre. */
const STEP = PIXELS_PER_KM;
/** The mountain wall would bend the racetrack so near its peaks, world units. */
const PEAKS_CLEAR = 1500;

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

const isInTheatre = ({ x, y }: Readonly<Point>): boolean =>
  Math.min(x, y) > 0 && Math.max(x, y) < THEATER_SIZE;

const isClear = (point: Readonly<Point>, all: readonly Threat[]): boolean =>
  isInTheatre(point) &&
  all.every((threat) => square(point, threat) >= threat.reach ** 2) &&
  !peaksNear(point, PEAKS_CLEAR);

/** Points of the racetrack that begins at `start`. */
function* racetrack(start: Readonly<TankerStart>): Generator<Point> {
  const way = fromFrame({ ahead: 1, right: 0 }, start.heading);
  const at = (ahead: number, aside: number): Point => ({
    x: start.x + way.x * ahead - way.y * aside * start.turnDir,
    y: start.y + way.y * ahead + way.x * aside * start.turnDir,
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

function isRacetrackClear(start: Readonly<TankerStart>, all: readonly Threat[]): boolean {
  for (const point of racetrack(start)) if (!isClear(point, all)) return false;
  return true;
}

function clearSpot(jet: Readonly<Point>): TankerStart | null {
  const all = threats();
  const headings = landingPlaces().map((place) => (bearingTo(jet, place) + 360) % 360);
  const sides: (1 | -1)[] = chance() < 0.5 ? [1, -1] : [-1, 1];
  const start = Math.max(NEAREST, Math.hypot(view.w, view.h / VIEW_SQUASH) / 2 + OUT_OF_VIEW);
  for (let away = start; away < THEATER_SIZE; away += STEP)
    for (const heading of headings) {
      const spot = { ...pointAlong(jet, heading, away), heading };
      if (!isClear(spot, all)) continue;
      for (const turnDir of sides)
        if (isRacetrackClear({ ...spot, turnDir }, all)) return { ...spot, turnDir };
    }
  return null;
}

/** With nothing clear it starts from home. Either way it flies off from the jet, which closes in from behind. */
export function tankerStart(jet: Readonly<Point>): TankerStart {
  const spot = clearSpot(jet);
  if (spot) return spot;
  const { x, y } = tankerHome(jet);
  return { x, y, heading: (bearingTo(jet, { x, y }) + 360) % 360, turnDir: 1 };
}
