/**
 * What is built on a mountain's flank stands on terraces. Those that meet, such as an airfield's and those of the compounds
 * round it, share one level.
 */

import { smooth } from "../noise/smooth.js";
import { type GroundRow, ROW_POINTS } from "./ground-row.js";
import type { Flat } from "./terrain-params.js";

export interface Terrace extends Flat {
  height: number;
}

/** Between discs that are nearer to each other than this, there would be a cliff instead of a slope, world units. */
const SLOPE_ROOM = 150;
/** Stands for the weight of ground within a disc, which nothing outweighs. */
const ALL = 1e12;

/** `heightOf` answers the ground's height in a disc's middle, 0 where that is no flank: the largest of a group decides. */
export function terracesOf(flats: readonly Flat[], heightOf: (flat: Flat) => number): Terrace[] {
  const terraces: Terrace[] = [];
  const left = new Set([...flats].sort((a, b) => b.r - a.r || a.x - b.x));
  for (const largest of left) {
    const group = [largest];
    left.delete(largest);
    for (const member of group)
      for (const other of left) {
        if (Math.hypot(other.x - member.x, other.y - member.y) > other.r + member.r + SLOPE_ROOM) continue;
        group.push(other);
        left.delete(other);
      }
    const height = heightOf(largest);
    if (height > 0) terraces.push(...group.map(({ x, y, r }) => ({ x, y, r, height })));
  }
  return terraces;
}

const weight_i = new Float64Array(ROW_POINTS);
const sum_i = new Float64Array(ROW_POINTS);

/** Levels a row's ground. Between two terraces each counts by how near it is; they fade out up to `radii`. */
export function layTerraces(
  { count, y, x_i, beach_i, height_i }: GroundRow,
  terraces: readonly Terrace[],
  radii: number,
): void {
  weight_i.fill(0);
  sum_i.fill(0);
  for (const { x, y: ty, r, height } of terraces) {
    const reach = radii * r;
    if (Math.abs(y - ty) >= reach) continue;
    for (let i = 0; i < count; i++) {
      const square = (x_i[i] - x) ** 2 + (y - ty) ** 2;
      if (square >= reach ** 2) continue;
      const share = (1 - smooth(r, reach, Math.sqrt(square))) * beach_i[i];
      const weight = share < 1 ? share / (1 - share) : ALL;
      weight_i[i] += weight;
      sum_i[i] += weight * height;
    }
  }
  for (let i = 0; i < count; i++) height_i[i] = (height_i[i] + sum_i[i]) / (1 + weight_i[i]);
}
