/** What a road's next step costs. Both ways of planning roads search with them. */

import { smooth } from "../../landscape/index.js";
import type { TerrainData } from "../terrain-data.js";

/** Roads keep this far from the sea, world units. */
export const COAST_ROOM = 40;
/**
 * True where a step would bring a road too near to the sea. One that starts there, from a gate beside the water or the
 * piece's border, can leave it.
 */
export function isOffLand({ sd }: TerrainData, from: number, to: number): boolean {
  return sd[to] < COAST_ROOM && sd[to] <= sd[from];
}

/** Across an airfield or a compound: round it, whatever the way. */
export const RESERVED_COST = 40;
/** The search's estimate of what is left stays under this share of the straight line. */
export const ESTIMATE = 0.7;
/** Cells taken off the heap between two looks at the clock. */
export const POPS_PER_UNIT = 128;

/** Cost of a step of `run` world units between neighbouring texels: level ground, off the beach, out of the mountains. */
export function stepCost(
  { heights, sd, maxH, riverD }: TerrainData,
  from: number,
  to: number,
  run: number,
): number {
  const grade = Math.abs(heights[to] - heights[from]) / run;
  let cost = run * (1 + 90 * grade * grade + (grade > 0.18 ? 6 : 0));
  cost *= 1 + 2.5 * smooth(0.45, 0.7, heights[to] / maxH);
  cost *= 1 + 1.5 * (1 - smooth(60, 250, sd[to]));
  if (!riverD || riverD[to] >= 30) return cost;
  // Rivers are crossed where they are narrow, and squarely.
  return cost * (riverD[to] < 0 ? 10 : 1.3);
}
