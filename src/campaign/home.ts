/** Where home is in this sortie: the airfield it took off from, or the ship. */

import type { Airport } from "../core/airport.js";
import { carrier } from "../core/carrier.js";
import type { Point } from "../core/geometry.js";
import { carrierAbsent } from "../core/mission.js";
import { takeoffPoint } from "../core/takeoff-point.js";
import { worldAirports } from "../core/world-lists.js";

/** The airfield that the next sortie starts from; null when that is the ship. */
export function homeBase(): Airport | null {
  if (!takeoffPoint.isAirport && !carrierAbsent()) return null;
  return worldAirports.find(({ id }) => id === takeoffPoint.airportId) ?? null;
}

/** Where the rescue helicopter flies the pilot. */
export function homePoint(): Point {
  return homeBase()?.threshold ?? carrier;
}
