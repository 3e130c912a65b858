/** How a fighter turns: towards a point, round a circle, and along the mountain wall. */

import { AIR_TURN_K, speedTurnK } from "../../core/constants.js";
import { bearingTo, type Point, turnTowards } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { wallRoute } from "../../flight/index.js";

/** Turn rates at military power, degrees a tick: after a quarry, on a circle, far outside it, and off the peaks. */
const PURSUIT = 1;
const PATROL = 0.5;
const PATROL_BACK = 1;
const OFF_PEAKS = 2;

export function steerFor(fighter: EnemyFighter, goal: Readonly<Point>, speed: number): void {
  turnTowards(fighter, bearingTo(fighter, goal), PURSUIT * AIR_TURN_K * speedTurnK(speed));
}

/** Flies a circle clockwise: far outside it turns in, near the middle out. */
export function flyCircle(
  fighter: EnemyFighter,
  middle: Readonly<Point>,
  radius: number,
  speed: number,
): void {
  const away = Math.sqrt((fighter.x - middle.x) ** 2 + (fighter.y - middle.y) ** 2);
  const inward = clamp((away - radius) / radius, -1, 1);
  const rate = away > 2 * radius ? PATROL_BACK : PATROL;
  turnTowards(fighter, bearingTo(middle, fighter) + 90 * (1 + inward), rate * AIR_TURN_K * speedTurnK(speed));
}

/** In the fourth mission the way to a place may lead through a pass or along the peaks. */
export function steerRoundPeaks(fighter: EnemyFighter, goal: Readonly<Point>, speed: number): void {
  const way = wallRoute(fighter.x, fighter.y, goal.x, goal.y);
  if (way) turnTowards(fighter, bearingTo(fighter, way), OFF_PEAKS * AIR_TURN_K * speedTurnK(speed));
}
