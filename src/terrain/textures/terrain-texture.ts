/** The terrain texture: height in two bytes, then the distances to the coast and to the edge of paved ground. */

import { heightRange } from "../ground-queries.js";
import type { PackedTerrain, TerrainData } from "../terrain-data.js";

/** Alpha of a texel that another piece draws, and of one where only full land is drawn. */
const FOREIGN = 0;
const LAND_ONLY = 2;
/** The least alpha of an own texel, clear of both marks. */
const LEAST_OWN = 4;
/** A piece draws its land this many texels past its cell, so that no gap opens at the border. */
const OVERLAP = 2.5;
/** Steps of the coast distance to the shallows' width. */
const COAST_STEPS = 120;

function byte(value: number): number {
  return value <= 0 ? 0 : value >= 255 ? 255 : Math.round(value);
}

export function newPackedTerrain({ W, H, fringe }: TerrainData): PackedTerrain {
  return { pixels: new Uint8Array(W * H * 4), sdScale: fringe / COAST_STEPS };
}

/** Writes rows `y0` up to `y1` of the texture. */
export function packRows(
  data: TerrainData,
  { pixels, sdScale }: PackedTerrain,
  y0: number,
  y1: number,
): void {
  heightRange(data);
  const { W, texel, heights, sd, cellD, urban, urbanScale } = data;
  const low = data.hLo!;
  const steps = 65_535 / (data.hHi! - low);
  for (let at = y0 * W; at < y1 * W; at++) {
    const o = 4 * at;
    const height = Math.max(0, Math.min(65_535, Math.round((heights[at] - low) * steps)));
    pixels[o] = height >> 8;
    pixels[o + 1] = height & 255;
    pixels[o + 2] = byte(128 + sd[at] / sdScale);
    const paved = urban ? byte(128 + urban[at] / urbanScale) : 1;
    if (!cellD) pixels[o + 3] = paved;
    else if (cellD[at] > 0) pixels[o + 3] = Math.max(LEAST_OWN, paved);
    else pixels[o + 3] = cellD[at] > -OVERLAP * texel ? LAND_ONLY : FOREIGN;
  }
}

/** The texture that the build packed, else packed in one go. */
export function packTerrain(data: TerrainData): PackedTerrain {
  if (data.packed) return data.packed;
  const packed = newPackedTerrain(data);
  packRows(data, packed, 0, data.H);
  return packed;
}
