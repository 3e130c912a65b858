/** How fast a land unit drives on a street. */

import { VEHICLE_KINDS } from "../../core/world/target-kinds.js";
import type { LandUnit } from "../../core/world/world-target.js";

/** World units a tick: 15 mph. */
export const TANK_SPEED = 0.375;

export function speedOf({ vehicle }: LandUnit): number {
  return vehicle ? VEHICLE_KINDS[vehicle].speed : TANK_SPEED;
}
