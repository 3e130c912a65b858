/** TSD1: the theatre map with everybody where he is now. */

import { theaterManager } from "../../../theatre/index.js";
import type { Glass } from "../glass.js";
import type { CockpitPage } from "../page.js";

export const TSD1: CockpitPage = {
  id: "ckTsd1",
  header: ["TSD1", "THTR", "NAV", "CNTL>"],
  footer: ["MAP", "DCLT>"],
  paint: drawTsd1,
};

/** The laptop's map as a display in a dim cockpit shows it. */
const DIMMED = "#92a89b";

function drawTsd1({ context, w, h, type }: Glass): void {
  if (theaterManager.islands.length === 0) return;
  theaterManager.drawMap(context, w, h, { live: true, hints: true, lineK: type });
  context.globalCompositeOperation = "multiply";
  context.fillStyle = DIMMED;
  context.fillRect(0, 0, w, h);
}
