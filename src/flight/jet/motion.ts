/** The jet's way over the map in one tick. */

import { fromFrame } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { maneuverAlong } from "../maneuvers/maneuver.js";

/** How far the jet flew in this tick, world units. */
export const jetStep = { dx: 0, dy: 0 };

export function updatePlayerPosition(): void {
  const { x, y } = fromFrame({ ahead: player.currentSpeed * maneuverAlong(), right: 0 }, player.heading);
  jetStep.dx = x;
  jetStep.dy = y;
  player.x += jetStep.dx;
  player.y += jetStep.dy;
}
