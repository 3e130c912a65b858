/** The landing gear, which comes and goes by itself: down close to home and slow, up with the speed. */

import { audio } from "../../audio/index.js";
import type { Airport } from "../../core/airfields/airport.js";
import { KNOTS_PER_SPEED } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { APPROACH_KTS } from "../../core/jet/speeds.js";
import { clamp } from "../../core/numbers.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { worldAirports } from "../../core/world/world-lists.js";

/** Ticks from up to down. */
const GEAR_TICKS = 150;
/** It stays up farther than this from every landing place, world units. */
export const GEAR_RANGE = 5000;
export const DOWN_BELOW_KTS = APPROACH_KTS + 20;
const UP_ABOVE_KTS = APPROACH_KTS + 60;
/** Share of the climb-out after which it is retracted. */
export const RETRACT_AT = 0.25;

function isNear(place: Readonly<Point>): boolean {
  return away(place, playerCentre()) <= GEAR_RANGE;
}

function isInReach({ landingEnabled, threshold }: Airport): boolean {
  return landingEnabled && isNear(threshold);
}

function nearLandable(): boolean {
  if (carrier.active && isNear(carrierPivotWorld())) return true;
  return worldAirports.some(isInReach);
}

function wantedGear(): number {
  if (player.isLanding || player.isTakingOff) return 1;
  if (player.isClimbing) return player.climbProgress <= RETRACT_AT ? 1 : 0;
  if (player.isCrashing) return player.gearTarget;
  const knots = player.currentSpeed * KNOTS_PER_SPEED;
  if (knots > (player.gearTarget === 0 ? DOWN_BELOW_KTS : UP_ABOVE_KTS)) return 0;
  return nearLandable() ? 1 : 0;
}

export function updateGear(): void {
  const wanted = wantedGear();
  if (wanted !== player.gearTarget) {
    player.gearTarget = wanted;
    if (Math.abs(player.gear - wanted) > 0.01 && !player.isTakingOff) audio.playGear();
  }
  const step = 1 / GEAR_TICKS;
  player.gear += clamp(player.gearTarget - player.gear, -step, step);
}
