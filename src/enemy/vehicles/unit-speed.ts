/** How fast a land unit drives on a street. */

import type { LandUnit } from "../../core/world/world-target.js";
import { VEHICLE_TYPES } from "./vehicle-types.js";

/** World units a tick: 15 mph. */
export const TANK_SPEED = 0.375;

export function speedOf({ vehicle }: LandUnit): number {
  return vehicle ? VEHICLE_TYPES[vehicle].speed : TANK_SPEED;
}
