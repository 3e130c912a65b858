/** The jet over the ground: the canyon and the wall are met where its shadow is, not where it is drawn. */

import { SHADOW_OFFSET } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { player, playerCentreX, playerCentreY } from "../../core/jet/player.js";

const ground: Point = { x: 0, y: 0 };

/** The point under the flying jet. The record is used again by the next call. */
export function jetGround(): Readonly<Point> {
  ground.x = playerCentreX() + SHADOW_OFFSET.x;
  ground.y = playerCentreY() + SHADOW_OFFSET.y;
  return ground;
}

/** In free flight: what takes off, lands, climbs out or falls passes over every rule of the land. */
export function isJetFlying(): boolean {
  return (
    !player.isTakingOff &&
    !player.isLanding &&
    !player.isClimbing &&
    !player.isCrashing &&
    !player.ejected &&
    player.alpha > 0
  );
}
