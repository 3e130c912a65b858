/** Where the jet's shots leave it. */

import { SHADOW_OFFSET } from "../../core/constants.js";
import type { Pose } from "../../core/geometry.js";
import { player, playerCentreX, playerCentreY } from "../../core/jet/player.js";

/** Where a shot leaves: in the air, and on the ground below for a bomb. */
export interface LaunchPoint extends Pose {
  gx: number;
  gy: number;
}

const launch: LaunchPoint = { x: 0, y: 0, gx: 0, gy: 0, heading: 0 };

/** Every call fills the same record. */
export function jetLaunchPoint(): Readonly<LaunchPoint> {
  const height = player.shadowOffsetMultiplier;
  launch.x = playerCentreX();
  launch.y = playerCentreY();
  launch.gx = launch.x + SHADOW_OFFSET.x * height;
  launch.gy = launch.y + SHADOW_OFFSET.y * height;
  launch.heading = player.heading;
  return launch;
}
