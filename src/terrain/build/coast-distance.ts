/** The signed distance of every texel to the coast, exact, a few lines at a time. */

import type { Work, WorkUnit } from "../../core/time/time-sliced-job.js";
import { edgeDistances, rasterize } from "../../landscape/index.js";
import { LANDMASS_D0 } from "../../landscape/landmass/landmass.js";
import { filledGrid, lendGrid, takeBack } from "../grids.js";
import type { TerrainData } from "../terrain-data.js";
import type { PieceGrid } from "./piece-grid.js";

/** Texels looked at between two looks at the clock. */
const TEXELS_PER_UNIT = 1 << 15;

/** Fills `data.sd` and `data.maxDepth`. */
export function* measureCoast(data: TerrainData, grid: PieceGrid): Work {
  const { W, H, texel, sd } = data;
  const land = yield* filledGrid(Uint8Array, W * H);
  const away = lendGrid(Uint16Array, W * H);
  rasterize(grid.outline, W, H, texel, data.wx + data.ox, data.wy + data.oy, land);
  yield "go on";
  yield* edgeDistances(land, W, H, texel, sd, away);
  takeBack(land, away);
  data.maxDepth = data.owned ? LANDMASS_D0 : yield* deepest(sd);
}

function* deepest(sd: Float32Array): Generator<WorkUnit, number, void> {
  let most = 1;
  for (let at = 0; at < sd.length; at++) {
    if (sd[at] > most) most = sd[at];
    if (at % TEXELS_PER_UNIT === 0) yield "go on";
  }
  return most;
}
