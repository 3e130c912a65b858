/** The signed distance of every texel to the coast, exact, a few lines at a time. */

import type { Work } from "../../core/time-sliced-job.js";
import { edtColumns, edtInit, edtRows, rasterize } from "../../landscape/index.js";
import { LANDMASS_D0 } from "../../landscape/landmass/landmass.js";
import type { TerrainData } from "../terrain-data.js";
import type { PieceGrid } from "./piece-grid.js";

/** Lines of a distance pass between two looks at the clock: a full pass takes some 15 ms. */
const LINES = 24;
/** Texels put together between two looks at the clock. */
const TEXELS_PER_UNIT = 100_000;

function* distances(grid: Float64Array, W: number, H: number): Work {
  for (let x = 0; x < W; x += LINES) {
    edtColumns(grid, W, H, x, Math.min(W, x + LINES));
    yield "go on";
  }
  for (let y = 0; y < H; y += LINES) {
    edtRows(grid, W, H, y, Math.min(H, y + LINES));
    yield "go on";
  }
}

/** Fills `data.sd` and `data.maxDepth`. */
export function* measureCoast(data: TerrainData, grid: PieceGrid): Work {
  const { W, H, texel, sd } = data;
  const land = rasterize(grid.outline, W, H, texel, data.wx + data.ox, data.wy + data.oy);
  yield "go on";
  const toLand = edtInit(land, W, H);
  yield "go on";
  const toSea = edtInit(land, W, H, 0);
  yield "go on";
  yield* distances(toSea, W, H);
  yield* distances(toLand, W, H);
  let deepest = 1;
  for (let at = 0; at < sd.length; at++) {
    sd[at] = land[at] ? (toSea[at] - 0.5) * texel : -(toLand[at] - 0.5) * texel;
    if (sd[at] > deepest) deepest = sd[at];
    if (at % TEXELS_PER_UNIT === 0) yield "go on";
  }
  data.maxDepth = data.owned ? LANDMASS_D0 : deepest;
  yield "rest";
}
