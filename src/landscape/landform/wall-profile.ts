/**
 * The mountain wall's shape along its spine: the crest with its peaks and cols, the two faces, the width of the
 * impassable core and the passes through it. Side 0 is the one that the spine's queries report as +1.
 */

import type { SeededRandom } from "../../core/seeded-random.js";
import { type LineNoise, spineNoise } from "../ground/line-noise.js";
import { smooth, unit } from "../ground/smooth.js";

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
    for (let b = Math.floor((peak.s - peak.radius) / PEAK_BUCKET); b <= last; b++) {
      const list = this.peaks_b.get(b);
      if (list) list.push(peak);
      else this.peaks_b.set(b, [peak]);
    }
  }

  /** The crest's height, `toPass` being the way along it to the nearest pass: no great peak stands right beside one. */
  crestH(s: number, toPass: number): number {
    const [long, middle, short, cols] = this.crest;
    let h = CREST + 280 * long(s) + 130 * middle(s) + 55 * short(s) - 480 * smooth(0.15, 0.7, cols(s));
    let great = 0;
    const peaks = this.peaks_b.get(Math.floor(s / PEAK_BUCKET));
    if (peaks)
      for (let i = 0; i < peaks.length; i++) {
        const peak = peaks[i];
        const near = 1 - Math.abs(s - peak.s) / peak.radius;
        if (near <= 0) continue;
        if (peak.big) {
          const share = near ** 1.15;
          great = Math.max(great, peak.height * share + h * (1 - share));
        } else h += peak.height * near ** 1.6;
      }
    return great > h ? h + (great - h) * smooth(4000, 9000, toPass) : h;
  }

  /** How much a side's face reaches out, as a sum of its own noises. */
  faceReach(s: number, side: WallSide): number {
    return 2700 + 1300 * this.face[side](s) + 500 * this.face2[side](s);
  }
}

export class WallProfile {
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
    for (let i = 0; i < entries; i++) {
      const crest = this.crestH(i * CORE_STEP);
      for (const side of [0, 1] as const) {
        const share = crest > CORE_EDGE_H ? 1 - (CORE_EDGE_H / crest) ** (1 / this.curve(side)) : 0;
        this.core_s[side][i] = Math.max(LEAST_CORE, this.reach(i * CORE_STEP, side, crest) * share);
      }
    }
    const wider_s = this.core_s[0].map((width, i) => Math.max(width, this.core_s[1][i]));
    this.broad_s = runningMean(wider_s, FLANK_WINDOW / CORE_STEP);
  }

  /** The pass nearest to an arc length; of equally near ones the first. */
  passNear(s: number): WallPass {
    let nearest = this.passes[0];
    for (let i = 1; i < this.passes.length; i++)
      if (Math.abs(s - this.passes[i].s) < Math.abs(s - nearest.s)) nearest = this.passes[i];
    return nearest;
  }

  crestH(s: number): number {
    return this.noise.crestH(s, Math.abs(s - this.passNear(s).s));
  }

  /** The exponent by which a face falls from the crest to its foot. */
  curve(side: WallSide): number {
    return side === this.southSide ? SOUTH_CURVE : NORTH_CURVE;
  }

  /** How far from a crest of the given height a face comes down to nothing. */
  reach(s: number, side: WallSide, crest: number): number {
    const full = Math.max(1800, this.noise.faceReach(s, side) * (0.55 + (0.45 * crest) / CREST));
    return side === this.southSide ? full * SOUTH_REACH : full;
  }

  /** A side's core width as if there were no pass. */
  private coreWidth(s: number, side: WallSide): number {
    return lookUp(this.core_s[side], s);
  }

  /** The same of the wider side. */
  coreW(s: number): number {
    return Math.max(this.coreWidth(s, 0), this.coreWidth(s, 1));
  }

  /** The core closes towards each pass in a quarter circle, and is nothing in the gap. */
  private roundEnd(s: number, width: number): number {
    const pass = this.passNear(s);
    const past = Math.abs(s - pass.s) - pass.half;
    if (past <= 0) return 0;
    return past >= width ? width : Math.sqrt(width * width - (width - past) ** 2);
  }

  coreHalf(s: number): number {
    return this.roundEnd(s, this.coreW(s));
  }

  coreSide(s: number, side: WallSide): number {
    return this.roundEnd(s, this.coreWidth(s, side));
  }

  flankW(s: number): number {
    return Math.min(WIDEST_FLANK, 2 * lookUp(this.broad_s, s) * (5 + this.noise.flank(s)));
  }

  /** How far into a pass's saddle an arc length lies: 1 in its middle, 0 a little way past its gap. */
  saddle(s: number, pass: WallPass): number {
    return 1 - smooth(0.5 * pass.half, pass.half + 1.3 * this.coreW(s), Math.abs(s - pass.s));
  }

  /** A face's height at `share` of its reach from the crest. */
  faceH(crest: number, side: WallSide, share: number): number {
    return crest * (1 - unit(share)) ** this.curve(side);
  }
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
