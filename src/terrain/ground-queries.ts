/** Questions about a finished piece's ground, at points local to the piece. */

import type { Point } from "../core/geometry.js";
import { unit } from "../core/numbers.js";
import { fbm, smooth } from "../landscape/index.js";
import { ROAD_RANGE } from "./scales.js";
import type { TerrainData } from "./terrain-data.js";

/** Reported where a piece knows of no river. */
const NO_RIVER = 10_000;

/** A point with a grid's value there: a fraction that is handed on in a record leaves no garbage. */
export interface Reading extends Point {
  value: number;
}

/** Reads a grid at a point, interpolated between texel centres; outside, the edge's value. */
export function readGrid(grid: Float32Array, data: TerrainData, reading: Reading): void {
  const { W, H, texel } = data;
  const gx = (reading.x - data.ox) / texel - 0.5;
  const gy = (reading.y - data.oy) / texel - 0.5;
  const i = Math.max(0, Math.min(W - 2, Math.floor(gx)));
  const j = Math.max(0, Math.min(H - 2, Math.floor(gy)));
  const u = unit(gx - i);
  const v = unit(gy - j);
  const at = j * W + i;
  const north = grid[at] + (grid[at + 1] - grid[at]) * u;
  const south = grid[at + W] + (grid[at + W + 1] - grid[at + W]) * u;
  reading.value = north + (south - north) * v;
}

const sample: Reading = { x: 0, y: 0, value: 0 };

export function sampleGrid(grid: Float32Array, data: TerrainData, x: number, y: number): number {
  sample.x = x;
  sample.y = y;
  readGrid(grid, data, sample);
  return sample.value;
}

export function terrainHeight(data: TerrainData, x: number, y: number): number {
  return sampleGrid(data.heights, data, x, y);
}

/** Rise over run. */
function terrainSlope(data: TerrainData, { x, y }: Readonly<Point>): number {
  const { heights, texel } = data;
  sample.x = x + texel;
  sample.y = y;
  readGrid(heights, data, sample);
  let dx = sample.value;
  sample.x = x - texel;
  readGrid(heights, data, sample);
  dx -= sample.value;
  sample.x = x;
  sample.y = y + texel;
  readGrid(heights, data, sample);
  let dy = sample.value;
  sample.y = y - texel;
  readGrid(heights, data, sample);
  dy -= sample.value;
  return Math.sqrt(dx * dx + dy * dy) / (2 * texel);
}

/** The texel that holds a point; −1 outside the grid. */
function texelAt(data: TerrainData, x: number, y: number): number {
  const i = Math.floor((x - data.ox) / data.texel);
  const j = Math.floor((y - data.oy) / data.texel);
  return i < 0 || j < 0 || i >= data.W || j >= data.H ? -1 : j * data.W + i;
}

/** Distance to the nearest river bank, negative in the water. */
export function riverBankDistance(data: TerrainData, { x, y }: Readonly<Point>): number {
  return data.riverD ? sampleGrid(data.riverD, data, x, y) : NO_RIVER;
}

/** How dense the forest swath is, 0 to 1. */
export function woodsAt(data: TerrainData, x: number, y: number): number {
  const texel = data.biomeTex ? texelAt(data, x, y) : -1;
  return texel < 0 ? 0 : 1 - data.biomeTex![texel * 4 + 3] / 255;
}

/** Share of farming, in 255ths, from which land is full of fields. */
const TILLED = 50;

/** True among a settlement's fields. */
export function isFarmland(data: TerrainData, x: number, y: number): boolean {
  const texel = data.biomeTex ? texelAt(data, x, y) : -1;
  return texel >= 0 && data.biomeTex![texel * 4 + 2] > TILLED;
}

/** Signed distance to the edge of paved ground, positive on it; −1 without paving data. */
export function pavedAt(data: TerrainData, x: number, y: number): number {
  return data.urban ? sampleGrid(data.urban, data, x, y) : -1;
}

/** Turns a road's distance back into a number. */
const edgeBits = new Uint32Array(1);
const edgeNumber = new Float32Array(edgeBits.buffer);

/** Distance to the nearest road's edge, negative on a road, `ROAD_RANGE` at most. */
export function roadEdgeDistance({ road }: TerrainData, { x, y }: Readonly<Point>): number {
  if (!road?.edge) return ROAD_RANGE;
  const column = Math.floor((x - road.ox) / road.texel);
  const row = Math.floor((y - road.oy) / road.texel);
  if (column < 0 || row < 0 || column >= road.W || row >= road.H) return ROAD_RANGE;
  edgeBits[0] = road.edge.at(column, row);
  return edgeNumber[0];
}

/** How well trees grow at a point of a given height, 0 to 1: not on beaches, high rock and steep slopes. */
export function treeSuitability(data: TerrainData, at: Readonly<Reading>): number {
  const { maxH, treeTop } = data;
  const height = at.value;
  if (treeTop > 0 && height > 0.42 * maxH) {
    // Up the snowy flanks to just under the tree line.
    const level = 1 - smooth(treeTop - 70, treeTop - 10, height);
    return (
      level && level * (1 - smooth(0.45, 0.75, terrainSlope(data, at))) * (0.5 + 0.5 * woodland(data, at))
    );
  }
  // Below the sea's level lie only the canyon's slopes and floor.
  const share = height < 0 ? 0.12 : height / maxH;
  const level = smooth(0.035, 0.06, share) * (1 - smooth(0.42, 0.55, share));
  return level && level * (1 - smooth(0.3, 0.5, terrainSlope(data, at))) * (0.55 + 0.45 * woodland(data, at));
}

/** Where trees like to stand together, about −1 to 1. */
function woodland({ nox, noy, seed }: TerrainData, { x, y }: Readonly<Point>): number {
  return fbm((x + nox) / 1800, (y + noy) / 1800, 2, seed + 9);
}
