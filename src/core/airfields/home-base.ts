/** Where home is in this sortie: the airfield it took off from, or the ship. */

import { carrierAbsent } from "../campaign/mission.js";
import type { Point } from "../geometry.js";
import { takeoffPoint } from "../jet/takeoff-point.js";
import { carrierPivotWorld } from "../ship/carrier.js";
import { worldAirports } from "../world/world-lists.js";
import type { Airport } from "./airport.js";

/** The airfield that the next sortie starts from; null when that is the ship. */
export function homeBase(): Airport | null {
  if (!takeoffPoint.isAirport && !carrierAbsent()) return null;
  return worldAirports.find(({ id }) => id === takeoffPoint.airportId) ?? null;
}

/** Where the rescue helicopter flies the pilot. */
export function homePoint(): Readonly<Point> {
  return homeBase()?.threshold ?? carrierPivotWorld();
}
