/** Answers what the whole game asks of rivers: the nearest bank, and the valley a point lies in. */

import { unit } from "../ground/smooth.js";
import { REACH, type River, type RiverSample, riverDepth, VALLEY_SLOPE } from "./river.js";

/** Segments are listed this far beyond their valley's reach: no half width exceeds it. */
const MARGIN = 160;
/** Numbers of a segment in `channel_s`: ax, ay, bx, by, half width and bed at both ends. */
const CHANNEL = 8;
/** Numbers of a segment in `valley_s`: open water at both ends, the valley's slope and reach. */
const VALLEY = 4;
/** Spreads bucket columns apart in the map's integer keys. */
const KEY_STRIDE = 100_003;

export class RiverIndex {
  /** True when it holds no river: test it before asking anything else. */
  readonly empty: boolean;
  private readonly bucket: number;
  private readonly channel_s: Float64Array;
  private readonly valley_s: Float32Array;
  private readonly buckets = new Map<number, number[]>();

  constructor(rivers: readonly River[], bucket = 1000) {
    this.bucket = bucket;
    let count = 0;
    for (const river of rivers) count += Math.max(0, river.hw.length - 1);
    this.empty = count === 0;
    this.channel_s = new Float64Array(count * CHANNEL);
    this.valley_s = new Float32Array(count * VALLEY);
    let segment = 0;
    for (const river of rivers) for (let i = 0; i + 1 < river.hw.length; i++) this.add(segment++, river, i);
  }

  private add(segment: number, river: River, i: number): void {
    const { pts, hw, bed, open } = river;
    const ax = pts[2 * i];
    const ay = pts[2 * i + 1];
    const bx = pts[2 * i + 2];
    const by = pts[2 * i + 3];
    const reach = river.vreach ?? REACH;
    this.channel_s.set([ax, ay, bx, by, hw[i], hw[i + 1], bed[i], bed[i + 1]], segment * CHANNEL);
    this.valley_s.set(
      [open?.[i] ?? 0, open?.[i + 1] ?? 0, river.vslope ?? VALLEY_SLOPE, reach],
      segment * VALLEY,
    );
    const grown = Math.min(REACH, reach + MARGIN);
    const x1 = this.cell(Math.max(ax, bx) + grown);
    const y0 = this.cell(Math.min(ay, by) - grown);
    const y1 = this.cell(Math.max(ay, by) + grown);
    for (let x = this.cell(Math.min(ax, bx) - grown); x <= x1; x++)
      for (let y = y0; y <= y1; y++) {
        const key = x * KEY_STRIDE + y;
        const list = this.buckets.get(key);
        if (list) list.push(segment);
        else this.buckets.set(key, [segment]);
      }
  }

  private cell(v: number): number {
    return Math.floor(v / this.bucket);
  }

  /** Distance from a point to a segment's bank, negative in the water. */
  private gap(segment: number, x: number, y: number): number {
    const c = this.channel_s;
    const o = segment * CHANNEL;
    const dx = c[o + 2] - c[o];
    const dy = c[o + 3] - c[o + 1];
    const t = unit(((x - c[o]) * dx + (y - c[o + 1]) * dy) / (dx * dx + dy * dy || 1));
    const vx = c[o] + dx * t - x;
    const vy = c[o + 1] + dy * t - y;
    return Math.sqrt(vx * vx + vy * vy) - (c[o + 4] + (c[o + 5] - c[o + 4]) * t);
  }

  /** True when some bank lies closer than `radius`, however large that is. */
  anyWithin(x: number, y: number, radius: number): boolean {
    if (this.empty) return false;
    const x1 = this.cell(x + radius);
    const y1 = this.cell(y + radius);
    for (let bx = this.cell(x - radius); bx <= x1; bx++)
      for (let by = this.cell(y - radius); by <= y1; by++) {
        const list = this.buckets.get(bx * KEY_STRIDE + by);
        if (list) for (const segment of list) if (this.gap(segment, x, y) < radius) return true;
      }
    return false;
  }

  /** Distance to the nearest bank: negative in the water, `REACH` at most. */
  bankDistance(x: number, y: number): number {
    const list = this.buckets.get(this.cell(x) * KEY_STRIDE + this.cell(y));
    let best = REACH;
    if (list)
      for (let i = 0; i < list.length; i++) {
        const gap = this.gap(list[i], x, y);
        if (gap < best) best = gap;
      }
    return best;
  }

  /** Fills and returns `out`: the nearest river, and the highest ground that any valley in reach allows. */
  sample(x: number, y: number, out: RiverSample): RiverSample {
    out.dE = REACH;
    out.dC = REACH;
    out.vx = 0;
    out.vy = 0;
    out.hw = 0;
    out.open = 0;
    out.allow = Infinity;
    const list = this.buckets.get(this.cell(x) * KEY_STRIDE + this.cell(y));
    if (!list) return out;
    const c = this.channel_s;
    const v = this.valley_s;
    for (let i = 0; i < list.length; i++) {
      const o = list[i] * CHANNEL;
      const dx = c[o + 2] - c[o];
      const dy = c[o + 3] - c[o + 1];
      const t = unit(((x - c[o]) * dx + (y - c[o + 1]) * dy) / (dx * dx + dy * dy || 1));
      const vx = c[o] + dx * t - x;
      const vy = c[o + 1] + dy * t - y;
      const square = vx * vx + vy * vy;
      if (square > (REACH + MARGIN) * (REACH + MARGIN)) continue;
      const centre = Math.sqrt(square);
      const hw = c[o + 4] + (c[o + 5] - c[o + 4]) * t;
      const gap = centre - hw;
      const w = list[i] * VALLEY;
      if (gap < out.dE) {
        out.dE = gap;
        out.dC = centre;
        out.vx = vx;
        out.vy = vy;
        out.hw = hw;
        out.open = v[w] + (v[w + 1] - v[w]) * t;
      }
      if (gap > v[w + 3]) continue;
      const allow = c[o + 6] + (c[o + 7] - c[o + 6]) * t + valleyRise(gap, centre, hw, v[w + 2]);
      if (allow < out.allow) out.allow = allow;
    }
    return out;
  }
}

/** The valley's floor and sides above the bed line: a parabola under water, a flood plain, then the slope. */
function valleyRise(gap: number, centre: number, hw: number, slope: number): number {
  if (gap < 0) return -riverDepth(hw) * (1 - (centre / hw) ** 2);
  const plain = 1.5 * hw + 40;
  return 1.2 + 0.02 * Math.min(gap, plain) + slope * Math.max(0, gap - plain);
}
