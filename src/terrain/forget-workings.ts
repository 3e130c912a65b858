/** Lets go of what only the building of a piece's houses and trees reads: half of its grids. */

import type { TerrainData } from "./terrain-data.js";

const NOTHING = new Float32Array(0);

export function forgetWorkings(data: TerrainData): void {
  data.sd = NOTHING;
  data.urban = null;
  data.riverD = null;
  if (data.road) data.road.edge = null;
}
