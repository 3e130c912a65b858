/** The one trigger: turns a shooter's wish into a shot, as the weapon's rules and his lock allow. */

import { sensorOf, weaponNamed } from "../../core/arsenal/arsenal.js";
import type { Weapon } from "../../core/arsenal/weapon.js";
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

/**
 * Fires one round of a weapon, from the shooter's drone as long as that has one. Null when it can't be fired now: out
 * of rounds, without a lock, or too soon after the last shot. It may be asked every tick; that sets no rate of fire.
 */
export function fireWeapon(shooter: Shooter, weapon: string): Projectile | null {
  const record = weaponNamed(weapon);
  const drone = droneFor(shooter.by, weapon);
  if (!drone && shooter.rounds(weapon) <= 0) return null;
  const sensor = sensorOf(weapon);
  const { lock } = shooter;
  // Held fire goes the moment the lock is there: a refusal costs neither a round nor the wait for the next shot.
  if (sensor && !(lock.sensor === sensor && lock.isReady)) return null;
  if (isWaiting(shooter, record)) return null;
  startWait(shooter, record);
  const pose = shooter.pose();
  let from = pose;
  if (drone) from = { ...pose, ...droneTake(drone, weapon), heading: pose.heading };
  else shooter.take(weapon);
  const shot = SHOTS[record.family](shooter, weapon, from);
  shot.fromWingman = shooter.by === "wing";
  projectiles.push(shot);
  return shot;
}
