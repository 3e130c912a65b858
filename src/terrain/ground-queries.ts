/** Questions about a finished piece's ground, at points local to the piece. */

import type { TerrainData } from "./terrain-data.js";

/** Reported where a piece knows of no river. */
const NO_RIVER = 10_000;

/** A grid's value at a point, interpolated between texel centres; outside, the edge's. */
export function sampleGrid(grid: Float32Array, data: TerrainData, x: number, y: number): number {
  const { W, H, texel } = data;
  const gx = (x - data.ox) / texel - 0.5;
  const gy = (y - data.oy) / texel - 0.5;
  const i = Math.max(0, Math.min(W - 2, Math.floor(gx)));
  const j = Math.max(0, Math.min(H - 2, Math.floor(gy)));
  const u = Math.max(0, Math.min(1, gx - i));
  const v = Math.max(0, Math.min(1, gy - j));
  const at = j * W + i;
  const north = grid[at] + (grid[at + 1] - grid[at]) * u;
  const south = grid[at + W] + (grid[at + W + 1] - grid[at + W]) * u;
  return north + (south - north) * v;
}

export function terrainHeight(data: TerrainData, x: number, y: number): number {
  return sampleGrid(data.heights, data, x, y);
}

/** Rise over run. */
export function terrainSlope(data: TerrainData, x: number, y: number): number {
  const e = data.texel;
  const dx = terrainHeight(data, x + e, y) - terrainHeight(data, x - e, y);
  const dy = terrainHeight(data, x, y + e) - terrainHeight(data, x, y - e);
  return Math.hypot(dx, dy) / (2 * e);
}

/** The texel that holds a point; −1 outside the grid. */
function texelAt(data: TerrainData, x: number, y: number): number {
  const i = Math.floor((x - data.ox) / data.texel);
  const j = Math.floor((y - data.oy) / data.texel);
  return i < 0 || j < 0 || i >= data.W || j >= data.H ? -1 : j * data.W + i;
}

/** Distance to the nearest river bank, negative in the water. */
export function riverBankDistance(data: TerrainData, x: number, y: number): number {
  const texel = data.riverD ? texelAt(data, x, y) : -1;
  return texel < 0 ? NO_RIVER : data.riverD![texel];
}

/** How dense the forest swath is, 0 to 1. */
export function woodsAt(data: TerrainData, x: number, y: number): number {
  const texel = data.biomeTex ? texelAt(data, x, y) : -1;
  return texel < 0 ? 0 : 1 - data.biomeTex![texel * 4 + 3] / 255;
}

/** Sets the height range that the terrain texture spans: wider than usual over a canyon or a mountain wall. */
export function heightRange(data: TerrainData): void {
  if (data.hLo !== undefined) return;
  let low = 0;
  let high = data.maxH;
  for (const h of data.heights) {
    if (h < low) low = h;
    if (h > high) high = h;
  }
  data.hLo = low;
  data.hHi = high;
}
