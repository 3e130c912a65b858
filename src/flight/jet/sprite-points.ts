/** Points of the jet's picture on the map. */

import { UNSQUASH } from "../../core/constants.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import { maneuverLift } from "../maneuvers/maneuver.js";

/** The map y at which a pixel row of the jet's frame is drawn, the frame's corner being at `top`. */
export function jetSpriteY(top: number, row: number): number {
  const middle = player.height / 2;
  const drawnRow = middle + (row - middle) * UNSQUASH;
  return top + drawnRow * player.visualScale - drawnJet.fieldLift - maneuverLift();
}
