/** The rules of the theatre's one big landform, applied to the jet once a tick. */

import { canyon } from "../../core/jet/canyon-state.js";
import { landform } from "../../world/index.js";
import { updateCanyonFlight } from "./canyon-flight.js";
import { releaseControls, updateWallFlight } from "./wall-flight.js";

export function updateLandform(): void {
  if (landform?.kind === "wall") updateWallFlight(landform);
  else releaseControls();
  if (landform?.kind === "canyon") {
    updateCanyonFlight();
    return;
  }
  canyon.k = 0;
  canyon.pitch = 0;
}
