/** The trigger: turns held fire into shots, as the selected weapon's rules allow. */

import { audio } from "../../audio/index.js";
import { player } from "../../core/jet/player.js";
import { isPaused } from "../../core/run-flags.js";
import type { Projectile } from "../../core/sortie/projectile.js";
import { projectiles } from "../../core/world/world-lists.js";
import { droneFor, droneTake } from "../../friendly/index.js";
import { type WeaponFamily, weaponFamily } from "../families.js";
import { freeFallBomb, guidedBomb } from "./bomb-shots.js";
import { cannonRound } from "./cannon-round.js";
import { mayFire } from "./cooldown.js";
import { jetLaunchPoint, type LaunchPoint } from "./launch-point.js";
import { antiRadiationMissile, heatSeeker, jagm, radarMissile, strikeMissile } from "./missile-shots.js";

/** Each family's shot, or null when its lock refuses. */
const SHOTS: Readonly<Record<WeaponFamily, (name: string, from: LaunchPoint) => Projectile | null>> = {
  cannon: cannonRound,
  "heat-seeker": heatSeeker,
  "radar-missile": radarMissile,
  strike: strikeMissile,
  "anti-radiation": antiRadiationMissile,
  jagm,
  "guided-bomb": guidedBomb,
  "free-fall-bomb": freeFallBomb,
};

/** A refusal here costs neither a round nor the wait for the next shot. */
function hasLock(family: WeaponFamily): boolean {
  switch (family) {
    case "heat-seeker":
      return player.sidewinderCanFire;
    case "radar-missile":
      return player.amraamTarget !== null;
    case "jagm":
      return player.gbuFireReady && player.gbuTarget !== null;
    default:
      return true;
  }
}

/** Asks for one shot of the selected weapon now. The pace of the calls doesn't set the rate of fire. */
export function fireWeapon(): void {
  if (player.isCrashing || isPaused) return;
  if (player.maneuver || player.disarmed) {
    audio.stopCannon();
    return;
  }
  const place = player.selectedWeaponIndex;
  const name = player.weapons[place];
  if (name === undefined) return;
  const family = weaponFamily(name);
  const drone = droneFor("lead", name);
  if (!drone && !(player.weaponQuantities[place] > 0)) {
    if (family === "cannon") audio.stopCannon();
    return;
  }
  if (!hasLock(family) || !mayFire(family)) return;
  if (!drone) player.weaponQuantities[place]--;
  const from = drone ? { ...droneTake(drone, name), heading: player.heading } : jetLaunchPoint();
  const shot = SHOTS[family](name, from);
  if (shot) projectiles.push(shot);
  else if (drone) drone.weapons[name]++;
  else player.weaponQuantities[place]++;
}
