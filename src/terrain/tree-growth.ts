/** How well trees grow on a finished piece's ground. */

import type { Point } from "../core/geometry.js";
import { fbm, smooth } from "../landscape/index.js";
import { terrainHeight } from "./ground-queries.js";
import type { TerrainData } from "./terrain-data.js";

/** A place local to the piece, with its ground's height. */
interface Place extends Point {
  height: number;
}

/** 0 to 1: not on beaches, high rock and steep slopes. */
export function growthAt(data: TerrainData, at: Readonly<Place>): number {
  const { maxH, treeTop } = data;
  const { height } = at;
  if (treeTop > 0 && height > 0.42 * maxH) {
    // Up the snowy flanks to just under the tree line.
    const level = 1 - smooth(treeTop - 70, treeTop - 10, height);
    if (level === 0) return 0;
    return level * (1 - smooth(0.45, 0.75, steepness(data, at))) * (0.5 + 0.5 * sociability(data, at));
  }
  // Below the sea's level lie only the canyon's slopes and floor.
  const share = height < 0 ? 0.12 : height / maxH;
  const level = smooth(0.035, 0.06, share) * (1 - smooth(0.42, 0.55, share));
  if (level === 0) return 0;
  return level * (1 - smooth(0.3, 0.5, steepness(data, at))) * (0.55 + 0.45 * sociability(data, at));
}

/** Rise over run. */
function steepness(data: TerrainData, { x, y }: Readonly<Point>): number {
  const { texel } = data;
  const dx = terrainHeight(data, x + texel, y) - terrainHeight(data, x - texel, y);
  const dy = terrainHeight(data, x, y + texel) - terrainHeight(data, x, y - texel);
  return Math.sqrt(dx * dx + dy * dy) / (2 * texel);
}

/** Where trees like to stand together, about −1 to 1. */
function sociability({ nox, noy, seed }: TerrainData, { x, y }: Readonly<Point>): number {
  return fbm((x + nox) / 1800, (y + noy) / 1800, 2, seed + 9);
}
