/** What the whole game reads of the theatre that is being played. */

import type { Landmass } from "../../landscape/landmass/landmass.js";
import type { ReliefMap } from "../../landscape/relief-map/relief-map.js";
import type { Island } from "./island.js";

export interface Theatre {
  /** The landmass's sectors first, then the sea islands. */
  islands: Island[];
  /** The mainland or the big island; null in an archipelago. */
  landmass: Landmass | null;
  /** The sector that is ours from the start of missions 3 and 4. */
  heldSector: Island | null;
  theaterName: string;
  /** Raised with each theatre: what is drawn once for a theatre goes by it. */
  theatresMade: number;
  /** The picture of the land under every map. */
  reliefCanvas: ReliefMap | null;
  /** The sector picked on the laptop's map. */
  selectedIsland: Island | null;
}
