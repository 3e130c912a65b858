/** Which blocks of farmland are worked: the ground's program paints the same ones. */

import type { TerrainData } from "../terrain-data.js";
import { BAND, bandLine, COLUMN, columnLine, farmHash, fromFarm, toFarm } from "./farm-layout.js";

/** Fields reach this many radii from a settlement, and so much further, world units. */
const REACH = 1.7;
const MARGIN = 700;

export interface FarmBlock {
  column: number;
  band: number;
}

/** A block is worked where its middle is claimed as farmland. */
function isWorked(
  { nox, noy, ox, oy, texel, W, H }: TerrainData,
  biomeTex: Uint8Array,
  column: number,
  band: number,
): boolean {
  const [gx, gy] = fromFarm(
    (columnLine(column, band) + columnLine(column + 1, band)) / 2,
    (bandLine(band) + bandLine(band + 1)) / 2,
  );
  const i = Math.floor((gx - nox - ox) / texel);
  const j = Math.floor((gy - noy - oy) / texel);
  if (i < 0 || j < 0 || i >= W || j >= H) return false;
  return biomeTex[4 * (j * W + i) + 2] / 255 > 0.12 + 0.22 * farmHash(column, band, 5);
}

/** Every worked block round a piece's settlements, once. */
export function* workedBlocks(data: TerrainData): Generator<FarmBlock> {
  const { sites, nox, noy, biomeTex } = data;
  if (!biomeTex) return;
  const seen = new Set<string>();
  for (const { x, y, r } of sites) {
    const reach = r * REACH + MARGIN;
    const [u, v] = toFarm(x + nox, y + noy);
    for (let band = Math.floor((v - reach) / BAND); band * BAND < v + reach; band++)
      for (let column = Math.floor((u - reach) / COLUMN); column * COLUMN < u + reach; column++) {
        const key = `${column}:${band}`;
        if (seen.has(key)) continue;
        seen.add(key);
        if (isWorked(data, biomeTex, column, band)) yield { column, band };
      }
  }
}
