/** How a vehicle drives along its way, whoever has sent it: on its own side of the road, and never into another one. */

import type { LandUnit, VehicleRoute } from "../../../core/world/world-target.js";
import { KEEP_RIGHT } from "../../vehicles/on-the-road.js";
import { moveRight } from "../network/lines.js";
import type { Drive } from "../routes/way-from.js";
import { steerAhead } from "./bends.js";
import { followRoute } from "./follow-route.js";
import { passOthers } from "./passing.js";
import { isBehindAnother, isSeen, looksAhead } from "./traffic.js";

/** Moves a way over the roads from their middle to the right: the faster a road, the wider it is. */
export function keepRight({ pts, k }: Drive): void {
  // No stretch leads to the first point.
  k[0] = k[1];
  moveRight(pts, KEEP_RIGHT, k);
  k[0] = 0;
}

/** Whoever has stopped behind somebody that stands in his way. */
const stopped = new WeakSet<LandUnit>();

export const isStopped = (unit: LandUnit): boolean => isSeen(unit) && stopped.has(unit);

function lookAhead(unit: LandUnit, route: VehicleRoute): void {
  if (passOthers(unit, route)) stopped.add(unit);
  else stopped.delete(unit);
}

/** Drives on for a tick or several; true once the route is at its end. */
export function driveOn(unit: LandUnit, route: VehicleRoute, ticks = 1): boolean {
  if (isBehindAnother(unit)) return false;
  if (isSeen(unit)) {
    if (looksAhead(unit)) lookAhead(unit, route);
    if (stopped.has(unit)) return false;
    steerAhead(unit, route);
  }
  return followRoute(unit, route, ticks);
}
