/** How fast a fighter flies. All speeds are world units a tick. */

import { DEGREE, type Point } from "../../core/geometry.js";
import type { EnemyFighter } from "../../core/world/world-target.js";

/** 320 and 480 knots. */
export const SPEED = 8;
export const INTERCEPTOR_SPEED = 12;
/** Full afterburner's factor on its speed; the shares by which it spools up and down in a tick. */
const AFTERBURNER = 1.6;
const SPOOL_UP = 0.08;
const SPOOL_DOWN = 0.02;

/** Without the afterburner: its turns are reckoned by this. */
export function ownSpeed({ raidSpeed, fast }: EnemyFighter): number {
  return raidSpeed ?? (fast ? INTERCEPTOR_SPEED : SPEED);
}

export function flyingSpeed(fighter: EnemyFighter): number {
  return ownSpeed(fighter) * (1 + (AFTERBURNER - 1) * fighter.ab);
}

export function workAfterburner(fighter: EnemyFighter, isLit: boolean): void {
  fighter.ab += isLit ? SPOOL_UP * (1 - fighter.ab) : -SPOOL_DOWN * fighter.ab;
}

/** Its way in one tick. */
export function stepOf(fighter: EnemyFighter): Point {
  const speed = flyingSpeed(fighter);
  const way = fighter.heading * DEGREE;
  return { x: Math.sin(way) * speed, y: -Math.cos(way) * speed };
}
