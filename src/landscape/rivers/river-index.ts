/**
 * Answers what the whole game asks of rivers: the nearest bank, and the valley a point lies in.
 *
 * A theatre's rivers have about a hundred thousand segments, and the terrain asks for every texel. So segments stand
 * in runs of up to eight with a common box, each square of the map lists the runs in reach, and a run is only looked
 * into when its box says that it could change the answer.
 */

import type { Point } from "../../core/geometry.js";
import { asShare } from "../../core/numbers.js";
import { REACH, type River, type RiverSample, riverDepth, VALLEY_SLOPE } from "./river.js";

/** A run is listed this far beyond its valley's reach: no half width exceeds it, world units. */
const MARGIN = 160;
const RUN_LENGTH = 8;
/** Numbers of a vertex: x, y, half width, bed and share of open water. */
const VERTEX = 5;
/**
 * Numbers of a run: its box, widest half width, its valley's slope and reach, and the least that the valley can allow: in
 * the water, and on its slopes but for what they rise from the bank.
 */
const RUN = 9;

export class RiverIndex {
  /** True when it holds no river: test it before asking anything else. */
  readonly empty: boolean;
  private readonly bucket: number;
  /** Every river's vertices, one after the other. */
  private readonly vertex_v: Float64Array;
  /** Each run's figures, its first vertex and its number of segments. */
  private readonly run_r: Float64Array;
  private readonly first_r: Int32Array;
  private readonly segments_r: Uint8Array;
  /** The buckets' grid: its corner and size, and where each one's runs start in `runs`. */
  private left = 0;
  private top = 0;
  private columns = 0;
  private rows = 0;
  private start_b = new Int32Array(1);
  private runs = new Int32Array(0);
  /** Where `sample` last looked, and the run it found nearest there. */
  private lastBucket = -1;
  private lastRun = -1;

  constructor(rivers: readonly River[], bucket = 1000) {
    this.bucket = bucket;
    let vertices = 0;
    let runs = 0;
    for (const { hw } of rivers) {
      vertices += hw.length;
      runs += Math.ceil(Math.max(0, hw.length - 1) / RUN_LENGTH);
    }
    this.empty = runs === 0;
    this.vertex_v = new Float64Array(vertices * VERTEX);
    this.run_r = new Float64Array(runs * RUN);
    this.first_r = new Int32Array(runs);
    this.segments_r = new Uint8Array(runs);
    let vertex = 0;
    let run = 0;
    for (const river of rivers) {
      this.addVertices(river, vertex);
      for (let i = 0; i + 1 < river.hw.length; i += RUN_LENGTH)
        this.addRun(run++, river, vertex + i, Math.min(RUN_LENGTH, river.hw.length - 1 - i));
      vertex += river.hw.length;
    }
    if (!this.empty) this.fillBuckets();
  }

  private addVertices({ pts, hw, bed, open }: River, first: number): void {
    for (let i = 0, o = first * VERTEX; i < hw.length; i++, o += VERTEX) {
      this.vertex_v[o] = pts[2 * i];
      this.vertex_v[o + 1] = pts[2 * i + 1];
      this.vertex_v[o + 2] = hw[i];
      this.vertex_v[o + 3] = bed[i];
      this.vertex_v[o + 4] = open ? open[i] : 0;
    }
  }

  private addRun(run: number, river: River, first: number, segments: number): void {
    const { vertex_v, run_r } = this;
    let x0 = Infinity;
    let y0 = Infinity;
    let x1 = -Infinity;
    let y1 = -Infinity;
    let widest = 0;
    let lowest = Infinity;
    for (let o = first * VERTEX; o <= (first + segments) * VERTEX; o += VERTEX) {
      x0 = Math.min(x0, vertex_v[o]);
      y0 = Math.min(y0, vertex_v[o + 1]);
      x1 = Math.max(x1, vertex_v[o]);
      y1 = Math.max(y1, vertex_v[o + 1]);
      widest = Math.max(widest, vertex_v[o + 2]);
      lowest = Math.min(lowest, vertex_v[o + 3]);
    }
    const o = run * RUN;
    run_r[o] = x0;
    run_r[o + 1] = y0;
    run_r[o + 2] = x1;
    run_r[o + 3] = y1;
    run_r[o + 4] = widest;
    run_r[o + 5] = river.vslope ?? VALLEY_SLOPE;
    run_r[o + 6] = river.vreach ?? REACH;
    run_r[o + 7] = lowest - riverDepth(widest);
    run_r[o + 8] = lowest - run_r[o + 5] * plainWidth(widest);
    this.first_r[run] = first;
    this.segments_r[run] = segments;
  }

