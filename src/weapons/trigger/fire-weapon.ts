/** The one trigger: turns a shooter's wish into a shot, as the weapon's rules and his lock allow. */

import { sensorOf, weaponNamed } from "../../core/arsenal/arsenal.js";
import type { Sensor, Weapon } from "../../core/arsenal/weapon.js";
import type { Projectile } from "../../core/sortie/projectile.js";
import { projectiles } from "../../core/world/world-lists.js";
import { droneFor, droneTake } from "../../friendly/index.js";
import type { Shooter, ShooterPose } from "../shooter.js";
import { freeFallBomb, guidedBomb } from "./bomb-shots.js";
import { cannonRound } from "./cannon-round.js";
import { isWaiting, startWait } from "./cooldown.js";
import { missileShot } from "./missile-shot.js";

/** What leaves a shooter at a pose, his own or his drone's. */
type MakeShot = (shooter: Shooter, weapon: string, from: Readonly<ShooterPose>) => Projectile;

const SHOTS: Readonly<Record<Weapon["family"], MakeShot>> = {
  cannon: cannonRound,
  missile: missileShot,
  "guided-bomb": guidedBomb,
  "free-fall-bomb": freeFallBomb,
};

/** Held fire asks these for a lock only as often as it may fire them. */
function isAskedAtIntervals(sensor: Sensor | null, { family }: Weapon): boolean {
  return sensor === "compound" || sensor === "emitter" || family === "guided-bomb";
}

/**
 * Fires one round of a weapon, from the shooter's drone as long as that has one. Null when it can't be fired now: out
 * of rounds, without a lock, or too soon after the last shot. It may be asked every tick; that sets no rate of fire.
 */
export function fireWeapon(shooter: Shooter, weapon: string): Projectile | null {
  const record = weaponNamed(weapon);
  const drone = droneFor(shooter.by, weapon);
  if (!drone && shooter.rounds(weapon) <= 0) return null;
  const sensor = sensorOf(weapon);
  const isLocked = sensor === null || (shooter.lock.sensor === sensor && shooter.lock.isReady);
  if (!isLocked && !isAskedAtIntervals(sensor, record)) return null;
  if (isWaiting(shooter, record)) return null;
  startWait(shooter, record);
  if (!isLocked) return null;
  const pose = shooter.pose();
  let from = pose;
  if (drone) from = { ...pose, ...droneTake(drone, weapon), heading: pose.heading };
  else shooter.take(weapon);
  const shot = SHOTS[record.family](shooter, weapon, from);
  shot.fromWingman = shooter.by === "wing";
  projectiles.push(shot);
  return shot;
}
