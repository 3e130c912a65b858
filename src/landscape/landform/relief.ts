/** What a canyon and a mountain wall have in common: a centre line across the map, the spine, and its queries. */

import type { Point } from "../../core/geometry.js";
import { squareKey } from "../../core/keyed-lists.js";
import { asShare } from "../../core/numbers.js";
import { type PointRow, pointRow, ROW_POINTS, WORLD } from "../ground/ground-row.js";

/** A line with its arc lengths. */
export interface Spine {
  /** Vertices, flat x, y. */
  pts: readonly number[];
  /** Arc length at each vertex. */
  s: readonly number[];
  len: number;
}

/** The spine's point nearest to a queried one. */
export interface SpinePoint {
  /** Distance from the spine; Infinity with no segment near. */
  d: number;
  /** +1 on the right of the spine's direction (south of one that runs east), −1 on the left. */
  side: number;
  /** Arc length there. */
  s: number;
  /** The nearest segment, by the index of its first coordinate; −1 with none near. */
  k: number;
}

/** Side of the squares by which segments are found, world units, and the diagonal of one. */
const BUCKET = 2000;
const DIAGONAL = BUCKET * Math.SQRT2;
/** Segments to a block, for finding a bucket's own quickly. */
const BLOCK = 16;

/** The segments that can be nearest to a point of one bucket: from `first` up to, not including, `end`. */
interface Stretch {
  first: number;
  end: number;
}

const NOWHERE: Stretch = { first: 0, end: 0 };

/** A point by itself is a row of one. */
const point = pointRow();
point.count = 1;
const extra_i = new Float64Array(1);

/** Ground is shaped a row at a time: what is found out about a row stands in arrays that the landform keeps. */
export abstract class Relief implements Spine {
  abstract readonly kind: "canyon" | "wall";
  readonly pts: readonly number[];
  readonly s: readonly number[];
  readonly len: number;
  /** How far from the spine any query may ask, world units. */
  private readonly reach: number;
  /** Filled as buckets are first asked for: most of the spine lies off the map. */
  private readonly stretches = new Map<number, Stretch>();
  private lastKey = Number.NaN;
  private lastStretch = NOWHERE;
  /** How far each block of segments reaches from its first vertex. */
  private readonly radius_b: Float64Array;
  /** Unit normal of the line from end to end, and how far from it, on either side, any query may find the spine. */
  private readonly nx: number;
  private readonly ny: number;
  private readonly corridor: number;
  /** Distance between the spine's ends. */
  private readonly ends: number;
  /** The row that is asked about. */
  protected y = 0;
  /** Its points that have some of the spine near: which they are, and where they lie. */
  protected readonly i_k = new Uint8Array(ROW_POINTS);
  protected readonly x_k = new Float64Array(ROW_POINTS);
  /** The spine's nearest point to each: its segment, distance, side and arc length. */
  private readonly segment_k = new Int32Array(ROW_POINTS);
  protected readonly d_k = new Float64Array(ROW_POINTS);
  protected readonly side_k = new Int8Array(ROW_POINTS);
  protected readonly s_k = new Float64Array(ROW_POINTS);

  constructor({ pts, s, len }: Spine, reach: number) {
    this.pts = pts;
    this.s = s;
    this.len = len;
    this.reach = reach;
    this.radius_b = new Float64Array(Math.ceil((s.length - 1) / BLOCK));
    for (let segment = 0; segment + 1 < s.length; segment++) {
      const block = Math.floor(segment / BLOCK);
      const start = 2 * block * BLOCK;
      const away = Math.hypot(pts[2 * segment + 2] - pts[start], pts[2 * segment + 3] - pts[start + 1]);
      this.radius_b[block] = Math.max(this.radius_b[block], away);
    }
    this.ends = Math.hypot(pts[pts.length - 2] - pts[0], pts[pts.length - 1] - pts[1]);
    this.nx = (pts[1] - pts[pts.length - 1]) / this.ends;
    this.ny = (pts[pts.length - 2] - pts[0]) / this.ends;
    let widest = 0;
    for (let k = 0; k < pts.length; k += 2) widest = Math.max(widest, this.aside(pts[k], pts[k + 1]));
    this.corridor = widest + reach;
  }