  /** Lists every run in the buckets that its box, grown by its reach, touches: counted first, then filled in. */
  private fillBuckets(): void {
    const { run_r } = this;
    let right = -Infinity;
    let bottom = -Infinity;
    this.left = Infinity;
    this.top = Infinity;
    for (let o = 0; o < run_r.length; o += RUN) {
      this.left = Math.min(this.left, this.cell(run_r[o] - REACH));
      this.top = Math.min(this.top, this.cell(run_r[o + 1] - REACH));
      right = Math.max(right, this.cell(run_r[o + 2] + REACH));
      bottom = Math.max(bottom, this.cell(run_r[o + 3] + REACH));
    }
    this.columns = right - this.left + 1;
    this.rows = bottom - this.top + 1;
    const start_b = new Int32Array(this.columns * this.rows + 1);
    this.start_b = start_b;
    this.eachListing((bucket) => start_b[bucket + 1]++);
    for (let b = 1; b < start_b.length; b++) start_b[b] += start_b[b - 1];
    const next_b = start_b.slice();
    this.runs = new Int32Array(start_b[start_b.length - 1]);
    this.eachListing((bucket, run) => {
      this.runs[next_b[bucket]++] = run;
    });
  }

  private eachListing(visit: (bucket: number, run: number) => void): void {
    const { run_r } = this;
    for (let run = 0, o = 0; o < run_r.length; run++, o += RUN) {
      const grown = Math.min(REACH, run_r[o + 6] + MARGIN);
      const x0 = this.cell(run_r[o] - grown) - this.left;
      const x1 = this.cell(run_r[o + 2] + grown) - this.left;
      const y1 = this.cell(run_r[o + 3] + grown) - this.top;
      for (let y = this.cell(run_r[o + 1] - grown) - this.top; y <= y1; y++)
        for (let x = x0; x <= x1; x++) visit(y * this.columns + x, run);
    }
  }

  private cell(v: number): number {
    return Math.floor(v / this.bucket);
  }

  /** The bucket that holds a point, −1 outside the grid. */
  private bucketAt(x: number, y: number): number {
    const column = this.cell(x) - this.left;
    const row = this.cell(y) - this.top;
    return column >= 0 && row >= 0 && column < this.columns && row < this.rows
      ? row * this.columns + column
      : -1;
  }

  /** The least that a point's distance to a run's bank can be. */
  private leastGap(run: number, x: number, y: number): number {
    const { run_r } = this;
    const o = run * RUN;
    const dx = Math.max(run_r[o] - x, 0, x - run_r[o + 2]);
    const dy = Math.max(run_r[o + 1] - y, 0, y - run_r[o + 3]);
    return Math.sqrt(dx * dx + dy * dy) - run_r[o + 4];
  }

  /** True when one of a run's banks lies closer to a point than `radius`. */
  private isWithin(run: number, x: number, y: number, radius: number): boolean {
    const { vertex_v: v } = this;
    if (this.leastGap(run, x, y) >= radius) return false;
    let o = this.first_r[run] * VERTEX;
    for (let left = this.segments_r[run]; left > 0; left--, o += VERTEX) {
      const dx = v[o + 5] - v[o];
      const dy = v[o + 6] - v[o + 1];
      const t = asShare(((x - v[o]) * dx + (y - v[o + 1]) * dy) / (dx * dx + dy * dy || 1));
      const vx = v[o] + dx * t - x;
      const vy = v[o + 1] + dy * t - y;
      if (Math.sqrt(vx * vx + vy * vy) - (v[o + 2] + (v[o + 7] - v[o + 2]) * t) < radius) return true;
    }
    return false;
  }

