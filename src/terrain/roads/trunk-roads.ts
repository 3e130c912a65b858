/** Keeps streets from running alongside the roads that were there before them. */

import { segmentDistance } from "../../core/geometry.js";
import { addToList, squareKey } from "../../core/keyed-lists.js";
import type { RoadPlan } from "./road-plan.js";
import { ROAD_STYLE } from "./road-style.js";
import { roadTexel } from "./road-texture.js";

/** Side of the squares by which segments are found, world units. */
const BUCKET = 256;
/** Roads within about 37 degrees of each other run alongside. */
const PARALLEL = 0.8;

/** True where a street in direction (ux, uy) would run alongside an earlier road. */
export type TrunkTest = (x: number, y: number, ux: number, uy: number) => boolean;

/**
 * Two near-parallel roads closer than three texels of the road texture, edge to edge, would make its nearest road flip
 * along their middle.
 */
function clearance({ data, piece }: RoadPlan): number {
  return Math.max(75, ROAD_STYLE.main.hw + ROAD_STYLE.street.hw + 3 * roadTexel(data, piece) + 6);
}

/** Tests against the roads planned so far. */
export function trunkTest(plan: RoadPlan): TrunkTest {
  const clear = clearance(plan);
  const cell = (v: number): number => Math.floor(v / BUCKET);
  const buckets = new Map<number, { pts: number[]; k: number }[]>();
  for (const { pts } of plan.data.roads)
    for (let k = 0; k + 3 < pts.length; k += 2) {
      const x1 = cell(Math.max(pts[k], pts[k + 2]) + clear);
      const y1 = cell(Math.max(pts[k + 1], pts[k + 3]) + clear);
      for (let bx = cell(Math.min(pts[k], pts[k + 2]) - clear); bx <= x1; bx++)
        for (let by = cell(Math.min(pts[k + 1], pts[k + 3]) - clear); by <= y1; by++)
          addToList(buckets, squareKey(bx, by), { pts, k });
    }
  return (x, y, ux, uy) =>
    (buckets.get(squareKey(cell(x), cell(y))) ?? []).some(({ pts, k }) => {
      const dx = pts[k + 2] - pts[k];
      const dy = pts[k + 3] - pts[k + 1];
      const length = Math.hypot(dx, dy) || 1;
      if (Math.abs(dx * ux + dy * uy) / length <= PARALLEL) return false;
      return segmentDistance(x, y, pts[k], pts[k + 1], pts[k + 2], pts[k + 3]) < clear;
    });
}
