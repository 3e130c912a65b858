/** Small things that fly low: attack drones and the missiles of the coastal batteries. */

import { SHADOW_OFFSET } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import type { LowDrone } from "../../core/world/world-target.js";
import { explode } from "../../effects/index.js";

/** Their height as a share of the jet's. */
export const DRONE_LOW = 0.3;
/** From a drone's map point to the ground below it: it flies in the jets' plane, so that they can aim at it. */
export const DRONE_SHADOW = { x: SHADOW_OFFSET.x * DRONE_LOW, y: SHADOW_OFFSET.y * DRONE_LOW } as const;

/** The ground point under a low drone. */
export function droneGround({ x, y }: Readonly<Point>): Point {
  return { x: x + DRONE_SHADOW.x, y: y + DRONE_SHADOW.y };
}

/** A drone that has dived into its target needs no burst of its own. */
export function droneDestroyed(drone: LowDrone): void {
  if (drone.wreckInitialized) return;
  drone.wreckInitialized = true;
  if (!drone.spent) explode(drone.x, drone.y, "air", { size: 0.4 });
}
