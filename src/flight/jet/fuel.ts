/** Fuel: what the engine burns, what it takes to get home, and the moment when the tank is dry. */

import { audio } from "../../audio/index.js";
import { nearestLanding } from "../../core/airfields/nearest-landing.js";
import type { Point } from "../../core/geometry.js";
import { hasTouchedDown, player } from "../../core/jet/player.js";
import { flyingDistance } from "../landform/wall-route.js";

/** A full tank lasts 12 minutes at military power. */
export const FULL_TANK_TICKS = 43_200;
/** What the full afterburner adds to the burn, and what the throttle at idle saves. */
export const AB_BURN = 1.6666;
export const IDLE_SAVING = 0.7;
/** Shares of a full tank: the reserve in bingo fuel, and how much earlier joker is called. */
export const BINGO_EXTRA = 0.03;
export const JOKER_EXTRA = 0.1;

/** The share of a full tank that a way takes at military power, with the reserve; the way in world units. */
export const fuelFor = (way: number): number => way / (FULL_TANK_TICKS * player.forwardSpeed) + BINGO_EXTRA;

/** The same from a point to the nearest landing place; infinite when there is none. */
export function bingoFuel(from: Readonly<Point>): number {
  const place = nearestLanding(from);
  return fuelFor(place ? flyingDistance(from, place) : Infinity);
}

export function burnFuel(): void {
  player.bingoFuel = bingoFuel(player);
  player.jokerFuel = player.bingoFuel + JOKER_EXTRA;
  const burned =
    (player.maxFuel / FULL_TANK_TICKS) *
    (1 + AB_BURN * player.afterburnerIntensity) *
    (1 - IDLE_SAVING * player.airBrakeIntensity);
  // A jet that waits on the deck for its pilot keeps enough in the tank for a flight.
  const kept = player.isTakingOff ? Math.min(player.fuel, player.jokerFuel * player.maxFuel) : 0;
  player.fuel = Math.max(kept, player.fuel - burned);
}

/** An empty tank stops the engine: the jet glides down like one that was shot, but without smoke. */
export function updateFlameout(): void {
  if (player.fuel > 0 || player.isCrashing || hasTouchedDown()) return;
  player.isCrashing = true;
  player.isFlameout = true;
  player.isAfterburning = false;
  player.isAirBraking = false;
  player.airBrakeIntensity = 0;
  audio.playOneShot("flameout", 0.5);
  audio.triggerCrashAudio(true);
}
