/**
 * The mountain wall's shape along its spine: the crest with its peaks and cols, the two faces, the width of the
 * impassable core and the passes through it. Side 0 is the one that the spine's queries report as +1.
 */

import { addToList } from "../../core/keyed-lists.js";
import type { SeededRandom } from "../../core/seeded-random.js";
import { ROW_POINTS } from "../ground/ground-row.js";
import { type LineNoise, spineNoise } from "../noise/line-noise.js";
import { smooth } from "../noise/smooth.js";

/** A gap in the core, `half` being half its length along the spine and `level` the saddle's height. */
export interface WallPass {
  s: number;
  half: number;
  level: number;
  kind: "river" | "high";
}

export type WallSide = 0 | 1;

/** A summit on the crest, by arc length. */
interface Peak {
  s: number;
  height: number;
  radius: number;
  /** One of the few great ones, not one of the many small summits. */
  big: boolean;
}

/** The core ends where a face has come down to this height; the tree line lies just under it. */
const CORE_EDGE_H = 450;
const LEAST_CORE = 600;
const WIDEST_FLANK = 24_000;
/** The crest's usual height, which the faces' reach is given for. */
const CREST = 1180;
/** How steeply the faces curve: the south one is straighter and narrower. */
const SOUTH_CURVE = 1.1;
const NORTH_CURVE = 1.45;
const SOUTH_REACH = 0.65;
/** Peaks are found by stretches of the spine this long, core widths in a table of this step, world units. */
const PEAK_BUCKET = 4000;
const CORE_STEP = 100;
/** The flanks' width follows the core's averaged over this much to either side, world units. */
const FLANK_WINDOW = 5000;

/** The noises and peaks that a wall is drawn from, in the order of the stream. */
export class WallNoise {
  readonly flank: LineNoise;
  private readonly crest: readonly LineNoise[];
  private readonly face: readonly LineNoise[];
  private readonly face2: readonly LineNoise[];
  private readonly peaks_b = new Map<number, Peak[]>();
  private readonly noise_i = new Float64Array(ROW_POINTS);

  constructor(random: SeededRandom, length: number) {
    const along = (spacing: number): LineNoise => spineNoise(random, spacing, length);
    this.flank = along(21_000);
    this.crest = [14_000, 4000, 1100, 9000].map(along);
    this.face = [7000, 7000].map(along);
    this.face2 = [2400, 2400].map(along);
    for (let s = random.range(0, 3000); s < length; s += random.range(2500, 5000))
      this.addPeak({ s, height: random.range(100, 320), radius: random.range(800, 1500), big: false });
    for (let s = random.range(0, 12_000); s < length; s += random.range(9000, 22_000))
      this.addPeak({ s, height: random.range(1700, 2300), radius: random.range(2600, 4200), big: true });
  }

  private addPeak(peak: Peak): void {
    const last = Math.floor((peak.s + peak.radius) / PEAK_BUCKET);
    for (let b = Math.floor((peak.s - peak.radius) / PEAK_BUCKET); b <= last; b++)
      addToList(this.peaks_b, b, peak);
  }

  /** The crest's heights, `toPass_i` being the ways along it to the nearest pass: no great peak stands right beside one. */
  crestAlong(s_i: Float64Array, toPass_i: Float64Array, count: number, crest_i: Float64Array): void {
    const { noise_i } = this;
    const [long, middle, short, cols] = this.crest;
    long.along(s_i, count, noise_i);
    for (let i = 0; i < count; i++) crest_i[i] = CREST + 280 * noise_i[i];
    middle.along(s_i, count, noise_i);
    for (let i = 0; i < count; i++) crest_i[i] += 130 * noise_i[i];
    short.along(s_i, count, noise_i);
    for (let i = 0; i < count; i++) crest_i[i] += 55 * noise_i[i];
    cols.along(s_i, count, noise_i);
    for (let i = 0; i < count; i++) {
      crest_i[i] -= 480 * smooth(0.15, 0.7, noise_i[i]);
      const peaks = this.peaks_b.get(Math.floor(s_i[i] / PEAK_BUCKET));
      if (!peaks) continue;
      let h = crest_i[i];
      let great = 0;
      for (let p = 0; p < peaks.length; p++) {
        const peak = peaks[p];
        const near = 1 - Math.abs(s_i[i] - peak.s) / peak.radius;
        if (near <= 0) continue;
        if (peak.big) {
          const share = near ** 1.15;
          great = Math.max(great, peak.height * share + h * (1 - share));
        } else h += peak.height * near ** 1.6;
      }
      crest_i[i] = great > h ? h + (great - h) * smooth(4000, 9000, toPass_i[i]) : h;
    }
  }

  /** How much a side's face reaches out, as a sum of its own noises. */
  reachAlong(side: number, s_i: Float64Array, count: number, reach_i: Float64Array): void {
    const { noise_i } = this;
    this.face[side].along(s_i, count, noise_i);
    for (let i = 0; i < count; i++) reach_i[i] = 2700 + 1300 * noise_i[i];
    this.face2[side].along(s_i, count, noise_i);
    for (let i = 0; i < count; i++) reach_i[i] += 500 * noise_i[i];
  }
}

const row = (): Float64Array => new Float64Array(ROW_POINTS);

/** Cuts the wall across at up to a row's number of places at once: whoever shapes ground asks for whole rows. */
export class WallProfile {
  /** Arc lengths of the cuts: to be filled in before anything else is asked for. */
  readonly s_i = row();
  /** The core's half width, how much further the flanks reach, and the crest's height before any pass. */
  readonly core_i = row();
  readonly flank_i = row();
  readonly crest_i = row();
  /** How far a side's face reaches from the crest. */
  readonly reach_i = row();
  /** How far into a pass's saddle a cut lies, 1 in its middle and 0 a little way past its gap, and that saddle's height. */
  readonly saddle_i = row();
  readonly level_i = row();
  private readonly toPass_i = row();

