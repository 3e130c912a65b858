/** The jet's way over the map in one tick. */

import { player } from "../../core/jet/player.js";
import { maneuverAlong } from "../maneuvers/maneuver.js";

/** How far the jet flew in this tick, world units. */
export const jetStep = { dx: 0, dy: 0 };

export function updatePlayerPosition(): void {
  const speed = player.currentSpeed * maneuverAlong();
  const heading = (player.heading * Math.PI) / 180;
  jetStep.dx = speed * Math.sin(heading);
  jetStep.dy = -speed * Math.cos(heading);
  player.x += jetStep.dx;
  player.y += jetStep.dy;
}
