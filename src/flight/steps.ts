/** The jet's own steps of a tick, each a group that runs without a break. */

import { player } from "../core/jet/player.js";
import { updateCrashGlide } from "./damage/crash-glide.js";
import { updateDamage } from "./damage/damage.js";
import { emitRisingSmoke, fireBuzz } from "./damage/damage-smoke.js";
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

/** Engine, wounds, fuel and the way flown. */
export function flyJet(): void {
  rememberLookAhead();
  updateThrottle();
  updateRollSpeed();
  updateFlameout();
  updateDamage();
  if (player.isCrashing) updateCrashGlide();
  else burnFuel();
  updatePlayerPosition();
  updateBankAngle();
  updateManeuver();
}

export function takeOffAndLand(): void {
  updateAirfields();
  captureOnCarrier();
  updateLanding();
  updateTakeoff();
  updateClimbOut();
}

export function trailSmokeAndFire(): void {
  emitAfterburnerParticles();
  emitVaporParticles();
  emitRisingSmoke();
  fireBuzz();
  washFromJet();
}
