/** Tells how near the roads are while a piece's towns are built: one piece's at a time. */

import type { Point } from "../../core/geometry.js";
import { segmentDistance } from "../../core/geometry.js";
import { longer } from "../../core/longer.js";
import { CellLists, cellOf } from "./cell-lists.js";

/** Houses stand at least this far from any road's edge, world units. */
export const ROAD_ROOM = 4;
/** Numbers of a segment: its ends and its half width. */
const STRIDE = 5;
/** Room from the start, in segments. */
const USUAL = 32_768;

let number_s = new Float64Array(STRIDE * USUAL);
let count = 0;
/** The segments by the squares that they matter to. */
const cells = new CellLists(4 * USUAL);

export function forgetRoads(): void {
  count = 0;
  cells.clear();
}

/** Lists a road's segment from its point at `k` to the next one. */
export function listSegment(pts: readonly number[], k: number, hw: number): void {
  const ax = pts[k];
  const ay = pts[k + 1];
  const bx = pts[k + 2];
  const by = pts[k + 3];
  const o = STRIDE * count;
  if (o === number_s.length) number_s = longer(number_s);
  number_s[o] = ax;
  number_s[o + 1] = ay;
  number_s[o + 2] = bx;
  number_s[o + 3] = by;
  number_s[o + 4] = hw;
  const reach = Math.max(Math.abs(bx - ax), Math.abs(by - ay)) / 2 + hw + ROAD_ROOM;
  cells.add(count++, (ax + bx) / 2, (ay + by) / 2, reach);
}

/** True when a road's edge comes within `room` of a point, `ROAD_ROOM` at most. */
export function isByRoad({ x, y }: Readonly<Point>, room: number): boolean {
  for (let link = cells.first(cellOf(x), cellOf(y)); link > 0; link = cells.next(link)) {
    const o = STRIDE * cells.item(link);
    const away = segmentDistance(x, y, number_s[o], number_s[o + 1], number_s[o + 2], number_s[o + 3]);
    if (away < number_s[o + 4] + room) return true;
  }
  return false;
}
