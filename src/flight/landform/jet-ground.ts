/** Aircraft over the ground: the canyon and the wall are met where their shadow is, not where they are drawn. */

import { SHADOW_OFFSET } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";

/** The point under an aircraft that flies at full height, drawn at a point. */
export const groundUnder = ({ x, y }: Readonly<Point>): Point => ({
  x: x + SHADOW_OFFSET.x,
  y: y + SHADOW_OFFSET.y,
});

/** And back: where one is drawn that flies over a point. */
export const drawnOver = ({ x, y }: Readonly<Point>): Point => ({
  x: x - SHADOW_OFFSET.x,
  y: y - SHADOW_OFFSET.y,
});

/** The point under the flying jet. */
export const jetGround = (): Point => groundUnder(playerCentre());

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
