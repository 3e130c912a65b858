/** The player's own trigger: the selected weapon, and what he hears and sees of a shot in his cockpit. */

import { audio } from "../../audio/index.js";
import { player } from "../../core/jet/player.js";
import { isPaused } from "../../core/run-flags.js";
import { emitGunSmoke } from "../../flight/index.js";
import { playerShooter } from "../shooters.js";
import { fireWeapon } from "./fire-weapon.js";

/** Asks for one shot of the selected weapon now. */
export function fireSelectedWeapon(): void {
  if (player.isCrashing || isPaused) return;
  if (player.maneuver || player.disarmed) {
    audio.stopCannon();
    return;
  }
  const weapon = player.weapons[player.selectedWeaponIndex];
  const shot = weapon === undefined ? null : fireWeapon(playerShooter, weapon);
  if (shot?.type === "bomb") audio.playOneShot("bombsgone", 0.8);
  if (shot?.type !== "bullet") return;
  audio.startCannon();
  emitGunSmoke();
}
