/** The jet over the ground: the canyon and the wall are met where its shadow is, not where it is drawn. */

import { SHADOW_OFFSET } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";

/** The point under the flying jet. */
export function jetGround(): Point {
  const { x, y } = playerCentre();
  return { x: x + SHADOW_OFFSET.x, y: y + SHADOW_OFFSET.y };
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
