/** Which blocks of farmland are worked: the ground's program paints the same ones. */

import type { TerrainData } from "../terrain-data.js";
import { BAND, bandLine, COLUMN, columnLine, farmHash, fromFarm, toFarm } from "./farm-layout.js";
import { isFarmed, PARISH, type Parish, parishIn } from "./parishes.js";

export interface FarmBlock {
  parish: Parish;
  column: number;
  band: number;
}

/** A block is worked where its middle is claimed as farmland. */
function isWorked(
  { nox, noy, ox, oy, texel, W, H }: TerrainData,
  biomeTex: Uint8Array,
  { parish, column, band }: FarmBlock,
): boolean {
  const [gx, gy] = fromFarm(
    parish,
    (columnLine(column, band) + columnLine(column + 1, band)) / 2,
    (bandLine(band) + bandLine(band + 1)) / 2,
  );
  const i = Math.floor((gx - nox - ox) / texel);
  const j = Math.floor((gy - noy - oy) / texel);
  if (i < 0 || j < 0 || i >= W || j >= H) return false;
  return biomeTex[4 * (j * W + i) + 2] / 255 > 0.12 + 0.22 * farmHash(column, band, 5);
}

/** No point of a parish is farther from its middle, world units. */
const PARISH_REACH = 0.85 * PARISH;

/** Every worked block of a piece, in each parish that it reaches into. */
export function* workedBlocks(data: TerrainData): Generator<FarmBlock> {
  const { parishes, biomeTex } = data;
  if (!parishes || !biomeTex || data.sites.length === 0) return;
  const { column0, row0, W, H } = parishes;
  for (let row = row0; row < row0 + H; row++)
    for (let column = column0; column < column0 + W; column++) {
      if (!isFarmed(parishes, column, row)) continue;
      const parish = parishIn(parishes, column, row);
      const [u, v] = toFarm(parish, parish.x, parish.y);
      for (let band = Math.floor((v - PARISH_REACH) / BAND) - 1; band * BAND < v + PARISH_REACH; band++)
        for (let k = Math.floor((u - PARISH_REACH) / COLUMN) - 1; k * COLUMN < u + PARISH_REACH; k++) {
          const block = { parish, column: k, band };
          if (isWorked(data, biomeTex, block)) yield block;
        }
    }
}