  /** The core's half width on each side, every `CORE_STEP` along the spine, before any pass. */
  private readonly core_s: readonly [Float32Array, Float32Array];
  /** The wider side's, averaged over some way: the flanks don't follow every peak. */
  private readonly broad_s: Float32Array;

  constructor(
    private readonly noise: WallNoise,
    readonly passes: readonly WallPass[],
    readonly southSide: WallSide,
    length: number,
  ) {
    const entries = Math.ceil(length / CORE_STEP) + 2;
    this.core_s = [new Float32Array(entries), new Float32Array(entries)];
    for (let from = 0; from < entries; from += ROW_POINTS) {
      const count = Math.min(ROW_POINTS, entries - from);
      for (let i = 0; i < count; i++) this.s_i[i] = (from + i) * CORE_STEP;
      this.findCrests(count);
      for (let side = 0; side < 2; side++) {
        this.findReach(side, count);
        for (let i = 0; i < count; i++) {
          const crest = this.crest_i[i];
          const share = crest > CORE_EDGE_H ? 1 - (CORE_EDGE_H / crest) ** (1 / this.curve(side)) : 0;
          this.core_s[side][from + i] = Math.max(LEAST_CORE, this.reach_i[i] * share);
        }
      }
    }
    const wider_s = this.core_s[0].map((width, i) => Math.max(width, this.core_s[1][i]));
    this.broad_s = runningMean(wider_s, FLANK_WINDOW / CORE_STEP);
  }

  /** Finds the core, the flanks and the saddles of the first `count` cuts. */
  findWidths(count: number): void {
    const { s_i, core_i, flank_i, saddle_i, level_i } = this;
    this.noise.flank.along(s_i, count, flank_i);
    for (let i = 0; i < count; i++) {
      const s = s_i[i];
      const width = this.coreW(s);
      const pass = this.passNear(s);
      core_i[i] = roundEnd(s, width, pass);
      flank_i[i] = Math.min(WIDEST_FLANK, 2 * lookUp(this.broad_s, s) * (5 + flank_i[i]));
      saddle_i[i] = 1 - smooth(0.5 * pass.half, pass.half + 1.3 * width, Math.abs(s - pass.s));
      level_i[i] = pass.level;
    }
  }

  /** Finds how high the crest is in the first `count` cuts. */
  findCrests(count: number): void {
    for (let i = 0; i < count; i++) this.toPass_i[i] = Math.abs(this.s_i[i] - this.passNear(this.s_i[i]).s);
    this.noise.crestAlong(this.s_i, this.toPass_i, count, this.crest_i);
  }

  /** Finds how far one side's face reaches in the first `count` cuts, once their crests are known. */
  findReach(side: number, count: number): void {
    const { crest_i, reach_i } = this;
    const narrower = side === this.southSide ? SOUTH_REACH : 1;
    this.noise.reachAlong(side, this.s_i, count, reach_i);
    for (let i = 0; i < count; i++)
      reach_i[i] = narrower * Math.max(1800, reach_i[i] * (0.55 + (0.45 * crest_i[i]) / CREST));
  }

  /** The pass nearest to an arc length; of equally near ones the first. */
  private passNear(s: number): WallPass {
    let nearest = this.passes[0];
    for (let i = 1; i < this.passes.length; i++)
      if (Math.abs(s - this.passes[i].s) < Math.abs(s - nearest.s)) nearest = this.passes[i];
    return nearest;
  }

  /** True in a pass's gap, where the wall has no core. */
  isInGap({ s }: { readonly s: number }): boolean {
    const pass = this.passNear(s);
    return Math.abs(s - pass.s) <= pass.half;
  }

  /** The exponent by which a face falls from the crest to its foot. */
  curve(side: number): number {
    return side === this.southSide ? SOUTH_CURVE : NORTH_CURVE;
  }

  /** The wider side's core as if there were no pass. */
  private coreW(s: number): number {
    return Math.max(lookUp(this.core_s[0], s), lookUp(this.core_s[1], s));
  }

  /** The core's half width, the wider side's; 0 in a pass's gap. */
  coreHalf(s: number): number {
    return roundEnd(s, this.coreW(s), this.passNear(s));
  }

  /** The same on one side. */
  coreSide(s: number, side: WallSide): number {
    return roundEnd(s, lookUp(this.core_s[side], s), this.passNear(s));
  }
}

/** The core closes towards each pass in a quarter circle, and is nothing in the gap. */
function roundEnd(s: number, width: number, pass: WallPass): number {
  const past = Math.abs(s - pass.s) - pass.half;
  if (past <= 0) return 0;
  return past >= width ? width : Math.sqrt(width * width - (width - past) ** 2);
}

/** A table's value at an arc length, mixed from the entries either side of it. */
function lookUp(table_s: Float32Array, s: number): number {
  const at = Math.max(0, s) / CORE_STEP;
  const i = Math.min(table_s.length - 2, Math.floor(at));
  return table_s[i] + (table_s[i + 1] - table_s[i]) * (at - i);
}

function runningMean(table_s: Float32Array, window: number): Float32Array {
  const sums = new Float64Array(table_s.length + 1);
  for (let i = 0; i < table_s.length; i++) sums[i + 1] = sums[i] + table_s[i];
  return table_s.map((_, i) => {
    const from = Math.max(0, i - window);
    const to = Math.min(table_s.length, i + window + 1);
    return (sums[to] - sums[from]) / (to - from);
  });
}
