/** Between two sorties time passes: who is on his way has half of it behind him when the next one starts. */

import type { LandUnit, VehicleRoute } from "../../core/world/world-target.js";
import { BRIDGE_SIGHT, isBridgeDown } from "./fallen-bridges.js";
import { lineLength, pointAlong, project, subPts } from "./lines.js";
import { arrive } from "./order-states.js";
import { checkSector } from "./sector-handover.js";

/** How far along the rest of its way a unit gets before the first bridge that is down; it must find that itself. */
function wayToGap(rest: readonly number[], { bridges, i }: VehicleRoute): number {
  for (const bridge of bridges)
    if (bridge.i >= i && isBridgeDown(bridge))
      return Math.max(0, project(rest, bridge.x, bridge.y).s - BRIDGE_SIGHT);
  return Infinity;
}

const restOf = (unit: LandUnit, route: VehicleRoute): number[] => [
  unit.x,
  unit.y,
  ...route.pts.slice(2 * route.i),
];

/** Puts a unit so far along the rest of its way, headed along it. */
export function putAlong(unit: LandUnit, route: VehicleRoute, way: number): void {
  const rest = restOf(unit, route);
  const driven = subPts(rest, 0, way);
  const { x, y } = pointAlong(rest, way);
  const [fromX, fromY] = driven.slice(-4);
  if (way > 0) {
    unit.heading = Math.atan2(y - fromY, x - fromX);
    unit.rotation = unit.heading + Math.PI / 2;
  }
  unit.x = x;
  unit.y = y;
  // The driven part holds its two ends and every point passed in between.
  route.i += driven.length / 2 - 2;
  while (route.bridges[route.bi]?.i < route.i) route.bi++;
}

export function driveHalf(unit: LandUnit, route: VehicleRoute): void {
  const rest = restOf(unit, route);
  putAlong(unit, route, Math.min(lineLength(rest) / 2, wayToGap(rest, route)));
  checkSector(unit);
  if (route.i >= route.k.length) arrive(unit);
}
