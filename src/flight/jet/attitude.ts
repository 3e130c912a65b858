/** Which of its pictures the jet shows: bank, pitch and gear. */

import { BANK_ANGLES, HEADING_FRAMES } from "../../core/constants.js";
import { canyon } from "../../core/jet/canyon-state.js";
import { hasTouchedDown, isGearDown, isGearUp, player } from "../../core/jet/player.js";
import type { GearState } from "../../core/pictures/jet-sprites.js";
import { type JetFramePoints, Q71_SPRITE_DATA } from "../../core/pictures/sprite-registry.js";
import { bankSeen } from "../landform/wall-flight.js";

const BANK_STEP = 30;
const LEVEL_SLOT = BANK_ANGLES.indexOf("+00");
const MAX_BANK_STEPS = 3;

/** The bank set drawn, by its place in `BANK_ANGLES`; half way between two the gentler one. */
export function jetBankSlot(): number {
  if (hasTouchedDown()) return LEVEL_SLOT;
  const bank = bankSeen();
  const steps = Math.min(MAX_BANK_STEPS, Math.ceil(Math.abs(bank) / BANK_STEP - 0.5));
  return LEVEL_SLOT + Math.sign(bank) * steps;
}

export function isDrawnLevel(): boolean {
  return jetBankSlot() === LEVEL_SLOT;
}

/** Where the nozzle and the wingtips are in the frame drawn for a bank. */
export function jetFramePoints(bankSlot: number): JetFramePoints | undefined {
  return Q71_SPRITE_DATA[bankSlot * HEADING_FRAMES + player.currentFrame];
}

/** The nose dips into the glide and rises for the flare; it is up in the climb-out. */
export function jetPitch(): -5 | 0 | 5 {
  if (player.isCrashing || hasTouchedDown()) return 0;
  if (player.isLanding) {
    if (player.landingProgress < 0.35) return -5;
    return player.landingProgress < 0.55 ? 0 : 5;
  }
  if (player.isClimbing) return player.climbProgress < 0.9 ? 5 : 0;
  return canyon.pitch;
}

export function gearState(): GearState {
  if (isGearDown()) return "down";
  return isGearUp() ? "up" : "half";
}