  /** Distance from the line between the spine's ends. */
  private aside(x: number, y: number): number {
    return Math.abs((x - this.pts[0]) * this.nx + (y - this.pts[1]) * this.ny);
  }

  /**
   * Fills in what the landform adds to the heights of a row that is counted from `origin`: less than 0 in a canyon. Ground
   * that is drawn is finer than what rivers and highways were planned on: saves know their courses.
   */
  abstract extraAlong(row: PointRow, origin: Point, extra_i: Float64Array, isDrawn?: boolean): void;

  /** The same for a single point. */
  extra(x: number, y: number): number {
    point.x_i[0] = x;
    point.y = y;
    this.extraAlong(point, WORLD, extra_i);
    return extra_i[0];
  }

  /** Inside the canyon's rims, or on the wall's core outside a pass. */
  abstract blocked(at: Readonly<Point>): boolean;
  /** Blocked, or within `margin` of it. */
  abstract near(x: number, y: number, margin: number): boolean;

  /** The nearest spine point. */
  at({ x, y }: Readonly<Point>): SpinePoint {
    if (!this.findPoint(x, y)) return { d: Infinity, side: 1, s: Number.NaN, k: -1 };
    return { d: this.d_k[0], side: this.side_k[0], s: this.s_k[0], k: this.segment_k[0] };
  }

  /** Looks at a single point as if it were a row; answers whether some of the spine is near. */
  protected findPoint(x: number, y: number): boolean {
    point.x_i[0] = x;
    point.y = y;
    return this.findNearest(point, WORLD) > 0;
  }

