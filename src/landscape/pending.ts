/** What other subsystems already call of the landscape and what isn't planned yet. */

import type { Island } from "../core/island.js";
import type { Highway } from "./highways/highway.js";
import type { Landmass } from "./landmass/landmass.js";
import type { ReliefMap } from "./relief-map.js";

/** One network for the whole landmass, once its sectors are populated. */
export function planHighways(_landmass: Landmass): Highway[] {
  return [];
}

/** Paints the theatre's relief; null where there is no page to paint on. */
export function buildReliefMap(_islands: readonly Island[], _landmass: Landmass | null): ReliefMap | null {
  return null;
}
