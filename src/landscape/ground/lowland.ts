/** The ground between the mountains: rolling hills, cold highlands and the dunes of deserts. */

import { fbmAlong, ridgedAt } from "../noise/noise.js";
import { smooth } from "../noise/smooth.js";
import { type GroundRow, noisePoints } from "./ground-row.js";
import type { TerrainParams } from "./terrain-params.js";

/** A highland's rise over the usual lowland where it is coldest. */
const PLATEAU_H = 120;
/** Height of a full desert's dunes. */
const DUNE_H = 48;

interface LowlandFns {
  raiseHills(row: GroundRow): void;
  /** Raises cold land, and the level of its airfields with it. */
  raiseHighland(row: GroundRow): void;
  raiseDunes(row: GroundRow): void;
}

/**
 * The three functions share one set of scratch points and overwrite each other's, so results leave
 * through the row alone. They add to `height_i`, which must hold the beach already; climate and,
 * for dunes, `region_i` must be filled in before.
 */
export function lowlandFns({ nox, noy, seed, beachW }: TerrainParams): LowlandFns {
  const points = noisePoints();
  const { i_k, u_k, v_k, noise_k } = points;
  const hills = { octaves: 3, seed: seed + 1 };
  const highland = { octaves: 2, seed: seed + 11 };
  const dunes = { octaves: 2, seed: seed + 12 };
  const duneBends = { octaves: 2, seed: seed + 13 };

  // Noise from -1 to 1 makes hills of 5.5 to 55, so they add to the beach and don't dig into it.
  function raiseHills({ count, y, x_i, d_i, height_i }: GroundRow): void {
    for (let i = 0; i < count; i++) u_k[i] = (x_i[i] + nox) / 2600;
    points.v = (y + noy) / 2600;
    fbmAlong(points, count, hills);
    for (let i = 0; i < count; i++)
      height_i[i] += (0.55 + 0.45 * noise_k[i]) * 55 * smooth(0.6 * beachW, 3 * beachW, d_i[i]);
  }

  function raiseHighland({ count, y, x_i, d_i, cold_i, height_i, level_i }: GroundRow): void {
    let n = 0;
    for (let i = 0; i < count; i++) {
      if (cold_i[i] <= 0.01) continue;
      // Packs the cold points together for the noise: if only points 2 and 5 are cold, `i_k`
      // starts 2, 5 and `n` is 2.
      i_k[n] = i;
      u_k[n++] = (x_i[i] + nox) / 9000;
    }
    if (n === 0) return;
    points.v = (y + noy) / 9000;
    fbmAlong(points, n, highland);
    for (let k = 0; k < n; k++) {
      const i = i_k[k];
      const rise = cold_i[i] * PLATEAU_H * smooth(2 * beachW, 2 * beachW + 3500, d_i[i]);
      const plateau = rise * (0.75 + 0.5 * noise_k[k]);
      height_i[i] += plateau;
      // Without the same rise here, `level` would sink an airfield into a pit at the lowland's
      // height.
      level_i[i] += plateau;
    }
  }

  function raiseDunes({ count, y, x_i, d_i, arid_i, region_i, height_i }: GroundRow): void {
    const ny = y + noy;
    let n = 0;
    for (let i = 0; i < count; i++) {
      if (arid_i[i] <= 0.01) continue;
      i_k[n] = i;
      u_k[n++] = (x_i[i] + nox) / 6000;
    }
    if (n === 0) return;
    points.v = ny / 6000;
    fbmAlong(points, n, duneBends);
    for (let k = 0; k < n; k++) {
      // Uses up the bends in `noise_k` before `ridgedAt` overwrites them. The lattice is 1100 wide
      // in x but 3200 long in y, which draws the crests out along y, slanted by 275 in x for each
      // 3200.
      u_k[k] = (x_i[i_k[k]] + nox) / 1100 + (0.25 * ny) / 3200;
      v_k[k] = ny / 3200 + 0.4 * noise_k[k];
    }
    ridgedAt(points, n, dunes);
    for (let k = 0; k < n; k++) {
      const i = i_k[k];
      const inland = smooth(1.5 * beachW, 5 * beachW, d_i[i]);
      // Squaring narrows the crests: noise of 0.5 gives 12 of the 48, not 24.
      height_i[i] += arid_i[i] * DUNE_H * noise_k[k] * noise_k[k] * inland * (1 - region_i[i]);
    }
  }

  return { raiseHills, raiseHighland, raiseDunes };
}
