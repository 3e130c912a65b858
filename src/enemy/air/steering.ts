/** How a fighter turns: towards a point, round a circle, and along the mountain wall. */

import { AIR_TURN_K, speedTurnK } from "../../core/constants.js";
import { bearingTo, type Point, turnTowards } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { headingOffPeaks, wallRoute } from "../../flight/index.js";
import { flyingSpeed, ownSpeed } from "./speeds.js";

/** Turn rates at military power, degrees a tick: after a quarry, on a circle, far outside it, and off the peaks. */
const PURSUIT = 1;
const PATROL = 0.5;
const PATROL_BACK = 1;
const OFF_PEAKS = 2;
/** Ticks between two looks for a way round the peaks, which goes through miles of them. */
const LOOK_EVERY = 12;

/** `rate`: how hard it turns at military power. */
function turn(fighter: EnemyFighter, heading: number, rate: number): void {
  turnTowards(fighter, heading, rate * AIR_TURN_K * speedTurnK(ownSpeed(fighter)));
}

export function steerOn(fighter: EnemyFighter, heading: number): void {
  turn(fighter, heading, PURSUIT);
}

/** Flies a circle clockwise: far outside it turns in, near the middle out. */
export function flyCircle(fighter: EnemyFighter, middle: Readonly<Point>, radius: number): void {
  const away = Math.sqrt((fighter.x - middle.x) ** 2 + (fighter.y - middle.y) ** 2);
  const inward = clamp((away - radius) / radius, -1, 1);
  const rate = away > 2 * radius ? PATROL_BACK : PATROL;
  turn(fighter, bearingTo(middle, fighter) + 90 * (1 + inward), rate);
}

/** The way round the peaks that each fighter last found, and for how many ticks it still holds to it. */
const ways = new WeakMap<EnemyFighter, { way: Point | null; left: number }>();

function wayRoundPeaks(fighter: EnemyFighter, goal: Readonly<Point>): Point | null {
  let found = ways.get(fighter);
  if (!found) {
    found = { way: null, left: 0 };
    ways.set(fighter, found);
  }
  if (found.left === 0) {
    found.way = wallRoute(fighter, goal);
    found.left = LOOK_EVERY;
  }
  found.left--;
  return found.way;
}

/** In the fourth mission the way to a place may lead through a pass or along the peaks. */
export function steerRoundPeaks(fighter: EnemyFighter, goal: Readonly<Point>): void {
  const way = wayRoundPeaks(fighter, goal);
  if (way) turn(fighter, bearingTo(fighter, way), OFF_PEAKS);
}

/** Whatever it is after, it turns away from peaks right ahead. */
export function steerOffPeaks(fighter: EnemyFighter): void {
  turnTowards(fighter, headingOffPeaks(fighter, fighter.heading, flyingSpeed(fighter)), OFF_PEAKS);
}
