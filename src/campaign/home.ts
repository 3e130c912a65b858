/** Where home is in this sortie: the airfield it took off from, or the ship. */

import type { Airport } from "../core/airfields/airport.js";
import { carrierAbsent } from "../core/campaign/mission.js";
import type { Point } from "../core/geometry.js";
import { takeoffPoint } from "../core/jet/takeoff-point.js";
import { carrierPivotWorld } from "../core/ship/carrier.js";
import { worldAirports } from "../core/world/world-lists.js";

/** The airfield that the next sortie starts from; null when that is the ship. */
export function homeBase(): Airport | null {
  if (!takeoffPoint.isAirport && !carrierAbsent()) return null;
  return worldAirports.find(({ id }) => id === takeoffPoint.airportId) ?? null;
}

/** Where the rescue helicopter flies the pilot. */
export function homePoint(): Readonly<Point> {
  return homeBase()?.threshold ?? carrierPivotWorld();
}
