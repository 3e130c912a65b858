/** The player's lock, found anew each tick, and the tones by which he hears it. */

import { audio } from "../../audio/index.js";
import { sensorOf } from "../../core/arsenal/arsenal.js";
import { player } from "../../core/jet/player.js";
import { asShare } from "../../core/numbers.js";
import { offNose } from "../../core/world/target-heading.js";
import { projectiles } from "../../core/world/world-lists.js";
import type { Lock } from "../shooter.js";
import { playerShooter } from "../shooters.js";
import { hasRounds, isArmed, selectedWeapon } from "./aiming.js";
import { findLock } from "./find-lock.js";

/** The heat seeker's tone: full within the first angle off the nose, quiet from the second on, degrees. */
const TONE_QUIET = 0.16;
const TONE_FULL = 4;
const FULL_WITHIN = 4;
const QUIET_FROM = 15;

/** A radar missile of ours still needs the radar to guide it. */
function isGuidingMissile(): boolean {
  return projectiles.some(
    (shot) =>
      shot.type === "missile" && !shot.isEnemy && shot.target !== null && sensorOf(shot.name) === "radar",
  );
}

/** The weapon whose sensor looks now. */
function lookingWeapon(): string | null {
  const weapon = selectedWeapon();
  if (weapon === undefined || !isArmed()) return null;
  switch (sensorOf(weapon)) {
    case "radar":
      // The radar looks on through a manoeuvre.
      return hasRounds() || isGuidingMissile() ? weapon : null;
    case "heat":
    case "compound":
      return hasRounds() && !player.maneuver ? weapon : null;
    default:
      return player.maneuver ? null : weapon;
  }
}

/** Falls off by equal ratios, as the ear hears it. */
function seekerTone({ target, isReady }: Lock): number {
  if (!target || !isReady) return TONE_QUIET;
  const away = asShare((offNose(playerShooter.pose(), target) - FULL_WITHIN) / (QUIET_FROM - FULL_WITHIN));
  return TONE_FULL * (TONE_QUIET / TONE_FULL) ** away;
}

/** The lock as it was last heard. */
const heard: Pick<Lock, "sensor" | "target" | "isReady"> = { sensor: null, target: null, isReady: false };

function soundLock(lock: Lock): void {
  const { sensor, target, isReady } = lock;
  if (sensor === "heat") audio.startSidewinder(seekerTone(lock));
  else if (heard.sensor === "heat") audio.stopSidewinder();
  const had = heard.sensor === sensor ? heard.target : null;
  const wasReady = heard.sensor === sensor && heard.isReady;
  if (sensor === "box") {
    if (target && !had) audio.playOneShot("ground-targeted", 1.3);
    if (isReady && !wasReady) audio.playOneShot("ground-tone", 0.8);
  } else if (sensor === "emitter") {
    if (target && !had) audio.playLock();
  } else if (sensor !== "heat" && target && target !== had) audio.playLock();
  heard.sensor = sensor;
  heard.target = target;
  heard.isReady = isReady;
}

export function updatePlayerLock(): void {
  findLock(playerShooter, lookingWeapon());
  soundLock(playerShooter.lock);
}
