/** What a canyon and a mountain wall have in common: a centre line across the map, the spine, and its queries. */

import { unit } from "../ground/smooth.js";

/** A line with its arc lengths. */
export interface Spine {
  /** Vertices, flat x, y. */
  pts: number[];
  /** Arc length at each vertex. */
  s: number[];
  len: number;
}

/** The spine's point nearest to a queried one. */
export interface SpinePoint {
  /** Distance from the spine; Infinity with no segment near. */
  d: number;
  /** +1 on the right of the spine's direction (south of one that runs east), −1 on the left. */
  side: number;
  /** Arc length and the landform's half width there. */
  s: number;
  w: number;
  /** The nearest segment, by the index of its first coordinate; −1 with none near. */
  k: number;
}

/** Side of the squares by which segments are found, world units. */
const BUCKET = 2000;
/** Spreads bucket columns apart in the map's integer keys. */
const KEY_STRIDE = 100_003;

export abstract class Relief implements Spine {
  abstract readonly kind: "canyon" | "wall";
  readonly pts: number[];
  readonly s: number[];
  readonly len: number;
  /** Segments by bucket, each listed wherever it lies within the landform's reach. */
  private readonly buckets = new Map<number, number[]>();
  private readonly nearest: SpinePoint = { d: Infinity, side: 1, s: 0, w: 0, k: -1 };

  /** `reach` is how far from the spine any query may ask, world units. */
  constructor(spine: Spine, reach: number) {
    this.pts = spine.pts;
    this.s = spine.s;
    this.len = spine.len;
    const { pts } = spine;
    for (let k = 0; k + 3 < pts.length; k += 2) {
      const bx1 = Math.floor((Math.max(pts[k], pts[k + 2]) + reach) / BUCKET);
      const by0 = Math.floor((Math.min(pts[k + 1], pts[k + 3]) - reach) / BUCKET);
      const by1 = Math.floor((Math.max(pts[k + 1], pts[k + 3]) + reach) / BUCKET);
      for (let bx = Math.floor((Math.min(pts[k], pts[k + 2]) - reach) / BUCKET); bx <= bx1; bx++)
        for (let by = by0; by <= by1; by++) {
          const key = bx * KEY_STRIDE + by;
          const list = this.buckets.get(key);
          if (list) list.push(k);
          else this.buckets.set(key, [k]);
        }
    }
  }

  /** From the spine to the landform's edge at an arc length. */
  abstract halfWidth(s: number): number;
  /** The height the landform adds to the ground (negative in a canyon). */
  abstract extra(x: number, y: number): number;
  /** Inside the canyon's rims, or on the wall's core outside a pass. */
  abstract blocked(x: number, y: number): boolean;
  /** Blocked, or within `margin` of it. */
  abstract near(x: number, y: number, margin: number): boolean;

  /** The nearest spine point. Every call fills the same record: copy what you keep past the next query. */
  at(x: number, y: number): Readonly<SpinePoint> {
    const { pts, nearest } = this;
    const list = this.buckets.get(Math.floor(x / BUCKET) * KEY_STRIDE + Math.floor(y / BUCKET));
    let best = Infinity;
    let k = -1;
    let along = 0;
    if (list)
      for (let i = 0; i < list.length; i++) {
        const segment = list[i];
        const ax = pts[segment];
        const ay = pts[segment + 1];
        const dx = pts[segment + 2] - ax;
        const dy = pts[segment + 3] - ay;
        const t = unit(((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1));
        const ex = ax + dx * t - x;
        const ey = ay + dy * t - y;
        const square = ex * ex + ey * ey;
        if (square < best) {
          best = square;
          k = segment;
          along = t;
        }
      }
    nearest.k = k;
    nearest.d = Math.sqrt(best);
    if (k < 0) {
      nearest.w = 0;
      return nearest;
    }
    const cross = (pts[k + 2] - pts[k]) * (y - pts[k + 1]) - (pts[k + 3] - pts[k + 1]) * (x - pts[k]);
    nearest.side = cross >= 0 ? 1 : -1;
    nearest.s = this.s[k / 2] + (this.s[k / 2 + 1] - this.s[k / 2]) * along;
    nearest.w = this.halfWidth(nearest.s);
    return nearest;
  }

  /** The spine's point and unit direction at an arc length; past either end, that end's. */
  pointAt(s: number): { x: number; y: number; ux: number; uy: number } {
    const { pts } = this;
    let i = 0;
    let j = this.s.length - 1;
    while (j - i > 1) {
      const middle = (i + j) >> 1;
      if (this.s[middle] <= s) i = middle;
      else j = middle;
    }
    const dx = pts[2 * j] - pts[2 * i];
    const dy = pts[2 * j + 1] - pts[2 * i + 1];
    const length = this.s[j] - this.s[i] || 1;
    const t = unit((s - this.s[i]) / length);
    return { x: pts[2 * i] + dx * t, y: pts[2 * i + 1] + dy * t, ux: dx / length, uy: dy / length };
  }
}
