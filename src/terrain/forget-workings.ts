/** Lets go of a piece's grids: half of them once its houses and trees stand, the others when it is unloaded. */

import { takeBack } from "./grids.js";
import type { TerrainData } from "./terrain-data.js";

const NOTHING = new Float32Array(0);

/** What only the building of a piece's houses and trees reads. */
export function forgetWorkings(data: TerrainData): void {
  takeBack(data.sd, data.urban, data.riverD);
  data.sd = NOTHING;
  data.urban = null;
  data.riverD = null;
  data.road?.edge?.close();
  if (data.road) data.road.edge = null;
}

/** Everything: the piece will be built anew. */
export function forgetTerrain(data: TerrainData): void {
  forgetWorkings(data);
  takeBack(data.heights, data.packed?.pixels, data.riverTex, data.biomeTex);
  data.heights = NOTHING;
  data.packed = null;
  data.riverTex = null;
  data.biomeTex = null;
  data.road?.texels.close();
  data.road = null;
}
