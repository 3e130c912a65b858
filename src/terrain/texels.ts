/** A piece's grids read by texel, as the planning of towns and roads does. Points are local to the piece. */

import { NO_RIVER } from "./scales.js";
import type { TerrainData } from "./terrain-data.js";

/** The texel that holds a point, held inside the grid. */
export function texelOf({ W, H, texel, ox, oy }: TerrainData, x: number, y: number): number {
  const column = Math.max(0, Math.min(W - 1, Math.floor((x - ox) / texel)));
  const row = Math.max(0, Math.min(H - 1, Math.floor((y - oy) / texel)));
  return row * W + column;
}

export function texelX({ W, texel, ox }: TerrainData, at: number): number {
  return ox + ((at % W) + 0.5) * texel;
}

export function texelY({ W, texel, oy }: TerrainData, at: number): number {
  return oy + (Math.floor(at / W) + 0.5) * texel;
}

export function coastAt(data: TerrainData, x: number, y: number): number {
  return data.sd[texelOf(data, x, y)];
}

export function bankAt(data: TerrainData, x: number, y: number): number {
  return data.riverD ? data.riverD[texelOf(data, x, y)] : NO_RIVER;
}

/** Rise over run between the texels either side of a texel. */
export function texelSlope({ W, H, texel, heights }: TerrainData, at: number): number {
  const column = at % W;
  const row = (at - column) / W;
  const dx = heights[column + 1 < W ? at + 1 : at] - heights[column > 0 ? at - 1 : at];
  const dy = heights[row + 1 < H ? at + W : at] - heights[row > 0 ? at - W : at];
  return Math.sqrt(dx * dx + dy * dy) / (2 * texel);
}

export function slopeAt(data: TerrainData, x: number, y: number): number {
  return texelSlope(data, texelOf(data, x, y));
}

/** The place in the piece's list of the first settlement whose disc holds a point; −1 outside them all. */
export function settlementAt({ sites }: TerrainData, x: number, y: number): number {
  for (let place = 0; place < sites.length; place++) {
    const { x: sx, y: sy, r } = sites[place];
    if ((x - sx) ** 2 + (y - sy) ** 2 < r * r) return place;
  }
  return -1;
}
