/** Turns the campaign's theatre into the world that is flown, with the lines of it that the jet's displays show. */

import { surveyTheatre } from "../hud/index.js";
import { setupIslands } from "../streaming/index.js";
import { theaterManager } from "../theatre/index.js";

/** Every caller stands behind a notice, a card or the launch's press: no frame waits for this. */
export function layOutTheatre(): void {
  setupIslands(theaterManager);
  surveyTheatre(theaterManager);
}
