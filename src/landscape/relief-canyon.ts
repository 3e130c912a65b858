/**
 * Draws the canyon into the relief picture, pixel by pixel: its walls are far finer than the planning grid, on which
 * its rims would look like stairs. The land is painted first as if there were no canyon.
 */

import { type Climate, climateAt } from "./ground/climate.js";
import { heightFns, reshaped } from "./ground/height-model.js";
import { terrainParams } from "./ground/terrain-params.js";
import type { Canyon } from "./landform/landform.js";
import type { Landmass } from "./landmass/landmass.js";
import { type ReliefPainter, type ReliefPicture, slopeShade } from "./relief-picture.js";
import { landmassHeights } from "./rivers/height-grid.js";

/** A cell is looked into when its middle lies this near to the canyon: more than its half diagonal. */
const CELL_REACH = 1500;

export interface CanyonGround {
  /** The planning grid's heights as if there were no canyon. */
  h: Float32Array;
  /** 1 for every cell that the canyon touches. */
  near: Uint8Array;
}

export function groundWithoutCanyon(landmass: Landmass, canyon: Canyon): CanyonGround {
  const { G, cs, x0, y0, dist } = landmass.grid;
  const owner = { landmass, x: 0, y: 0, size: 0, seed: landmass.seed };
  const { heightAt } = heightFns({ ...terrainParams(owner), landform: null }, () => 1);
  const h = landmassHeights(landmass).slice();
  const near = new Uint8Array(G * G);
  for (let cell = 0; cell < h.length; cell++) {
    const x = x0 + ((cell % G) + 0.5) * cs;
    const y = y0 + (Math.floor(cell / G) + 0.5) * cs;
    if (!canyon.near(x, y, CELL_REACH)) continue;
    near[cell] = 1;
    h[cell] = heightAt(x, y, dist[cell]);
  }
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
  const climate: Climate = { arid: 0, cold: 0 };
  /** The heights of the row above. */
  const above = new Float32Array(size);
  for (let y = 0; y < size; y++) {
    const wy = corner + (y + 0.5) * px;
    const j = Math.max(0, Math.min(G - 1, Math.floor((wy - y0) / cs)));
    let west = 0;
    for (let x = 0; x < size; x++) {
      const wx = corner + (x + 0.5) * px;
      const cell = j * G + Math.max(0, Math.min(G - 1, Math.floor((wx - x0) / cs)));
      if (!near[cell]) {
        above[x] = west = h[cell];
        continue;
      }
      const change = canyon.extra(wx, wy);
      const height = reshaped(h[cell], change);
      if (change < 0) {
        climateAt(wx, wy, climate);
        const shade = slopeShade((height - west) / px, (height - above[x]) / px);
        painter.paint(y * size + x, 1, height, shade, climate.arid, climate.cold);
      }
      above[x] = west = height;
    }
  }
}
