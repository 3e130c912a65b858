/**
 * The jet's speed. It flies at military power by itself; the afterburner and the throttle pulled back ("air brake")
 * move the speed that it settles at.
 */

import { player } from "../../core/jet/player.js";
import { IDLE_SPEED } from "../../core/jet/speeds.js";
import { tankerOnScreen } from "../../friendly/index.js";

/** Speed gained a tick: from idle to military power in about four seconds. */
const MIL_ACCEL = 0.0266;
const AB_ACCEL = 0.04;
/** Speed lost a tick above the wanted speed, and what the throttle at idle adds to it. */
const DECEL = 0.0133;
const IDLE_DECEL = 0.035;
/** The afterburner takes a second to light fully and three to die. */
const AB_SPOOL_UP = 0.017;
const AB_SPOOL_DOWN = 0.0055;
/** From here on the afterburner pushes. */
const AB_LIT = 0.05;
/** Every change of speed is this much gentler near the tanker, to close in on the drogue. */
export const TANKER_CONTROL = 0.35;

function spoolAfterburner(): void {
  if (player.isCrashing || player.isAirBraking) player.isAfterburning = false;
  player.afterburnerIntensity = player.isAfterburning
    ? Math.min(1, player.afterburnerIntensity + AB_SPOOL_UP)
    : Math.max(0, player.afterburnerIntensity - AB_SPOOL_DOWN);
}

function approachSpeed(wanted: number, gain: number, loss: number): void {
  player.currentSpeed =
    player.currentSpeed < wanted
      ? Math.min(wanted, player.currentSpeed + gain)
      : Math.max(wanted, player.currentSpeed - loss);
}

export function updateThrottle(): void {
  spoolAfterburner();
  if (player.isCrashing || player.isLanding || player.isTakingOff) return;

  const { forwardSpeed, afterburnerSpeed, afterburnerIntensity } = player;
  const isAtTanker =
    afterburnerIntensity <= AB_LIT && player.currentSpeed <= forwardSpeed && tankerOnScreen();
  const control = isAtTanker ? TANKER_CONTROL : 1;
  const cruise = forwardSpeed + (afterburnerSpeed - forwardSpeed) * afterburnerIntensity;

  if (player.isAirBraking) {
    const pulled = isAtTanker ? player.airBrakeIntensity ** 2 : player.airBrakeIntensity;
    const wanted = cruise - (cruise - IDLE_SPEED) * pulled;
    approachSpeed(wanted, MIL_ACCEL * control, (DECEL + IDLE_DECEL * pulled) * control);
  } else {
    const gain = afterburnerIntensity > AB_LIT ? AB_ACCEL : MIL_ACCEL;
    approachSpeed(cruise, gain * control, DECEL * control);
    player.currentSpeed = Math.max(IDLE_SPEED, player.currentSpeed);
  }
}
