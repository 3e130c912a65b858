/** How well trees grow on a finished piece's ground, worked out for many spots at once. */

import { fbmAt, noisePoints, smooth } from "../landscape/index.js";
import { terrainHeight } from "./ground-queries.js";
import type { TerrainData } from "./terrain-data.js";

/** Places where trees may stand, local to the piece. */
export interface TreeSpots {
  count: number;
  x_i: Float64Array;
  y_i: Float64Array;
  /** The ground's height. */
  height_i: Float64Array;
  /** How well trees grow there, 0 to 1: not on beaches, high rock and steep slopes. */
  growth_i: Float64Array;
}

/** The most spots at once. */
export const MOST_SPOTS = 48;

export function treeSpots(): TreeSpots {
  return {
    count: 0,
    x_i: new Float64Array(MOST_SPOTS),
    y_i: new Float64Array(MOST_SPOTS),
    height_i: new Float64Array(MOST_SPOTS),
    growth_i: new Float64Array(MOST_SPOTS),
  };
}

const slope_i = new Float64Array(MOST_SPOTS);
const woods = noisePoints();

/** Fills in how well trees grow at the spots. */
export function growthAt(data: TerrainData, spots: TreeSpots): void {
  measureSlopes(data, spots);
  findWoodland(data, spots);
  const { count, height_i, growth_i } = spots;
  const { maxH, treeTop } = data;
  const { noise_k } = woods;
  for (let i = 0; i < count; i++) {
    const height = height_i[i];
    if (treeTop > 0 && height > 0.42 * maxH) {
      // Up the snowy flanks to just under the tree line.
      const level = 1 - smooth(treeTop - 70, treeTop - 10, height);
      growth_i[i] = level * (1 - smooth(0.45, 0.75, slope_i[i])) * (0.5 + 0.5 * noise_k[i]);
    } else {
      // Below the sea's level lie only the canyon's slopes and floor.
      const share = height < 0 ? 0.12 : height / maxH;
      const level = smooth(0.035, 0.06, share) * (1 - smooth(0.42, 0.55, share));
      growth_i[i] = level * (1 - smooth(0.3, 0.5, slope_i[i])) * (0.55 + 0.45 * noise_k[i]);
    }
  }
}

/** Rise over run. */
function measureSlopes(data: TerrainData, { count, x_i, y_i }: TreeSpots): void {
  const { texel } = data;
  for (let i = 0; i < count; i++) {
    const x = x_i[i];
    const y = y_i[i];
    const dx = terrainHeight(data, x + texel, y) - terrainHeight(data, x - texel, y);
    const dy = terrainHeight(data, x, y + texel) - terrainHeight(data, x, y - texel);
    slope_i[i] = Math.sqrt(dx * dx + dy * dy) / (2 * texel);
  }
}

/** Where trees like to stand together, about −1 to 1. */
function findWoodland({ nox, noy, seed }: TerrainData, { count, x_i, y_i }: TreeSpots): void {
  const { u_k, v_k } = woods;
  for (let i = 0; i < count; i++) {
    u_k[i] = (x_i[i] + nox) / 1800;
    v_k[i] = (y_i[i] + noy) / 1800;
  }
  fbmAt(woods, count, { octaves: 2, seed: seed + 9 });
}
