/** Between two sorties time passes: who is on his way has half of it behind him when the next one starts. */

import type { Point } from "../../../core/geometry.js";
import { isLandUnit } from "../../../core/world/target-kinds.js";
import { worldTargets } from "../../../core/world/world-lists.js";
import type { LandUnit, VehicleRoute } from "../../../core/world/world-target.js";
import { BRIDGE_SIGHT, isBridgeDown } from "../network/fallen-bridges.js";
import { lineLength, pointAlong, project, subPts } from "../network/lines.js";
import { arrive } from "./order-states.js";
import { checkSector } from "./sector-handover.js";

/** Units that have come equally far queue up on the road, so many world units from middle to middle. */
const QUEUE_GAP = 60;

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

function isTaken({ x, y }: Readonly<Point>, unit: LandUnit): boolean {
  return worldTargets.some(
    (other) =>
      other !== unit &&
      Math.abs(other.x - x) < QUEUE_GAP &&
      Math.hypot(other.x - x, other.y - y) < QUEUE_GAP - 1 &&
      other.alive &&
      isLandUnit(other),
  );
}

/** The last place along the rest of its way, up to so far, where a unit stands in nobody. */
function lastFree(unit: LandUnit, rest: readonly number[], most: number): number {
  for (let way = most; way > 0; way -= QUEUE_GAP) if (!isTaken(pointAlong(rest, way), unit)) return way;
  return 0;
}

export function driveHalf(unit: LandUnit, route: VehicleRoute): void {
  const rest = restOf(unit, route);
  putAlong(unit, route, lastFree(unit, rest, Math.min(lineLength(rest) / 2, wayToGap(rest, route))));
  checkSector(unit);
  if (route.i >= route.k.length) arrive(unit);
}
