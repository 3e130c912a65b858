/** The flown world is set up anew: compounds are drawn afresh and their old fires are out. */

import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import { padPicture } from "../../world/index.js";
import { clearCompoundViews } from "./draw-compound.js";
import { clearRuins } from "./part-ruin.js";

export function resetCompoundLayers(): void {
  clearCompoundViews();
  clearRuins();
  // Winter's grounds are painted now, not when the jet first sees them.
  for (const { tex } of Object.values(compoundSprites.pads)) padPicture(tex);
}
