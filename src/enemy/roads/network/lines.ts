/** Lines on the map as flat lists x, y, x, y, … and places along them, in world units. */

import type { Point } from "../../../core/geometry.js";
import { asShare } from "../../../core/numbers.js";
import { turned } from "../../../landscape/index.js";

export type Line = readonly number[];

/** A place on a line: how far along it lies, and how far away the point is that asked for it. */
export interface LinePlace extends Point {
  s: number;
  d: number;
}

/** From the point at `k` to the next one. A drive has thousands of these stretches: `Math.hypot` would take far longer. */
export function stretchLength(pts: Line, k: number): number {
  const dx = pts[k + 2] - pts[k];
  const dy = pts[k + 3] - pts[k + 1];
  return Math.sqrt(dx * dx + dy * dy);
}

/** A line's length, or that of the rest of it from the point at `from` on. */
export function lineLength(pts: Line, from = 0): number {
  let length = 0;
  for (let k = from; k + 3 < pts.length; k += 2) length += stretchLength(pts, k);
  return length;
}

/** The place on a line that is nearest to a point; of equally near ones the first. */
export function project(pts: Line, x: number, y: number): LinePlace {
  const nearest: LinePlace = { x: pts[0], y: pts[1], s: 0, d: Infinity };
  let before = 0;
  for (let k = 0; k + 3 < pts.length; k += 2) {
    const dx = pts[k + 2] - pts[k];
    const dy = pts[k + 3] - pts[k + 1];
    const length = Math.sqrt(dx * dx + dy * dy);
    const t = asShare(((x - pts[k]) * dx + (y - pts[k + 1]) * dy) / (length * length || 1));
    const footX = pts[k] + dx * t;
    const footY = pts[k + 1] + dy * t;
    const d = Math.sqrt((footX - x) ** 2 + (footY - y) ** 2);
    if (d < nearest.d) {
      nearest.x = footX;
      nearest.y = footY;
      nearest.s = before + length * t;
      nearest.d = d;
    }
    before += length;
  }
  return nearest;
}

/** From a point to the nearest place on a line. */
export function distanceTo(pts: Line, x: number, y: number): number {
  return project(pts, x, y).d;
}

/** The point so far along a line; its last one beyond its end. */
export function pointAlong(pts: Line, s: number): Point {
  let left = s;
  for (let k = 0; k + 3 < pts.length; k += 2) {
    const length = stretchLength(pts, k);
    if (left <= length) {
      const t = length > 0 ? Math.max(0, left) / length : 0;
      return { x: pts[k] + (pts[k + 2] - pts[k]) * t, y: pts[k + 1] + (pts[k + 3] - pts[k + 1]) * t };
    }
    left -= length;
  }
  return { x: pts[pts.length - 2], y: pts[pts.length - 1] };
}

/** The part of a line from one distance along it to another, turned round when the second is the smaller. */
export function subPts(pts: Line, from: number, to: number): number[] {
  const low = Math.min(from, to);
  const high = Math.max(from, to);
  const first = pointAlong(pts, low);
  const part = [first.x, first.y];
  let s = 0;
  for (let k = 2; k + 1 < pts.length; k += 2) {
    s += stretchLength(pts, k - 2);
    if (s > low && s < high) part.push(pts[k], pts[k + 1]);
  }
  const last = pointAlong(pts, high);
  part.push(last.x, last.y);
  return to < from ? turned(part) : part;
}

/** Moves a line so far to the right of whoever follows it: everywhere the same, or a share of that for each point. */
export function moveRight(pts: number[], right: number, share_p?: readonly number[]): void {
  const last = pts.length - 2;
  let [beforeX, beforeY] = pts;
  for (let k = 0; k <= last; k += 2) {
    const x = pts[k];
    const y = pts[k + 1];
    const after = Math.min(last, k + 2);
    const dx = pts[after] - beforeX;
    const dy = pts[after + 1] - beforeY;
    const off = (right * (share_p ? share_p[k / 2] : 1)) / (Math.sqrt(dx * dx + dy * dy) || 1);
    pts[k] = x - dy * off;
    pts[k + 1] = y + dx * off;
    beforeX = x;
    beforeY = y;
  }
}

/** A line beside another one. */
export function beside(pts: Line, right: number): number[] {
  const moved = pts.slice();
  moveRight(moved, right);
  return moved;
}
