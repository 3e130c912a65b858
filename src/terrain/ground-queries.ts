/** Questions about a finished piece's ground, at points local to the piece. */

import type { Point } from "../core/geometry.js";
import { asShare } from "../core/numbers.js";
import { NO_RIVER, ROAD_RANGE } from "./scales.js";
import type { TerrainData } from "./terrain-data.js";

/** A grid's value at a point, interpolated between texel centres; outside, the edge's value. */
export function readGrid(grid: Float32Array, data: TerrainData, at: Readonly<Point>): number {
  const { W, H, texel } = data;
  const gx = (at.x - data.ox) / texel - 0.5;
  const gy = (at.y - data.oy) / texel - 0.5;
  const i = Math.max(0, Math.min(W - 2, Math.floor(gx)));
  const j = Math.max(0, Math.min(H - 2, Math.floor(gy)));
  const u = asShare(gx - i);
  const v = asShare(gy - j);
  const corner = j * W + i;
  const north = grid[corner] + (grid[corner + 1] - grid[corner]) * u;
  const south = grid[corner + W] + (grid[corner + W + 1] - grid[corner + W]) * u;
  return north + (south - north) * v;
}

export function terrainHeight(data: TerrainData, x: number, y: number): number {
  return readGrid(data.heights, data, { x, y });
}

/** The texel that holds a point; −1 outside the grid. */
function texelAt(data: TerrainData, { x, y }: Readonly<Point>): number {
  const i = Math.floor((x - data.ox) / data.texel);
  const j = Math.floor((y - data.oy) / data.texel);
  return i < 0 || j < 0 || i >= data.W || j >= data.H ? -1 : j * data.W + i;
}

/** The distance to the nearest river bank, negative in the water. */
export function readRiverBank(data: TerrainData, at: Readonly<Point>): number {
  return data.riverD ? readGrid(data.riverD, data, at) : NO_RIVER;
}

/** How dense the forest swath is, 0 to 1. */
export function readWoods(data: TerrainData, at: Readonly<Point>): number {
  const texel = data.biomeTex ? texelAt(data, at) : -1;
  return texel < 0 ? 0 : 1 - data.biomeTex![texel * 4 + 3] / 255;
}

/** Share of farming, in 255ths, from which land is full of fields. */
const TILLED = 70;

/** True among a settlement's fields. */
export function isFarmland(data: TerrainData, at: Readonly<Point>): boolean {
  const texel = data.biomeTex ? texelAt(data, at) : -1;
  return texel >= 0 && data.biomeTex![texel * 4 + 2] > TILLED;
}

/** The signed distance to the edge of paved ground, positive on it; −1 without paving data. */
export function readPaving(data: TerrainData, at: Readonly<Point>): number {
  return data.urban ? readGrid(data.urban, data, at) : -1;
}

/** Turns a road's distance back into a number. */
const edgeBits = new Uint32Array(1);
const edgeNumber = new Float32Array(edgeBits.buffer);

/** The distance to the nearest road's edge, negative on a road, `ROAD_RANGE` at most. */
export function readRoadEdge({ road }: TerrainData, { x, y }: Readonly<Point>): number {
  if (!road?.edge) return ROAD_RANGE;
  const column = Math.floor((x - road.ox) / road.texel);
  const row = Math.floor((y - road.oy) / road.texel);
  if (column < 0 || row < 0 || column >= road.W || row >= road.H) return ROAD_RANGE;
  edgeBits[0] = road.edge.at(column, row);
  return edgeNumber[0];
}
