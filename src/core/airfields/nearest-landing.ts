/** Where aircraft of ours may land: on airfields that are open for it, and on the ship while her deck is. */

import { nearestOf, type Point } from "../geometry.js";
import { carrier, carrierPivotWorld } from "../ship/carrier.js";
import { worldAirports } from "../world/world-lists.js";
import type { Airport } from "./airport.js";

export interface LandingPlace extends Point {
  /** The airfield; null: the ship. */
  ap: Airport | null;
}

export function isDeckOpen(): boolean {
  return carrier.active && !carrier.deckClosed;
}

/** All that are open now. `withShip` false leaves her out, true counts her in. */
export function landingPlaces(withShip = isDeckOpen()): LandingPlace[] {
  const places: LandingPlace[] = withShip ? [{ ...carrierPivotWorld(), ap: null }] : [];
  for (const ap of worldAirports) if (ap.landingEnabled) places.push({ x: ap.x, y: ap.y, ap });
  return places;
}

/** The landing place nearest a point; null while nothing is open. */
export function nearestLanding(from: Readonly<Point>, withShip?: boolean): LandingPlace | null {
  return nearestOf(landingPlaces(withShip), from);
}
