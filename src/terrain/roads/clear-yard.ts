/**
 * Takes the drawn streets and car parks out of a compound's yard. The drone factory comes to its city when streets and
 * houses stand already; the plan of the streets stays as it is, since the houses' places follow from it.
 */

import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import type { Compound } from "../../core/world/world-target.js";
import { lendGrid, takeBack } from "../grids.js";
import type { RoadTexture, TerrainData } from "../terrain-data.js";
import { BLOCK } from "../textures/sparse-grid.js";
import { dropJunctions } from "./junctions.js";
import { isOnPad } from "./reserved-ground.js";
import { NO_ROAD } from "./road-texture.js";

/** Kept clear round the pad, world units. */
const MARGIN = 30;
/** From the pad's middle to past its farthest corner, world units. */
const REACH = 1200;
/** A byte of the paved distance that means open ground; the lowest ones mark a piece's border. */
const UNPAVED = 60;

/** True for what lies in the yard, local to the piece. */
type InYard = (x: number, y: number) => boolean;

/** Texels along one side of a grid from `middle - REACH` to `middle + REACH`: the first and past the last. */
function span(origin: number, texel: number, count: number, middle: number): [from: number, end: number] {
  const from = Math.floor((middle - REACH - origin) / texel);
  return [Math.max(0, from), Math.min(count, from + Math.ceil((2 * REACH) / texel))];
}

function clearPaving(
  { packed, W, H, texel, ox, oy }: TerrainData,
  x: number,
  y: number,
  inYard: InYard,
): void {
  if (!packed) return;
  const [west, east] = span(ox, texel, W, x);
  const [north, south] = span(oy, texel, H, y);
  for (let row = north; row < south; row++)
    for (let column = west; column < east; column++) {
      const at = 4 * (row * W + column) + 3;
      if (packed.pixels[at] <= UNPAVED) continue;
      if (inYard(ox + (column + 0.5) * texel, oy + (row + 0.5) * texel)) packed.pixels[at] = UNPAVED;
    }
}

function clearStreets(
  { texels, W, H, texel, ox, oy }: RoadTexture,
  x: number,
  y: number,
  inYard: InYard,
): void {
  const [west, east] = span(ox, texel, W, x);
  const [north, south] = span(oy, texel, H, y);
  const rows = lendGrid(Uint32Array, W * BLOCK);
  for (let band = Math.floor(north / BLOCK); band * BLOCK < south; band++) {
    texels.readBand(band, rows);
    for (let row = Math.max(north, band * BLOCK); row < Math.min(south, (band + 1) * BLOCK); row++)
      for (let column = west; column < east; column++)
        if (inYard(ox + (column + 0.5) * texel, oy + (row + 0.5) * texel))
          rows[(row - band * BLOCK) * W + column] = NO_ROAD;
    texels.writeBand(band, rows);
  }
  takeBack(rows);
}

export function clearYard(data: TerrainData, compound: Compound): void {
  const pad = compoundSprites.layouts[compound.type]?.pad;
  if (!pad) return;
  const x = compound.x - data.wx;
  const y = compound.y - data.wy;
  const inYard: InYard = (px, py) => isOnPad(compound, pad, MARGIN, px + data.wx, py + data.wy);
  clearPaving(data, x, y, inYard);
  if (data.road) clearStreets(data.road, x, y, inYard);
  if (data.junctions) dropJunctions(data.junctions, inYard);
}
