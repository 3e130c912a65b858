/** Flight's steps of a tick, each list a group that runs without a break. */

import { player } from "../core/jet/player.js";
import { updateCrashGlide } from "./damage/crash-glide.js";
import { updateDamage } from "./damage/damage.js";
import { fireBuzz, trailJetWounds } from "./damage/damage-smoke.js";
import { emitAfterburnerParticles } from "./exhaust/jet-emitters.js";
import { emitVaporParticles } from "./exhaust/wing-vapor.js";
import { burnFuel, updateFlameout } from "./jet/fuel.js";
import { rememberLookAhead } from "./jet/look-ahead.js";
import { updatePlayerPosition } from "./jet/motion.js";
import { washFromJet } from "./jet/smoke-wash.js";
import { updateBankAngle } from "./jet/steering.js";
import { updateThrottle } from "./jet/throttle.js";
import { updateAirfields } from "./landing/airfields.js";
import { captureOnCarrier } from "./landing/capture.js";
import { updateLanding, updateRollSpeed } from "./landing/glide.js";
import { updateClimbOut, updateTakeoff } from "./landing/takeoff.js";
import { updateManeuver } from "./maneuvers/maneuver.js";

type Steps = readonly (() => void)[];

/** Out of fuel or shot down, the jet only glides. */
function burnOrGlide(): void {
  if (player.isCrashing) updateCrashGlide();
  else burnFuel();
}

/** Engine, wounds, fuel and the way flown. */
export const FLY_JET: Steps = [
  rememberLookAhead,
  updateThrottle,
  updateRollSpeed,
  updateFlameout,
  updateDamage,
  burnOrGlide,
  updatePlayerPosition,
  updateBankAngle,
  updateManeuver,
];

export const TAKE_OFF_AND_LAND: Steps = [
  updateAirfields,
  captureOnCarrier,
  updateLanding,
  updateTakeoff,
  updateClimbOut,
];

/** After the landing the jet rides with the ship until the screen is black. */
export const STAND_ON_DECK: Steps = [updateTakeoff];

export const TRAIL_SMOKE_AND_FIRE: Steps = [
  emitAfterburnerParticles,
  emitVaporParticles,
  trailJetWounds,
  fireBuzz,
  washFromJet,
];
