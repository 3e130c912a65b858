/** The weapon that the pilot has in hand, and when he can aim it. */

import { isGearUp, player } from "../../core/jet/player.js";
import { isGameRunning } from "../../core/run-flags.js";
import { droneRounds, isNearDrogue } from "../../friendly/index.js";
import { playerShooter } from "../shooters.js";

export function selectedWeapon(): string | undefined {
  return player.weapons[player.selectedWeaponIndex];
}

/** The jet or its drone has a round of the selected weapon left. */
export function hasRounds(): boolean {
  const weapon = selectedWeapon();
  return weapon !== undefined && (playerShooter.rounds(weapon) > 0 || droneRounds("lead", weapon) > 0);
}

/** In free flight: whole, gear up, neither taking off nor landing. */
export function isArmed(): boolean {
  const { alpha, isCrashing, isLanding, isTakingOff } = player;
  return isGameRunning && alpha > 0 && !isCrashing && !isLanding && !isTakingOff && isGearUp();
}

/** A manoeuvre throws every aim off, and nobody aims at the tanker that he takes fuel from. */
export function canAim(): boolean {
  return isArmed() && !player.maneuver && !isNearDrogue();
}
