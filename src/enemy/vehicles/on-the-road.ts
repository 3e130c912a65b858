/** How fast a land unit drives on a street, and where on it. */

import { VEHICLE_KINDS } from "../../core/world/target-kinds.js";
import type { LandUnit } from "../../core/world/world-target.js";

/** World units a tick: 15 mph. */
export const TANK_SPEED = 0.375;
/** To the right of the road's middle, world units: tanks drive at its edge, where faster ones get past them. */
const TANK_LANE = 14;
const LANE = 3;

export function speedOf({ vehicle }: LandUnit): number {
  return vehicle ? VEHICLE_KINDS[vehicle].speed : TANK_SPEED;
}

export function laneOf({ vehicle }: LandUnit): number {
  return vehicle ? LANE : TANK_LANE;
}
