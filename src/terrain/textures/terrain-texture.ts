/** The terrain texture: height in two bytes, then the distances to the coast and to the edge of paved ground. */

import { clamp } from "../../core/numbers.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import { lendGrid } from "../grids.js";
import type { PackedTerrain, TerrainData } from "../terrain-data.js";

/** Alpha of a texel that another piece draws, and of one where only full land is drawn. */
const FOREIGN = 0;
const LAND_ONLY = 2;
/** The least alpha of an own texel, clear of both marks. */
const LEAST_OWN = 4;
/** Texels this near to a piece's cell are marked: along its own ones it draws a little land past them. */
const BESIDE = 1.5;
/** Steps of the coast distance to the shallows' width. */
const COAST_STEPS = 120;
/** Rows worked on between two looks at the clock. */
const ROWS_PER_UNIT = 4;

function byte(value: number): number {
  return value <= 0 ? 0 : value >= 255 ? 255 : Math.round(value);
}

/** Writes the texture, a few rows at a time. */
export function* packTerrain(data: TerrainData): Work {
  const { W, H, fringe } = data;
  data.hLo = 0;
  data.hHi = data.maxH;
  for (let row = 0; row < H; row += ROWS_PER_UNIT) {
    widenRange(data, row * W, Math.min(H, row + ROWS_PER_UNIT) * W);
    yield "go on";
  }
  const packed = { pixels: lendGrid(Uint8Array, W * H * 4), sdScale: fringe / COAST_STEPS };
  for (let row = 0; row < H; row += ROWS_PER_UNIT) {
    packRows(data, packed, row, Math.min(H, row + ROWS_PER_UNIT));
    yield "go on";
  }
  data.packed = packed;
}

/** Lets the texture span the heights of some texels: more than usual over a canyon or a mountain wall. */
function widenRange(data: TerrainData, from: number, end: number): void {
  const { heights } = data;
  let low = data.hLo!;
  let high = data.hHi!;
  for (let at = from; at < end; at++) {
    const height = heights[at];
    if (height < low) low = height;
    if (height > high) high = height;
  }
  data.hLo = low;
  data.hHi = high;
}

/** Writes rows `y0` up to `y1` of the texture. */
function packRows(data: TerrainData, { pixels, sdScale }: PackedTerrain, y0: number, y1: number): void {
  const { W, texel, heights, sd, cellD, urban, urbanScale } = data;
  const low = data.hLo!;
  const steps = 65_535 / (data.hHi! - low);
  for (let at = y0 * W; at < y1 * W; at++) {
    const o = 4 * at;
    const height = clamp(Math.round((heights[at] - low) * steps), 0, 65_535);
    pixels[o] = height >> 8;
    pixels[o + 1] = height & 255;
    pixels[o + 2] = byte(128 + sd[at] / sdScale);
    const paved = urban ? byte(128 + urban[at] / urbanScale) : 1;
    if (!cellD) pixels[o + 3] = paved;
    else if (cellD[at] > 0) pixels[o + 3] = Math.max(LEAST_OWN, paved);
    else pixels[o + 3] = cellD[at] > -BESIDE * texel ? LAND_ONLY : FOREIGN;
  }
}
