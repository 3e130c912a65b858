/** The signed distance of every texel to the coast, exact, a few lines at a time. */

import type { Work } from "../../core/time/time-sliced-job.js";
import { edgeDistances, rasterize } from "../../landscape/index.js";
import { LANDMASS_D0 } from "../../landscape/landmass/landmass.js";
import { filledGrid, lendGrid, takeBack } from "../grids.js";
import type { TerrainData } from "../terrain-data.js";
import type { PieceGrid } from "./piece-grid.js";

/** Fills `data.sd` and `data.maxDepth`. */
export function* measureCoast(data: TerrainData, grid: PieceGrid): Work {
  const { W, H, texel, sd } = data;
  const land = yield* filledGrid(Uint8Array, W * H);
  const away = lendGrid(Uint16Array, W * H);
  rasterize(grid.outline, W, H, texel, data.wx + data.ox, data.wy + data.oy, land);
  yield "go on";
  yield* edgeDistances(land, W, H, texel, sd, away);
  takeBack(land, away);
  data.maxDepth = data.owned ? LANDMASS_D0 : deepest(sd);
  yield "go on";
}

function deepest(sd: Float32Array): number {
  let most = 1;
  for (let at = 0; at < sd.length; at++) if (sd[at] > most) most = sd[at];
  return most;
}
