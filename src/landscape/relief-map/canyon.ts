/**
 * The canyon in the relief picture: on the planning grid's wide cells its rims would run in stairs, so the ground is
 * painted whole and the canyon is cut into it by its own outline.
 */

import { pointRow, ROW_POINTS } from "../ground/ground-row.js";
import type { Canyon } from "../landform/landform.js";
import type { Landmass, LandmassGrid } from "../landmass/landmass.js";
import { smooth } from "../noise/smooth.js";
import { landmassHeights, landmassModel, raiseLand } from "../rivers/height-grid.js";

/** The canyon's rims are jagged by no more than this, world units. */
const JAG = 340;
/**
 * On the map the canyon is as deep everywhere, and its sides come down over this way from the rim: in truth most are
 * sheer, and would be a line of light or shadow no wider than a pixel. World units.
 */
const DEPTH = 700;
const SIDES = 2800;

/** How far inside the canyon's rims each cell of the planning grid lies, negative outside. */
export function insideCanyon({ x0, y0, cs, G }: LandmassGrid, canyon: Canyon): Float32Array {
  const inside = new Float32Array(G * G);
  const row = pointRow();
  const inside_i = new Float64Array(ROW_POINTS);
  for (let j = 0; j < G; j++) {
    row.y = y0 + (j + 0.5) * cs;
    for (let from = 0; from < G; from += ROW_POINTS) {
      row.count = Math.min(ROW_POINTS, G - from);
      for (let i = 0; i < row.count; i++) row.x_i[i] = x0 + (from + i + 0.5) * cs;
      canyon.insideAlong(row, inside_i);
      for (let i = 0; i < row.count; i++) inside[j * G + from + i] = inside_i[i];
    }
  }
  return inside;
}

/** The planning grid's heights as if there were no canyon. */
export function heightsWithoutCanyon(landmass: Landmass, inside: Float32Array): Float32Array {
  const { G, cs, x0, y0, dist } = landmass.grid;
  const h = landmassHeights(landmass).slice();
  const land = new Uint8Array(G * G);
  for (let cell = 0; cell < land.length; cell++) land[cell] = inside[cell] > -JAG ? 1 : 0;
  raiseLand({ x0, y0, cs, W: G, H: G, land, h }, dist, landmassModel(landmass, null), 0, 0);
  return h;
}

/** How far the canyon cuts down where it has been found so far `inside` its rims: 0, or less. */
export function canyonCut(inside: Float32Array): Float32Array {
  return inside.map((way) => (way > 0 ? -DEPTH * smooth(0, SIDES, way) : 0));
}
