/**
 * How fighters attack together: they come from different sides, keep clear of each other, and leave their prey time to
 * answer one missile before the next.
 */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, bearingTo, type Point, turnBetween } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import { warTime } from "../../core/time/clock.js";
import type { EnemyFighter } from "../../core/world/world-target.js";

/**
 * Two whose prey sees them less than `apart` degrees from each other come in `off` degrees off the straight way: fully
 * from the first distance on, no more from the second. World units.
 */
const PINCER = { apart: 60, off: 28, from: 7 * PIXELS_PER_MILE, to: 3 * PIXELS_PER_MILE } as const;
/** Whoever has another one this near, and nearer to the prey, turns so many degrees aside. World units. */
const ROOM = 500;
const GIVE_WAY = 50;

/** Who has joined the fight in this tick so far, and everybody who did in the one before. */
let joined: EnemyFighter[] = [];
let fighting: readonly EnemyFighter[] = [];
let tick = Number.NaN;

/** Each tick for everybody who has found his prey, also while he breaks away from a missile. */
export function joinFight(fighter: EnemyFighter): void {
  if (warTime() !== tick) {
    fighting = joined;
    joined = [];
    tick = warTime();
  }
  joined.push(fighter);
}

/** Another one has fired at the same prey less than so many ms ago. */
export function hasOtherJustFired(fighter: EnemyFighter, ms: number): boolean {
  return fighting.some(
    (other) =>
      other !== fighter &&
      other.quarry === fighter.quarry &&
      warTime() - (other.lastFireTime ?? -Infinity) < ms,
  );
}

/** Degrees off the straight way in, away from whoever comes from nearly the same side. */
function pincer(fighter: EnemyFighter, prey: Readonly<Point>): number {
  const share = clamp((away(prey, fighter) - PINCER.to) / (PINCER.from - PINCER.to), 0, 1);
  if (share === 0) return 0;
  const side = bearingTo(prey, fighter);
  let least: number = PINCER.apart;
  let off = 0;
  for (const other of fighting) {
    if (other === fighter || !other.alive || other.quarry !== fighter.quarry) continue;
    const apart = turnBetween(bearingTo(prey, other), side);
    if (Math.abs(apart) >= least) continue;
    least = Math.abs(apart);
    off = apart > 0 ? -PINCER.off : PINCER.off;
  }
  return off * share;
}

/** Degrees by which it turns aside for the nearest of the others; whoever is nearer to the prey flies on. */
function giveWay(fighter: EnemyFighter, prey: Readonly<Point>): number {
  let least = ROOM;
  let off = 0;
  for (const other of fighting) {
    const apart = away(other, fighter);
    if (other === fighter || !other.alive || apart >= least || away(prey, other) > away(prey, fighter))
      continue;
    least = apart;
    off = turnBetween(fighter.heading, bearingTo(fighter, other)) > 0 ? -GIVE_WAY : GIVE_WAY;
  }
  return off;
}

/** How far off its own way the others make a fighter fly, degrees. */
export function asideOfOthers(fighter: EnemyFighter, prey: Readonly<Point>, isOut: boolean): number {
  return giveWay(fighter, prey) + (isOut ? 0 : pincer(fighter, prey));
}
