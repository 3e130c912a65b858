/** What nobody has built yet of the friendly side, as others call it: the ship's own guns. */

import type { NamedPoint } from "../core/sortie/waypoint.js";

/** The ship's own fight at sea: its waypoint on the nearest enemy hull. */
export function surfaceWaypoint(): NamedPoint | null {
  return null;
}
