/** Where home is in this sortie: the airfield it took off from, or the ship. */

import type { Airport } from "../airport.js";
import { carrier } from "../carrier.js";
import type { Point } from "../geometry.js";
import { carrierAbsent } from "../mission.js";
import { takeoffPoint } from "../takeoff-point.js";
import { worldAirports } from "../world-lists.js";

/** The airfield that the next sortie starts from; null when that is the ship. */
export function homeBase(): Airport | null {
  if (!takeoffPoint.isAirport && !carrierAbsent()) return null;
  return worldAirports.find(({ id }) => id === takeoffPoint.airportId) ?? null;
}

/** Where the rescue helicopter flies the pilot. */
export function homePoint(): Point {
  return homeBase()?.threshold ?? carrier;
}
