/** Where things lie from the jet, as the pages say it. */

import { PIXELS_PER_MILE } from "../../core/constants.js";
import { bearingTo, type Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { activeWaypoints, type Waypoint } from "../../core/sortie/waypoint.js";

export const pad3 = (n: number): string => String(n).padStart(3, "0");

/** The compass bearing from the jet, in three digits. */
export const bearing = (to: Readonly<Point>): string =>
  pad3(Math.round((bearingTo(playerCentre(), to) + 360) % 360));

export function miles({ x, y }: Readonly<Point>): string {
  const from = playerCentre();
  return (Math.hypot(x - from.x, y - from.y) / PIXELS_PER_MILE).toFixed(1);
}

export const headingFigures = (): string => pad3(Math.round(player.heading) % 360);

export const selectedWaypoint = (): Waypoint | undefined => activeWaypoints[player.selectedWaypointIndex];
