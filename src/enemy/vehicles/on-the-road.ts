/** How fast a land unit drives on a street, and where on it. */

import { VEHICLE_KINDS } from "../../core/world/target-kinds.js";
import type { LandUnit } from "../../core/world/world-target.js";

/** World units a tick: 15 mph. */
export const TANK = { speed: 0.375 } as const;
/**
 * Everybody keeps so far to the right of the road's middle where its pace is 1, world units, and farther on faster roads:
 * they are wider.
 */
export const KEEP_RIGHT = 5;

export function speedOf({ vehicle }: LandUnit): number {
  return (vehicle ? VEHICLE_KINDS[vehicle] : TANK).speed;
}
