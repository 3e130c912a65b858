/** When the pilot's aiming marks show: in free flight, gear up, wings steady. */

import { isGearUp, player } from "../../core/jet/player.js";
import { droneRounds } from "../../friendly/index.js";

/** Whole, and neither taking off nor landing. */
export function isArmed(): boolean {
  return player.alpha > 0 && !player.isCrashing && !player.isLanding && !player.isTakingOff;
}

export function showsAimMarks(): boolean {
  return isArmed() && isGearUp() && !player.maneuver;
}

export function selectedWeapon(): string | undefined {
  return player.weapons[player.selectedWeaponIndex];
}

/** The jet or its drone has a round of the selected weapon left. */
export function hasRounds(): boolean {
  const weapon = selectedWeapon();
  if (weapon === undefined) return false;
  return player.weaponQuantities[player.selectedWeaponIndex] > 0 || droneRounds("lead", weapon) > 0;
}
