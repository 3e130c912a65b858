/**
 * How a launcher comes to fire: its radar locks on to an aircraft, and three seconds later the missile leaves. The lock
 * is what warns the pilot, early enough for him to turn.
 */

import { PIXELS_PER_MILE, timeStep } from "../../core/constants.js";
import { away, pointAlong } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { warTime } from "../../core/time/clock.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { INTERCEPTOR_SPEED } from "../air/speeds.js";
import { soundWarning } from "./missile-warning.js";
import { SAM_RANGE, type Victim } from "./victim.js";

/** From the lock to the launch, ms: as long as a quarter turn takes. */
export const LOCK_MS = 3000;
/** A radar that has not seen its aircraft for so long has lost it, ms. */
const LOST_MS = 500;
/**
 * Nobody locks on to the jet from nearer, world units: there its line to the radar turns faster than it can, and no turn
 * would help. The guns take over.
 */
export const NEAREST_LOCK = 4 * PIXELS_PER_MILE;
const WARNING_LOUDNESS = 1.5;

interface Lock {
  on: Victim["o"];
  /** When it began and when the radar last saw the aircraft, ms. */
  since: number;
  seenAt: number;
}
const locks = new Map<WorldTarget, Lock>();

/** Whom a launcher's radar holds. */
export function lockedBy(launcher: WorldTarget): Victim["o"] | null {
  return locks.get(launcher)?.on ?? null;
}

/** By the launch it will be out of reach, or the jet too near: the warning would be for nothing. */
function escapes(o: Victim["o"], launcher: WorldTarget): boolean {
  const ticks = LOCK_MS / timeStep;
  const speed = "currentSpeed" in o ? o.currentSpeed : o.speed;
  const atLaunch = pointAlong(o === player ? playerCentre() : o, o.heading, speed * ticks);
  const distance = away(launcher, atLaunch);
  // Interceptors follow.
  const followed = launcher.type === "fighter" ? INTERCEPTOR_SPEED * ticks : 0;
  return distance > SAM_RANGE + followed || (o === player && distance < NEAREST_LOCK);
}

/** For each tick in which a launcher sees its victim; true when its missile leaves. `interval` lies between two, ms. */
export function mayLaunch(
  launcher: WorldTarget,
  { o, d2 }: Readonly<Pick<Victim, "o" | "d2">>,
  interval: number,
): boolean {
  const isLoading = warTime() - (launcher.lastFireTime ?? -Infinity) <= interval - LOCK_MS;
  if (isLoading) return false;
  const lock = locks.get(launcher);
  if (o === player && d2 < NEAREST_LOCK ** 2) {
    // Whoever has slipped under it is left alone as after a missile, or he would be warned at every turn.
    if (lock?.on === o) launcher.lastFireTime = warTime();
    return false;
  }
  if (lock?.on !== o) {
    if (escapes(o, launcher)) return false;
    locks.set(launcher, { on: o, since: warTime(), seenAt: warTime() });
    soundWarning(o, WARNING_LOUDNESS);
    return false;
  }
  lock.seenAt = warTime();
  if (warTime() - lock.since < LOCK_MS) return false;
  locks.delete(launcher);
  // Whoever has fled from an interceptor meanwhile is let go: while one holds him, no other fighter fires.
  return d2 <= SAM_RANGE ** 2;
}

/** Once a tick, after everybody's fire. */
export function dropLostLocks(): void {
  for (const [launcher, { seenAt }] of locks)
    if (!launcher.alive || warTime() - seenAt > LOST_MS) locks.delete(launcher);
}

/** The launchers that are about to fire at the jet. */
export function locksOnJet(): WorldTarget[] {
  return [...locks].filter(([, { on }]) => on === player).map(([launcher]) => launcher);
}
