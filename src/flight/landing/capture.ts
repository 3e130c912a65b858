/** The moment when deck or runway takes a well-flown approach over and glides the jet in. */

import { AIRPORT_AIM, AIRPORT_TOUCHDOWN } from "../../core/airfields/airfield-scales.js";
import type { Airport } from "../../core/airfields/airport.js";
import { runwayCoords, runwayPoint } from "../../core/airfields/airport-geometry.js";
import { away, type Point } from "../../core/geometry.js";
import {
  deckAim,
  isOnApproach,
  isOnDeckApproach,
  landingAim,
  wantsToLand,
} from "../../core/jet/landing-aim.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { IDLE_SPEED } from "../../core/jet/speeds.js";
import { carrier, carrierLocalToWorld, worldToCarrierLocal } from "../../core/ship/carrier.js";
import { landingEnginePlan } from "./engine-plan.js";

/** The box along and across the angled deck's centre line from the ramp, world units. */
export const DECK_AIM = { from: -60, to: 300, half: 75 } as const;
/** The jet is this close to a runway's threshold before its box is tested. */
const RUNWAY_REACH = 2000;
/** The shortest glide, ticks. */
const MIN_GLIDE = 90;

/** A glide's length in ticks, flown at approach speed. */
function glideTicks(to: Readonly<Point>): number {
  return Math.max(MIN_GLIDE, Math.round(away(playerCentre(), to) / IDLE_SPEED));
}

function beginGlide(to: Readonly<Point>, airport: Airport | null): void {
  player.isLanding = true;
  player.isLandingAtAirport = airport !== null;
  player.airportTarget = airport;
  player.landingEngine = landingEnginePlan(player.airBrakeIntensity);
  player.isAfterburning = false;
  player.isAirBraking = false;
  player.airBrakeIntensity = 0;
  // The gamepad is not read again before the next flight.
  player.isHoldingFlares = false;
  player.landingProgress = 0;
  player.landingRolloutProgress = 0;
  player.landingTicks = glideTicks(to);
  player.isForcedSprite = true;
}

/** The landing indicator lies on the angled deck's landing area. */
function isAimOnDeck(): boolean {
  const { along, cross } = deckAim();
  return Math.abs(cross) <= DECK_AIM.half && along >= DECK_AIM.from && along <= DECK_AIM.to;
}

export function captureOnCarrier(): void {
  if (!wantsToLand() || carrier.deckClosed) return;
  if (!isOnDeckApproach() || !isAimOnDeck()) return;
  const start = worldToCarrierLocal(playerCentre());
  player.landingStartX = start.x;
  player.landingStartY = start.y;
  beginGlide(carrierLocalToWorld(carrier.deckTouchdown), null);
}

export function captureOnRunway(airport: Airport): void {
  if (!airport.landingEnabled || !wantsToLand() || !isOnApproach(airport.heading)) return;
  if (away(playerCentre(), airport.threshold) > RUNWAY_REACH) return;
  const aim = landingAim();
  const { along, cross } = runwayCoords(airport, aim.x, aim.y);
  if (along < AIRPORT_AIM.from || along > AIRPORT_AIM.to || Math.abs(cross) > AIRPORT_AIM.half) return;
  const { x, y } = playerCentre();
  player.airportLandingStartX = x;
  player.airportLandingStartY = y;
  beginGlide(runwayPoint(airport, AIRPORT_TOUCHDOWN), airport);
}
