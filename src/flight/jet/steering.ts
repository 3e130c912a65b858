/** From the stick to the turn: the bank follows the controls, and the heading follows the bank. */

import { AIR_TURN_K, KNOTS_PER_SPEED, speedTurnK } from "../../core/constants.js";
import { frameForHeading } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import { warTime } from "../../core/time/clock.js";
import { isNearDrogue } from "../../friendly/index.js";
import { controlFailure } from "../damage/damage.js";

/** A held key banks harder the longer it is held, but only above this speed. */
const HARD_TURN_KTS = 120;
const KEY_BANKS = [
  { afterMs: 1750, bank: 90 },
  { afterMs: 1000, bank: 60 },
] as const;
const FIRST_BANK = 30;
/** Close behind the tanker's drogue key and stick are a touch, however long or far they are pushed. */
const GENTLE_BANK = 20;

const BANK_EASING = 0.1;
/** Closer than this the bank snaps to what was asked. */
const BANK_SETTLED = 0.1;

/** The bank that a held steering key asks for. */
function keyBank(): number {
  const { direction, startTime } = player.turnState;
  let bank = FIRST_BANK;
  if (player.currentSpeed * KNOTS_PER_SPEED > HARD_TURN_KTS) {
    const held = warTime() - startTime;
    bank = KEY_BANKS.find((step) => held > step.afterMs)?.bank ?? FIRST_BANK;
  }
  return direction === "left" ? bank : -bank;
}

export function updateBankAngle(): void {
  // Deck and runway hold the jet level and straight, whatever the pilot does with the stick.
  if (player.isTakingOff) {
    player.targetBank = 0;
    player.bankAngle = 0;
    return;
  }
  // The stick sets its own bank; the keyboard's follows from its keys, also after something else had the controls.
  if (player.turnState.lastInputSource === "keyboard") {
    player.targetBank = player.turnState.isTurning ? keyBank() : 0;
  }
  if (isNearDrogue()) player.targetBank = clamp(player.targetBank, -GENTLE_BANK, GENTLE_BANK);
  const failure = controlFailure();
  if (failure) player.targetBank = failure.bank;

  const missing = player.targetBank - player.bankAngle;
  if (Math.abs(missing) < BANK_SETTLED) player.bankAngle = player.targetBank;
  else player.bankAngle += missing * BANK_EASING;
}

export function updateHeading(): void {
  const { bankAngle, baseTurnRate } = player;
  const steepness = 1 + (Math.abs(bankAngle) / 90) * 0.5;
  const turn = bankAngle * baseTurnRate * steepness * AIR_TURN_K * speedTurnK(player.currentSpeed);
  player.heading = (player.heading - turn + 360) % 360;
  if (!player.isForcedSprite) player.currentFrame = frameForHeading(player.heading);
}
