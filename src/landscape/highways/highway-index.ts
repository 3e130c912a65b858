/** How far a point is from the nearest highway: towns and city sites keep clear of them. */

import { addToList, squareKey } from "../../core/keyed-lists.js";
import { asShare } from "../../core/numbers.js";
import type { Highway } from "./highway.js";

/**
 * Sorts segments into square buckets, so that a query measures only those listed near its point.
 * Coordinates are copied on construction: a highway changed later needs a new index.
 */
export class HighwayIndex {
  readonly empty: boolean;
  private readonly bucket: number;
  /** Every segment's two ends: ax, ay, bx, by. */
  private readonly ends_s: Float64Array;
  /**
   * From a square's key to the offsets in `ends_s` where its segments start, multiples of 4.
   */
  private readonly buckets = new Map<number, number[]>();

  constructor(highways: readonly Highway[], bucket = 2000) {
    this.bucket = bucket;
    const ends: number[] = [];
    for (const { pts } of highways)
      for (let k = 0; k + 3 < pts.length; k += 2) ends.push(pts[k], pts[k + 1], pts[k + 2], pts[k + 3]);
    this.ends_s = Float64Array.from(ends);
    this.empty = ends.length === 0;
    // A segment is listed in every square that its bounding box touches, so a long one is found
    // between its ends too.
    for (let o = 0; o < ends.length; o += 4) {
      const x1 = this.cell(Math.max(ends[o], ends[o + 2]));
      const y0 = this.cell(Math.min(ends[o + 1], ends[o + 3]));
      const y1 = this.cell(Math.max(ends[o + 1], ends[o + 3]));
      for (let x = this.cell(Math.min(ends[o], ends[o + 2])); x <= x1; x++)
        for (let y = y0; y <= y1; y++) addToList(this.buckets, squareKey(x, y), o);
    }
  }

  private cell(v: number): number {
    return Math.floor(v / this.bucket);
  }

  /** Distance to the nearest highway listed within `reach`; Infinity when there is none. */
  distance(x: number, y: number, reach = 6000): number {
    if (this.empty) return Infinity;
    const { ends_s } = this;
    // Whole squares are searched, so a result may exceed `reach`: from 0, with 6000 and buckets of
    // 2000, squares -3 to 3 extend to 8000.
    const x1 = this.cell(x + reach);
    const y1 = this.cell(y + reach);
    let best = Infinity;
    for (let bx = this.cell(x - reach); bx <= x1; bx++)
      for (let by = this.cell(y - reach); by <= y1; by++) {
        for (const o of this.buckets.get(squareKey(bx, by)) ?? []) {
          const dx = ends_s[o + 2] - ends_s[o];
          const dy = ends_s[o + 3] - ends_s[o + 1];
          // A segment of no length is divided by 1 instead of 0, and measured to its one point.
          const t = asShare(((x - ends_s[o]) * dx + (y - ends_s[o + 1]) * dy) / (dx * dx + dy * dy || 1));
          const ex = ends_s[o] + dx * t - x;
          const ey = ends_s[o + 1] + dy * t - y;
          const square = ex * ex + ey * ey;
          if (square < best) best = square;
        }
      }
    // With nothing listed nearby, `best` is still Infinity, and so is its root.
    return Math.sqrt(best);
  }
}