  /** True when some bank lies closer than `radius`, however large that is. */
  anyWithin(x: number, y: number, radius: number): boolean {
    const { start_b, runs } = this;
    const around = Math.max(0, radius);
    const x0 = Math.max(0, this.cell(x - around) - this.left);
    const x1 = Math.min(this.columns - 1, this.cell(x + around) - this.left);
    const y1 = Math.min(this.rows - 1, this.cell(y + around) - this.top);
    for (let row = Math.max(0, this.cell(y - around) - this.top); row <= y1; row++)
      for (let bucket = row * this.columns + x0; bucket <= row * this.columns + x1; bucket++)
        for (let k = start_b[bucket]; k < start_b[bucket + 1]; k++)
          if (this.isWithin(runs[k], x, y, radius)) return true;
    return false;
  }

  /** Distance to the nearest bank: negative in the water, `REACH` at most. */
  bankDistance(x: number, y: number): number {
    return this.sample(x, y).dE;
  }

  /** True for a point in the water. */
  covers(at: Readonly<Point>): boolean {
    return this.anyWithin(at.x, at.y, 0);
  }

  /** The nearest river, and the highest ground that any valley in reach allows. */
  sample(x: number, y: number): RiverSample {
    const found: RiverSample = { dE: REACH, vx: 0, vy: 0, dC: REACH, hw: 0, open: 0, allow: Infinity };
    const bucket = this.bucketAt(x, y);
    if (bucket < 0) return found;
    const { runs } = this;
    const end = this.start_b[bucket + 1];
    // The run that was nearest to the last point rules most of the others out.
    if (bucket !== this.lastBucket) this.lastRun = -1;
    const first = this.lastRun;
    this.lastBucket = bucket;
    if (first >= 0) this.sampleRun(first, x, y, found);
    for (let k = this.start_b[bucket]; k < end; k++) {
      const run = runs[k];
      if (run === first || !this.matters(run, x, y, found)) continue;
      const before = found.dE;
      this.sampleRun(run, x, y, found);
      if (found.dE < before) this.lastRun = run;
    }
    return found;
  }

  /** True when a run may be nearer than the nearest so far, or its valley lower. */
  private matters(run: number, x: number, y: number, { dE, allow }: RiverSample): boolean {
    const { run_r } = this;
    const o = run * RUN;
    const gap = this.leastGap(run, x, y);
    if (gap < dE) return true;
    return gap <= run_r[o + 6] && (gap <= 0 ? run_r[o + 7] : run_r[o + 8] + run_r[o + 5] * gap) < allow;
  }

  /** Notes what of a run is nearer than the nearest so far, and what of its valley lower. */
  private sampleRun(run: number, x: number, y: number, found: RiverSample): void {
    const { vertex_v: v } = this;
    const slope = this.run_r[run * RUN + 5];
    const reach = this.run_r[run * RUN + 6];
    let o = this.first_r[run] * VERTEX;
    for (let left = this.segments_r[run]; left > 0; left--, o += VERTEX) {
      const dx = v[o + 5] - v[o];
      const dy = v[o + 6] - v[o + 1];
      const t = asShare(((x - v[o]) * dx + (y - v[o + 1]) * dy) / (dx * dx + dy * dy || 1));
      const vx = v[o] + dx * t - x;
      const vy = v[o + 1] + dy * t - y;
      const centre = Math.sqrt(vx * vx + vy * vy);
      const hw = v[o + 2] + (v[o + 7] - v[o + 2]) * t;
      const gap = centre - hw;
      if (gap < found.dE) {
        found.dE = gap;
        found.dC = centre;
        found.vx = vx;
        found.vy = vy;
        found.hw = hw;
        found.open = v[o + 4] + (v[o + 9] - v[o + 4]) * t;
      }
      if (gap > reach) continue;
      const allow = v[o + 3] + (v[o + 8] - v[o + 3]) * t + valleyRise(gap, centre, hw, slope);
      if (allow < found.allow) found.allow = allow;
    }
  }
}

/** Width of the flood plain beside a river. */
function plainWidth(hw: number): number {
  return 1.5 * hw + 40;
}

/** The valley's floor and sides above the bed line: a parabola under water, a flood plain, then the slope. */
function valleyRise(gap: number, centre: number, hw: number, slope: number): number {
  if (gap < 0) return -riverDepth(hw) * (1 - (centre / hw) ** 2);
  const plain = plainWidth(hw);
  return 1.2 + 0.02 * Math.min(gap, plain) + slope * Math.max(0, gap - plain);
}