  /** Lists the points of a row that have some of the spine near; answers how many. */
  protected findNearest({ count, x_i, y: rowY }: PointRow, origin: Point): number {
    const { pts, s } = this;
    const left = origin.x;
    const y = rowY + origin.y;
    this.y = y;
    const row = Math.floor(y / BUCKET);
    let n = 0;
    for (let i = 0; i < count; i++) {
      const x = x_i[i] + left;
      if (this.aside(x, y) > this.corridor) continue;
      const { first, end } = this.stretchAt(Math.floor(x / BUCKET), row);
      if (first === end) continue;
      let least = Infinity;
      let k = 2 * first;
      let along = 0;
      for (let segment = k; segment < 2 * end; segment += 2) {
        const ax = pts[segment];
        const ay = pts[segment + 1];
        const dx = pts[segment + 2] - ax;
        const dy = pts[segment + 3] - ay;
        const t = asShare(((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1));
        const ex = ax + dx * t - x;
        const ey = ay + dy * t - y;
        const square = ex * ex + ey * ey;
        if (square < least) {
          least = square;
          k = segment;
          along = t;
        }
      }
      const cross = (pts[k + 2] - pts[k]) * (y - pts[k + 1]) - (pts[k + 3] - pts[k + 1]) * (x - pts[k]);
      this.i_k[n] = i;
      this.x_k[n] = x;
      this.segment_k[n] = k;
      this.d_k[n] = Math.sqrt(least);
      this.side_k[n] = cross >= 0 ? 1 : -1;
      this.s_k[n++] = s[k / 2] + (s[k / 2 + 1] - s[k / 2]) * along;
    }
    return n;
  }

  /**
   * The arc length of the spine's point abeam of a point, seen along the line from end to end. Far from the spine it
   * changes evenly, where the nearest point leaps from one side of a bend to the other.
   */
  protected abeam(x: number, y: number): number {
    const last = this.s.length - 1;
    const along = (x - this.pts[0]) * this.ny - (y - this.pts[1]) * this.nx;
    const at = Math.max(0, Math.min(last, (along / this.ends) * last));
    const k = Math.min(last - 1, Math.floor(at));
    return this.s[k] + (this.s[k + 1] - this.s[k]) * (at - k);
  }

  /**
   * The arc length at a listed point, spread evenly over each bend. The nearest point leaps at every vertex on a bend's
   * inner side and stands still on its outer one, which would draw straight lines down a slope.
   */
  protected spreadAlong(n: number): number {
    const { s, pts } = this;
    const x = this.x_k[n];
    const y = this.y;
    let segment = this.segment_k[n] / 2;
    let past = this.pastVertex(segment, x, y);
    let left = -this.pastVertex(segment + 1, x, y);
    if (past < 0 && segment > 0) {
      left = -past;
      past = this.pastVertex(--segment, x, y);
    } else if (left < 0 && 2 * segment + 4 < pts.length) {
      past = -left;
      left = -this.pastVertex(++segment + 1, x, y);
    }
    return s[segment] + (s[segment + 1] - s[segment]) * asShare(past / (past + left));
  }

  /** How far a point lies past the line through a vertex that halves the spine's angle there. */
  private pastVertex(vertex: number, x: number, y: number): number {
    const { pts } = this;
    const k = 2 * vertex;
    const before = Math.max(0, k - 2);
    const after = Math.min(pts.length - 2, k + 2);
    const dx = pts[after] - pts[before];
    const dy = pts[after + 1] - pts[before + 1];
    return ((x - pts[k]) * dx + (y - pts[k + 1]) * dy) / Math.sqrt(dx * dx + dy * dy);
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
    const t = asShare((s - this.s[i]) / length);
    return { x: pts[2 * i] + dx * t, y: pts[2 * i + 1] + dy * t, ux: dx / length, uy: dy / length };
  }

  private stretchAt(column: number, row: number): Stretch {
    const key = squareKey(column, row);
    if (key === this.lastKey) return this.lastStretch;
    let stretch = this.stretches.get(key);
    if (!stretch) {
      stretch = this.findStretch((column + 0.5) * BUCKET, (row + 0.5) * BUCKET);
      this.stretches.set(key, stretch);
    }
    this.lastKey = key;
    this.lastStretch = stretch;
    return stretch;
  }

  /**
   * Finds the segments for the bucket about a point. One that is farther from there than the nearest by more than the
   * bucket's diagonal is never the nearest to any point of it.
   */
  private findStretch(x: number, y: number): Stretch {
    const { pts, radius_b } = this;
    const segments = this.s.length - 1;
    const farthest = this.reach + DIAGONAL;
    let nearest = Infinity;
    let first = segments;
    let last = -1;
    for (let block = 0; block < radius_b.length; block++) {
      const start = 2 * block * BLOCK;
      const within = Math.min(nearest, farthest) + DIAGONAL + radius_b[block];
      if ((pts[start] - x) ** 2 + (pts[start + 1] - y) ** 2 > within * within) continue;
      first = Math.min(first, block * BLOCK);
      last = Math.min(segments, (block + 1) * BLOCK) - 1;
      for (let segment = block * BLOCK; segment <= last; segment++)
        nearest = Math.min(nearest, segmentDistance(pts, 2 * segment, x, y));
    }
    if (nearest > farthest) return NOWHERE;
    // What was looked into reaches farther than need be at either end.
    const isNear = (segment: number): boolean =>
      segmentDistance(pts, 2 * segment, x, y) <= nearest + DIAGONAL;
    while (!isNear(first)) first++;
    while (!isNear(last)) last--;
    return { first, end: last + 1 };
  }
}

function segmentDistance(pts: readonly number[], k: number, x: number, y: number): number {
  const dx = pts[k + 2] - pts[k];
  const dy = pts[k + 3] - pts[k + 1];
  const t = asShare(((x - pts[k]) * dx + (y - pts[k + 1]) * dy) / (dx * dx + dy * dy || 1));
  return Math.sqrt((pts[k] + dx * t - x) ** 2 + (pts[k + 1] + dy * t - y) ** 2);
}
