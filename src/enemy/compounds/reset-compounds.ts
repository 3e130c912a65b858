/** The flown world is set up anew: compounds are drawn afresh and their old fires are out. */

import { clearCompoundViews } from "./draw-compound.js";
import { clearRuins } from "./part-ruin.js";

export function resetCompoundLayers(): void {
  clearCompoundViews();
  clearRuins();
}
