/**
 * How a launcher comes to fire: its radar locks on to an aircraft, and three seconds later the missile leaves. The lock
 * is what warns the pilot, early enough for him to turn.
 */

import { PIXELS_PER_MILE, timeStep } from "../../core/constants.js";
import { away, pointAlong } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { warTime } from "../../core/time/clock.js";
import type { WorldTarget } from "../../core/world/world-target.js";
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

/** By the launch the jet will be too near, or out of reach: the warning would be for nothing. */
function escapes(launcher: WorldTarget): boolean {
  const way = (player.currentSpeed * LOCK_MS) / timeStep;
  const atLaunch = pointAlong(playerCentre(), player.heading, way);
  const distance = away(launcher, atLaunch);
  // Interceptors follow.
  return distance < NEAREST_LOCK || (distance > SAM_RANGE && launcher.type !== "fighter");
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
    if (o === player && escapes(launcher)) return false;
    locks.set(launcher, { on: o, since: warTime(), seenAt: warTime() });
    soundWarning(o, WARNING_LOUDNESS);
    return false;
  }
  lock.seenAt = warTime();
  return warTime() - lock.since >= LOCK_MS && locks.delete(launcher);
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
