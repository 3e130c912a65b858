/** Where things lie from the jet, as the pages say it. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { bearingTo, type Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { activeWaypoints, type Waypoint } from "../../core/sortie/waypoint.js";

export const pad3 = (n: number): string => String(n).padStart(3, "0");

/** The compass bearing from the jet, in three digits. */
export const bearing = (to: Readonly<Point>): string =>
  pad3(Math.round((bearingTo(playerCentre(), to) + 360) % 360));

/** Measured from the jet's map point as in the HUD, so that both say the same figure. */
export const miles = ({ x, y }: Readonly<Point>): string =>
  (Math.hypot(x - player.x, y - player.y) / PIXELS_PER_MILE).toFixed(1);

export const headingFigures = (): string => pad3(Math.round(player.heading) % 360);

export const selectedWaypoint = (): Waypoint | undefined => activeWaypoints[player.selectedWaypointIndex];
