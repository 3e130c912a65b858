/** Where land units can stand, and whether a straight drive off the roads stays dry. */

import { away, type Point } from "../../../core/geometry.js";
import { finishNow, type WorkUnit } from "../../../core/time/time-sliced-job.js";
import type { RiverIndex } from "../../../landscape/rivers/river-index.js";
import { whoseLand } from "../../../theatre/index.js";
import { isOnLand } from "../../../world/index.js";

/** Nearer to a bank than this a drive gets its wheels wet, world units. */
const WET = 4;
/** No river is narrower than the first, no arm of the sea than the second, world units. */
const RIVER_STEP = 25;
const SEA_STEP = 40;
/** Whoever is this near a road stands on it, perhaps on a bridge, world units. */
const ON_ROAD = 30;

/** The rivers of the land at a point: a sea island has its own. */
export function riversAt(at: Readonly<Point>): RiverIndex | null {
  const island = whoseLand(at);
  const rivers = island?.landmass ? island.landmass.riverIndex : island?.riverIndex;
  return rivers && !rivers.empty ? rivers : null;
}

/** Dry land, with this much room to the nearest bank. */
export function isDry(at: Readonly<Point>, room: number): boolean {
  if (!isOnLand(at)) return false;
  return !riversAt(at)?.anyWithin(at.x, at.y, room);
}

/** Up to the nearest bank there is no water, so a look reaches that far. */
function crossesRiver(rivers: RiverIndex, from: Readonly<Point>, to: Readonly<Point>): boolean {
  const { x, y } = from;
  const length = away(from, to);
  const dx = (to.x - x) / length;
  const dy = (to.y - y) / length;
  for (let s = 0; ; ) {
    const bank = rivers.bankDistance(x + dx * s, y + dy * s);
    if (bank < WET) return true;
    if (s >= length) return false;
    s = Math.min(length, s + Math.max(RIVER_STEP, bank - WET));
  }
}

/** For a straight drive; its ends may lie right at the sea, where units and roads stand. */
export function crossesWater(from: Readonly<Point>, to: Readonly<Point>): boolean {
  return finishNow(seekWater(from, to));
}

/** Places looked at in one step. */
const LOOKS_A_STEP = 100;

/** Looks at some of the places that part a straight drive into so many steps. */
function isWet(
  from: Readonly<Point>,
  to: Readonly<Point>,
  steps: number,
  first: number,
  end: number,
): boolean {
  const dx = (to.x - from.x) / steps;
  const dy = (to.y - from.y) / steps;
  const at = { x: 0, y: 0 };
  for (let i = first; i < end; i++) {
    at.x = from.x + dx * i;
    at.y = from.y + dy * i;
    if (!isOnLand(at)) return true;
  }
  return false;
}

/** The same bit by bit: a drive may be 60 miles long. */
export function* seekWater(from: Readonly<Point>, to: Readonly<Point>): Generator<WorkUnit, boolean, void> {
  const length = away(from, to);
  if (length < ON_ROAD) return false;
  const rivers = riversAt(from);
  if (rivers && crossesRiver(rivers, from, to)) return true;
  const steps = Math.ceil(length / SEA_STEP);
  for (let i = 1; i < steps; i += LOOKS_A_STEP) {
    if (i > 1) yield "go on";
    if (isWet(from, to, steps, i, Math.min(steps, i + LOOKS_A_STEP))) return true;
  }
  return false;
}
