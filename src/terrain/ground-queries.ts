/** Questions about a finished piece's ground, at points local to the piece. */

import type { Point } from "../core/geometry.js";
import { asShare } from "../core/numbers.js";
import { NO_RIVER, ROAD_RANGE } from "./scales.js";
import type { TerrainData } from "./terrain-data.js";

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
  const u = asShare(gx - i);
  const v = asShare(gy - j);
  const at = j * W + i;
  const north = grid[at] + (grid[at + 1] - grid[at]) * u;
  const south = grid[at + W] + (grid[at + W + 1] - grid[at + W]) * u;
  reading.value = north + (south - north) * v;
}

const sample: Reading = { x: 0.5, y: 0.5, value: 0.5 };

export function sampleGrid(grid: Float32Array, data: TerrainData, x: number, y: number): number {
  sample.x = x;
  sample.y = y;
  readGrid(grid, data, sample);
  return sample.value;
}

export function terrainHeight(data: TerrainData, x: number, y: number): number {
  return sampleGrid(data.heights, data, x, y);
}

/** The texel that holds a point; −1 outside the grid. */
function texelAt(data: TerrainData, { x, y }: Readonly<Point>): number {
  const i = Math.floor((x - data.ox) / data.texel);
  const j = Math.floor((y - data.oy) / data.texel);
  return i < 0 || j < 0 || i >= data.W || j >= data.H ? -1 : j * data.W + i;
}

/** Reads the distance to the nearest river bank, negative in the water. */
export function readRiverBank(data: TerrainData, reading: Reading): void {
  if (data.riverD) readGrid(data.riverD, data, reading);
  else reading.value = NO_RIVER;
}

/** Reads how dense the forest swath is, 0 to 1. */
export function readWoods(data: TerrainData, reading: Reading): void {
  const texel = data.biomeTex ? texelAt(data, reading) : -1;
  reading.value = texel < 0 ? 0 : 1 - data.biomeTex![texel * 4 + 3] / 255;
}

/** Share of farming, in 255ths, from which land is full of fields. */
const TILLED = 70;

/** True among a settlement's fields. */
export function isFarmland(data: TerrainData, at: Readonly<Point>): boolean {
  const texel = data.biomeTex ? texelAt(data, at) : -1;
  return texel >= 0 && data.biomeTex![texel * 4 + 2] > TILLED;
}

/** Reads the signed distance to the edge of paved ground, positive on it; −1 without paving data. */
export function readPaving(data: TerrainData, reading: Reading): void {
  if (data.urban) readGrid(data.urban, data, reading);
  else reading.value = -1;
}

/** Turns a road's distance back into a number. */
const edgeBits = new Uint32Array(1);
const edgeNumber = new Float32Array(edgeBits.buffer);

/** Reads the distance to the nearest road's edge, negative on a road, `ROAD_RANGE` at most. */
export function readRoadEdge({ road }: TerrainData, reading: Reading): void {
  reading.value = ROAD_RANGE;
  if (!road?.edge) return;
  const column = Math.floor((reading.x - road.ox) / road.texel);
  const row = Math.floor((reading.y - road.oy) / road.texel);
  if (column < 0 || row < 0 || column >= road.W || row >= road.H) return;
  edgeBits[0] = road.edge.at(column, row);
  reading.value = edgeNumber[0];
}
