/**
 * The ground past a piece's border. Its neighbours show it, but its mountains throw their shadows back, and a canyon opens
 * the sky: for those the landmass's coarse grid will do.
 */

import { clamp } from "../../core/numbers.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import { landmassHeights } from "../../landscape/index.js";
import type { Landmass } from "../../landscape/landmass/landmass.js";
import type { TerrainData } from "../terrain-data.js";
import type { CellDistance } from "./cell-distance.js";

/** No light on a piece depends on ground farther from it, world units. */
const FARTHEST = 4000;
/** Rows worked on between two looks at the clock. */
const ROWS_PER_UNIT = 8;

/** Fills in the heights farther than `shaped` world units past the cell. */
export function* layFarGround(
  { heights, cellD, W, H, texel, ox, oy, wx, wy }: TerrainData,
  landmass: Landmass,
  cell: CellDistance,
  shaped: number,
): Work {
  const { G, cs, x0, y0 } = landmass.grid;
  const coarse = landmassHeights(landmass);
  for (let row = 0; row < H; row++) {
    if (row % ROWS_PER_UNIT === 0) yield "go on";
    const y = oy + (row + 0.5) * texel;
    const { west, east } = cell.span(y, FARTHEST);
    const v = clamp((y + wy - y0) / cs - 0.5, 0, G - 2);
    const j = Math.floor(v);
    const end = Math.min(W, Math.ceil((east - ox) / texel));
    for (let column = Math.max(0, Math.floor((west - ox) / texel)); column < end; column++) {
      if (cellD![row * W + column] >= -shaped) continue;
      const u = clamp((ox + (column + 0.5) * texel + wx - x0) / cs - 0.5, 0, G - 2);
      const at = j * G + Math.floor(u);
      const north = coarse[at] + (coarse[at + 1] - coarse[at]) * (u % 1);
      const south = coarse[at + G] + (coarse[at + G + 1] - coarse[at + G]) * (u % 1);
      heights[row * W + column] = north + (south - north) * (v - j);
    }
  }
}
