/** A new sortie starts with nothing left over from the last one's flight. The jet's own record is restored apart. */

import { canyon, newCanyonState } from "../core/jet/canyon-state.js";
import { forgetSortieWaits } from "../core/time/sortie-waits.js";
import { forgetBoundary } from "./edge/boundary-check.js";
import { forgetBombImpact } from "./jet/look-ahead.js";
import { resetManeuver } from "./maneuvers/maneuver.js";
import { forgetWaypoints } from "./waypoints.js";

export function flightNewSortie(): void {
  forgetSortieWaits();
  forgetBoundary();
  forgetBombImpact();
  resetManeuver();
  forgetWaypoints();
  Object.assign(canyon, newCanyonState());
}
