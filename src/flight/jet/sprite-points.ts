/** Points of the jet's picture on the map. */

import { UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { canyon } from "../../core/jet/canyon-state.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import type { FramePoint } from "../../core/pictures/sprite-registry.js";
import { canyonScale } from "../landform/canyon-flight.js";
import { maneuverLift } from "../maneuvers/maneuver.js";

/** The map point at which a pixel of the jet's frame is drawn, `corner` being the frame's corner. */
export function jetSpritePoint(pixel: Readonly<FramePoint>, corner: Readonly<Point> = player): Point {
  const middleX = player.width / 2;
  const middleY = player.height / 2;
  const scale = canyonScale(canyon);
  const column = middleX + (pixel.x - middleX) * scale;
  const row = middleY + (pixel.y - middleY) * scale * UNSQUASH;
  return {
    x: corner.x + column * player.visualScale,
    y: corner.y + row * player.visualScale - drawnJet.fieldLift - maneuverLift(),
  };
}
