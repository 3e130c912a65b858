/** Where the jet's shots leave it. */

import { SHADOW_OFFSET } from "../../core/constants.js";
import type { Pose } from "../../core/geometry.js";
import { player, playerCentreX, playerCentreY } from "../../core/jet/player.js";

/** Where a shot leaves: in the air, and on the ground below for a bomb. */
export interface LaunchPoint extends Pose {
  gx: number;
  gy: number;
}

export function jetLaunchPoint(): LaunchPoint {
  const { heading, shadowOffsetMultiplier: height } = player;
  const x = playerCentreX();
  const y = playerCentreY();
  return { x, y, gx: x + SHADOW_OFFSET.x * height, gy: y + SHADOW_OFFSET.y * height, heading };
}
