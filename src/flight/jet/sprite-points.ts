/** Points of the jet's picture on the map. */

import { UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { canyon } from "../../core/jet/canyon-state.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import type { FramePoint } from "../../core/pictures/sprite-registry.js";
import { canyonScale } from "../landform/canyon-flight.js";
import { maneuverLift } from "../maneuvers/maneuver.js";

const drawn: Point = { x: 0, y: 0 };

/**
 * The map point at which a pixel of the jet's frame is drawn, `corner` being the frame's corner. Every call fills the
 * same record.
 */
export function jetSpritePoint(
  pixel: Readonly<FramePoint>,
  corner: Readonly<Point> = player,
): Readonly<Point> {
  const middleX = player.width / 2;
  const middleY = player.height / 2;
  const scale = canyonScale(canyon);
  const column = middleX + (pixel.x - middleX) * scale;
  const row = middleY + (pixel.y - middleY) * scale * UNSQUASH;
  drawn.x = corner.x + column * player.visualScale;
  drawn.y = corner.y + row * player.visualScale - drawnJet.fieldLift - maneuverLift();
  return drawn;
}
