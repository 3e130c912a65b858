/** The one trigger: turns a shooter's wish into a shot, as the weapon's rules and his lock allow. */

import type { Projectile } from "../../core/sortie/projectile.js";
import { projectiles } from "../../core/world/world-lists.js";
import { droneFor, droneTake } from "../../friendly/index.js";
import { type WeaponFamily, weaponFamily } from "../families.js";
import { sensorOf } from "../fire-control/find-lock.js";
import type { Shooter, ShooterPose } from "../shooter.js";
import { freeFallBomb, guidedBomb } from "./bomb-shots.js";
import { cannonRound } from "./cannon-round.js";
import { isWaiting, startWait } from "./cooldown.js";
import { antiRadiationMissile, heatSeeker, jagm, radarMissile, strikeMissile } from "./missile-shots.js";

/** What leaves a shooter at a pose, his own or his drone's. */
type MakeShot = (shooter: Shooter, weapon: string, from: Readonly<ShooterPose>) => Projectile;

const SHOTS: Readonly<Record<WeaponFamily, MakeShot>> = {
  cannon: cannonRound,
  "heat-seeker": heatSeeker,
  "radar-missile": radarMissile,
  strike: strikeMissile,
  "anti-radiation": antiRadiationMissile,
  jagm,
  "guided-bomb": guidedBomb,
  "free-fall-bomb": freeFallBomb,
};

/** Held fire asks these for a lock only as often as it may fire them. */
const ASKED_AT_INTERVALS: ReadonlySet<WeaponFamily> = new Set(["strike", "anti-radiation", "guided-bomb"]);

/** The lock is that of this weapon's sensor, unless it needs none. */
function isLocked({ lock }: Shooter, weapon: string): boolean {
  const sensor = sensorOf(weapon);
  return sensor === null || (lock.sensor === sensor && lock.isReady);
}

/**
 * Fires one round of a weapon, from the shooter's drone as long as that has one. Null when it can't be fired now: out
 * of rounds, without a lock, or too soon after the last shot. It may be asked every tick; that sets no rate of fire.
 */
export function fireWeapon(shooter: Shooter, weapon: string): Projectile | null {
  const family = weaponFamily(weapon);
  const drone = droneFor(shooter.by, weapon);
  if (!drone && shooter.rounds(weapon) <= 0) return null;
  const mayGo = isLocked(shooter, weapon);
  if (!mayGo && !ASKED_AT_INTERVALS.has(family)) return null;
  if (isWaiting(shooter, family)) return null;
  startWait(shooter, family);
  if (!mayGo) return null;
  const pose = shooter.pose();
  let from = pose;
  if (drone) from = { ...pose, ...droneTake(drone, weapon), heading: pose.heading };
  else shooter.take(weapon);
  const shot = SHOTS[family](shooter, weapon, from);
  shot.fromWingman = shooter.by === "wing";
  projectiles.push(shot);
  return shot;
}
