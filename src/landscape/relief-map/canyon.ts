/**
 * Draws the canyon into the relief picture, pixel by pixel: its walls are far finer than the planning grid, on which
 * its rims would look like stairs. The land is painted first as if there were no canyon.
 */

import { type Climate, climateAt } from "../ground/climate.js";
import { ROW_POINTS } from "../ground/ground-row.js";
import { heightFns, reshaped } from "../ground/height-model.js";
import { smooth } from "../ground/smooth.js";
import { terrainParams } from "../ground/terrain-params.js";
import type { Canyon } from "../landform/landform.js";
import type { Landmass } from "../landmass/landmass.js";
import { landmassHeights, raiseLand } from "../rivers/height-grid.js";
import { type ReliefPainter, type ReliefPicture, slopeShade } from "./land.js";

/** A cell is looked into when its middle lies this near to the canyon: more than its half diagonal. */
const CELL_REACH = 1500;
/**
 * On the map the canyon is as deep everywhere, and its sides come down over this way from the rim: in truth most are
 * sheer, and would be a line of light or shadow no wider than a pixel. World units.
 */
const DEPTH = 700;
const SIDES = 2800;
/** They are shaded by this share of their slope: so high, they'd all be as dark or as bright as can be. */
const SOFTER = 0.12;

export interface CanyonGround {
  /** The planning grid's heights as if there were no canyon, as far as the picture reaches. */
  h: Float32Array;
  /** 1 for every cell that the canyon touches. */
  near: Uint8Array;
}

export function groundWithoutCanyon(
  { size, corner, px }: ReliefPicture,
  landmass: Landmass,
  canyon: Canyon,
): CanyonGround {
  const { G, cs, x0, y0, dist } = landmass.grid;
  const owner = { landmass, x: 0, y: 0, size: 0, seed: landmass.seed };
  const model = heightFns({ ...terrainParams(owner), landform: null }, () => 1);
  const h = landmassHeights(landmass).slice();
  const near = new Uint8Array(G * G);
  const within = new Uint8Array(G * G);
  const x_i = new Float64Array(ROW_POINTS);
  const inside_i = new Float64Array(ROW_POINTS);
  const markCells = (cell: number, count: number): void => {
    for (let i = 0; i < count; i++) x_i[i] = x0 + (((cell + i) % G) + 0.5) * cs;
    canyon.insideAlong(x_i, y0 + (Math.floor(cell / G) + 0.5) * cs, count, inside_i);
    for (let i = 0; i < count; i++) {
      if (inside_i[i] > -CELL_REACH) near[cell + i] = 1;
      if (inside_i[i] > 0) within[cell + i] = 1;
    }
  };
  const first = (start: number): number => Math.max(0, Math.floor((corner - start) / cs) - 1);
  const end = (start: number): number => Math.min(G, Math.ceil((corner + size * px - start) / cs) + 1);
  for (let j = first(y0); j < end(y0); j++)
    for (let i = first(x0); i < end(x0); i += ROW_POINTS)
      markCells(j * G + i, Math.min(ROW_POINTS, end(x0) - i));
  raiseLand({ x0, y0, cs, W: G, H: G, land: within, h }, dist, model, 0, 0);
  return { h, near };
}

export function paintCanyon(
  { size, corner, px }: ReliefPicture,
  { grid }: Landmass,
  canyon: Canyon,
  { h, near }: CanyonGround,
  painter: ReliefPainter,
): void {
  const { G, cs, x0, y0 } = grid;
  const cellOf = (p: number, start: number): number =>
    Math.max(0, Math.min(G - 1, Math.floor((corner + (p + 0.5) * px - start) / cs)));
  const column_x = Int32Array.from({ length: size }, (_, x) => cellOf(x, x0));
  const climate: Climate = { arid: 0, cold: 0 };
  /** The heights of the row above, and of the pixel to the west. */
  let west = 0;
  const above = new Float32Array(size);
  const x_i = new Float64Array(ROW_POINTS);
  const inside_i = new Float64Array(ROW_POINTS);
  const paintPixels = (y: number, from: number): void => {
    const wy = corner + (y + 0.5) * px;
    const row = cellOf(y, y0) * G;
    const end = Math.min(size, from + ROW_POINTS);
    let count = 0;
    for (let x = from; x < end; x++) if (near[row + column_x[x]]) x_i[count++] = corner + (x + 0.5) * px;
    canyon.insideAlong(x_i, wy, count, inside_i);
    let i = 0;
    for (let x = from; x < end; x++) {
      const cell = row + column_x[x];
      let height = h[cell];
      const inside = near[cell] ? inside_i[i++] : 0;
      if (inside > 0) {
        height = reshaped(height, -DEPTH * smooth(0, SIDES, inside));
        climateAt(x_i[i - 1], wy, climate);
        const shade = slopeShade((SOFTER * (height - west)) / px, (SOFTER * (height - above[x])) / px);
        painter.paint(y * size + x, 1, height, shade, climate.arid, climate.cold);
      }
      above[x] = west = height;
    }
  };
  for (let y = 0; y < size; y++) {
    west = 0;
    for (let x = 0; x < size; x += ROW_POINTS) paintPixels(y, x);
  }
}
