/**
 * How fighters attack together: they come from different sides, keep clear of each other, and leave their prey time to
 * answer one missile before the next.
 */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, bearingTo, type Point, turnBetween } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import { tanker } from "../../core/sortie/tanker.js";
import { warTime } from "../../core/time/clock.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { lockedBy } from "../fire/lock-on.js";
import { stepOf } from "./speeds.js";

/**
 * Two whose prey sees them less than `apart` degrees from each other come in `off` degrees off the straight way: fully
 * from the first distance on, no more from the second. World units.
 */
const PINCER = { apart: 60, off: 28, from: 7 * PIXELS_PER_MILE, to: 3 * PIXELS_PER_MILE } as const;
/** Two who would come nearer to each other than this within so many ticks turn this far aside. World units, degrees. */
const ROOM = { least: 350, ticks: 75, turn: 50 } as const;
/** Nobody farther away can come so near in that time, world units. */
const ROOM_SIGHT = 3 * PIXELS_PER_MILE;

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

/** Another one has fired at the same prey less than so many ms ago, or is about to. */
export function isOthersTurn(fighter: EnemyFighter, ms: number): boolean {
  const { quarry } = fighter;
  const isHis = (other: EnemyFighter): boolean =>
    other !== fighter &&
    other.quarry === quarry &&
    (lockedBy(other) === quarry || warTime() - (other.lastFireTime ?? -Infinity) < ms);
  return fighting.some(isHis) || joined.some(isHis);
}

/** Degrees off the straight way in, away from whoever comes from nearly the same side. */
export function pincer(fighter: EnemyFighter, prey: Readonly<Point>): number {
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

const isNear = (fighter: EnemyFighter, { x, y }: Readonly<Point>): boolean =>
  (x - fighter.x) ** 2 + (y - fighter.y) ** 2 <= ROOM_SIGHT ** 2;

/** The others in the fight and the tanker, as far as they are near, each with his way in one tick. */
function othersNear(fighter: EnemyFighter): (Point & { step: Point })[] {
  const others: (Point & { step: Point })[] = [];
  for (const other of fighting)
    if (other !== fighter && other.alive && isNear(fighter, other))
      others.push({ x: other.x, y: other.y, step: stepOf(other) });
  const { x, y, prevX, prevY } = tanker;
  if (tanker.active && isNear(fighter, tanker)) others.push({ x, y, step: { x: x - prevX, y: y - prevY } });
  return others;
}

/** The heading on which it turns aside for another one, whom it would soon meet; null while its way is clear. */
export function headingAside(fighter: EnemyFighter): number | null {
  const step = stepOf(fighter);
  let soonest: number = ROOM.ticks;
  let heading: number | null = null;
  for (const other of othersNear(fighter)) {
    const apart = { x: other.x - fighter.x, y: other.y - fighter.y };
    const drift = { x: other.step.x - step.x, y: other.step.y - step.y };
    const closing = -(apart.x * drift.x + apart.y * drift.y) / (drift.x ** 2 + drift.y ** 2 || 1);
    const ticks = clamp(closing, 0, soonest);
    const nearest = { x: apart.x + drift.x * ticks, y: apart.y + drift.y * ticks };
    if (Math.hypot(nearest.x, nearest.y) > ROOM.least) continue;
    soonest = ticks;
    // Each turns away from the side on which the other would pass, so both turn apart.
    const isOnRight = step.x * nearest.y - step.y * nearest.x > 0;
    heading = fighter.heading + (isOnRight ? -ROOM.turn : ROOM.turn);
  }
  return heading;
}
