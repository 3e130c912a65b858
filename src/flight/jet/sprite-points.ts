/** Points of the jet's picture on the map. */

import { UNSQUASH } from "../../core/constants.js";
import { canyon } from "../../core/jet/canyon-state.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import { canyonScale } from "../landform/canyon-flight.js";
import { maneuverLift } from "../maneuvers/maneuver.js";

/** The map x at which a pixel column of the jet's frame is drawn, the frame's corner being at `left`. */
export function jetSpriteX(left: number, column: number): number {
  const middle = player.width / 2;
  const drawnColumn = middle + (column - middle) * canyonScale(canyon);
  return left + drawnColumn * player.visualScale;
}

/** The map y at which a pixel row of the jet's frame is drawn, the frame's corner being at `top`. */
export function jetSpriteY(top: number, row: number): number {
  const middle = player.height / 2;
  const drawnRow = middle + (row - middle) * canyonScale(canyon) * UNSQUASH;
  return top + drawnRow * player.visualScale - drawnJet.fieldLift - maneuverLift();
}
