/** The flown world is set up anew: compounds are drawn afresh, their old fires are out and no fuse burns on. */

import { clearIglooChains } from "./compound-loss.js";
import { clearCompoundViews } from "./draw-compound.js";
import { clearRuins } from "./part-ruin.js";

export function resetCompoundLayers(): void {
  clearIglooChains();
  clearCompoundViews();
  clearRuins();
}
