/**
 * Draws the canyon into the relief picture, pixel by pixel: its walls are far finer than the planning grid, on which
 * its rims would look like stairs. The land is painted first as if there were no canyon.
 */

import { type Climate, climateAt } from "./ground/climate.js";
import { heightFns, reshaped } from "./ground/height-model.js";
import { smooth } from "./ground/smooth.js";
import { terrainParams } from "./ground/terrain-params.js";
import type { Canyon } from "./landform/landform.js";
import type { Landmass } from "./landmass/landmass.js";
import { type ReliefPainter, type ReliefPicture, slopeShade } from "./relief-picture.js";
import { landmassHeights } from "./rivers/height-grid.js";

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
  const { heightAt } = heightFns({ ...terrainParams(owner), landform: null }, () => 1);
  const h = landmassHeights(landmass).slice();
  const near = new Uint8Array(G * G);
  const clearRow = (y: number, row: number, first: number, last: number): void => {
    for (let i = first; i <= last; i++) {
      const x = x0 + (i + 0.5) * cs;
      const inside = canyon.inside(x, y);
      if (inside > -CELL_REACH) near[row + i] = 1;
      if (inside > 0) h[row + i] = heightAt(x, y, dist[row + i]);
    }
  };
  const first = (start: number): number => Math.max(0, Math.floor((corner - start) / cs) - 1);
  const last = (start: number): number => Math.min(G - 1, Math.ceil((corner + size * px - start) / cs));
  for (let j = first(y0); j <= last(y0); j++) clearRow(y0 + (j + 0.5) * cs, j * G, first(x0), last(x0));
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
  /** The heights of the row above. */
  const above = new Float32Array(size);
  const paintRow = (y: number): void => {
    const wy = corner + (y + 0.5) * px;
    const row = cellOf(y, y0) * G;
    let west = 0;
    for (let x = 0; x < size; x++) {
      const cell = row + column_x[x];
      let height = h[cell];
      if (near[cell]) {
        const wx = corner + (x + 0.5) * px;
        const inside = canyon.inside(wx, wy);
        if (inside > 0) {
          height = reshaped(height, -DEPTH * smooth(0, SIDES, inside));
          climateAt(wx, wy, climate);
          const shade = slopeShade((SOFTER * (height - west)) / px, (SOFTER * (height - above[x])) / px);
          painter.paint(y * size + x, 1, height, shade, climate.arid, climate.cold);
        }
      }
      above[x] = west = height;
    }
  };
  for (let y = 0; y < size; y++) paintRow(y);
}
