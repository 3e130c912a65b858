/** The player's jet as those who fly with it see it. */

import type { Airport } from "../core/airfields/airport.js";
import { nearestLanding } from "../core/airfields/nearest-landing.js";
import { turnBetween } from "../core/geometry.js";
import { player, playerCentre, playerEngageable } from "../core/jet/player.js";
import type { Leader } from "./formation.js";

export function leadPose(): Leader {
  const { heading, prevHeading, currentSpeed, bankAngle } = player;
  const { x, y } = playerCentre();
  return { x, y, heading, speed: currentSpeed, bank: bankAngle, turn: turnBetween(prevHeading, heading) };
}

/** In free flight, neither lost nor on its way up or down. */
export function isLeadAirborne(): boolean {
  return !player.isTakingOff && !player.isClimbing && !player.isLanding && playerEngageable();
}

/** On its landing run, or with its gear coming down for one. */
export function isLeadLanding(): boolean {
  return player.isLanding || (player.gear > 0.5 && !player.isTakingOff && !player.isClimbing);
}

/** The field that he is landing on, or the nearest; null: the ship. */
export function leadsField(): Airport | null {
  const { isLanding, isLandingAtAirport, airportTarget } = player;
  return isLanding && isLandingAtAirport ? airportTarget : (nearestLanding(leadPose())?.ap ?? null);
}
