/** The fourth mission's mountain wall: a core that nothing crosses but through its passes, and wide flanks. */

import type { Point } from "../../core/geometry.js";
import { noisePoints } from "../ground/ground-row.js";

import { noise, ridgedAt } from "../ground/noise.js";
import { smooth } from "../ground/smooth.js";
import { Relief, type Spine } from "./relief.js";
import type { WallPass, WallProfile, WallSide } from "./wall-profile.js";

/** A pass's middle on the spine, with the spine's direction there. */
export interface PassPoint extends Point {
  ux: number;
  uy: number;
  kind: WallPass["kind"];
  half: number;
}

/** From the core's line to where the flanks' own fall begins, world units. */
const CORE_TO_FLANK = 220;
/** The widest core and flank together, and a little more. */
const REACH = 27_720;
/** The flanks' height where they meet the core. */
const FLANK_H = 355;
/** Segments are found by columns of this width when asking which side a point is on. */
const COLUMN = 2000;
/** Halvings of a line in search of its crossing with the spine. */
const HALVINGS = 14;

export class MountainWall extends Relief {
  readonly kind = "wall";
  /** The river pass first, then the two high ones. */
  readonly passes: readonly WallPass[];
  /** Each pass's middle, in the same order. */
  readonly passPoints: readonly PassPoint[];
  /** The side index that faces south. */
  readonly southSide: WallSide;
  /** The river's way through its pass, from south to north, a point every 1,000 units. */
  riverPath: readonly Point[] = [];
  private readonly columns = new Map<number, number[]>();
  /** The noise that cuts its slopes. */
  private readonly points = noisePoints();

  constructor(
    spine: Spine,
    private readonly profile: WallProfile,
    private readonly seed: number,
  ) {
    super(spine, REACH);
    this.passes = profile.passes;
    this.southSide = profile.southSide;
    this.passPoints = this.passes.map(({ s, kind, half }) => ({ ...this.pointAt(s), kind, half }));
    const { pts } = this;
    for (let k = 0; k + 3 < pts.length; k += 2) {
      const last = Math.floor(Math.max(pts[k], pts[k + 2]) / COLUMN);
      for (let c = Math.floor(Math.min(pts[k], pts[k + 2]) / COLUMN); c <= last; c++) {
        const list = this.columns.get(c);
        if (list) list.push(k);
        else this.columns.set(c, [k]);
      }
    }
  }

  /** The whole range on either side of the spine. */
  halfWidth(s: number): number {
    return this.profile.coreW(s) + CORE_TO_FLANK + this.profile.flankW(s);
  }

  /** The crest's height, before any pass's saddle. */
  crestH(s: number): number {
    return this.profile.crestH(s);
  }

  /** The core's half width, the wider side's; 0 in a pass's gap. */
  coreHalf(s: number): number {
    return this.profile.coreHalf(s);
  }

  /** The same on one side: 0 for the side that `at` reports as +1, 1 for the other. */
  coreSide(s: number, side: WallSide): number {
    return this.profile.coreSide(s, side);
  }

  blocked(x: number, y: number): boolean {
    return this.near(x, y, 0);
  }

  near(x: number, y: number, margin: number): boolean {
    const { k, d, s, side } = this.at(x, y);
    return k >= 0 && d < this.coreSide(s, side > 0 ? 0 : 1) + margin;
  }

  extra(x: number, y: number): number {
    const { k, d, s: nearest, side: toward } = this.at(x, y);
    if (k < 0) return 0;
    const { profile } = this;
    // Out from the core the range's shape must not leap where the nearest point of the spine does.
    const s = nearest + (this.abeam(x, y) - nearest) * smooth(0, 2500, d);
    const core = profile.coreHalf(s);
    const flank = profile.flankW(s);
    if (d >= core + CORE_TO_FLANK + flank) return 0;
    const pass = profile.passNear(s);
    const saddle = profile.saddle(s, pass);
    const out = Math.max(0, (d - core - CORE_TO_FLANK) / flank);
    // The flanks lie lower along the way through a pass.
    const way = 1 - 0.75 * saddle * Math.exp(-((d / 6000) ** 2));
    const h = FLANK_H * (1 - Math.min(1, out)) ** 1.1 * (0.5 + 0.5 * this.crests(x / 3400, y / 3400)) * way;

    const side = toward > 0 ? 0 : 1;
    const crest = profile.crestH(s);
    const share = d / profile.reach(s, side, crest);
    if (share >= 1) return h;
    // Spurs and gullies run down the face: long across the range, short along it.
    const gullies = 1 - this.crests((0.9 * s + 5000 * side) / 1500, (0.35 * d) / 1500);
    const top = crest * (1 - saddle) + pass.level * saddle;
    return Math.max(h, profile.faceH(top, side, share) * (1 - 0.34 * smooth(0.05, 0.6, share) * gullies));
  }

  /** Sharp crests, 0 to 1, bent so that they run on unevenly. */
  private crests(x: number, y: number): number {
    const bend = 0.5 * noise(0.4 * x, 0.4 * y, this.seed + 1);
    this.points.u_k[0] = x + bend;
    this.points.v_k[0] = y - bend;
    ridgedAt(this.points, 1, 3, this.seed);
    return this.points.noise_k[0];
  }

  /** 1 south of the spine, −1 north of it: it runs past both map edges and so splits the map. */
  sideAt(x: number, y: number): 1 | -1 {
    const { pts } = this;
    const list = this.columns.get(Math.floor(x / COLUMN));
    let south = false;
    if (list)
      for (let i = 0; i < list.length; i++) {
        const k = list[i];
        const ax = pts[k];
        const bx = pts[k + 2];
        if (ax <= x === bx <= x) continue;
        if (pts[k + 1] + ((pts[k + 3] - pts[k + 1]) * (x - ax)) / (bx - ax) < y) south = !south;
      }
    return south ? 1 : -1;
  }

  /** True when a straight line crosses the core, not through a pass's gap. */
  losBlocked(ax: number, ay: number, bx: number, by: number): boolean {
    const from = this.sideAt(ax, ay);
    if (this.sideAt(bx, by) === from) return false;
    let t0 = 0;
    let t1 = 1;
    for (let halving = 0; halving < HALVINGS; halving++) {
      const t = (t0 + t1) / 2;
      if (this.sideAt(ax + (bx - ax) * t, ay + (by - ay) * t) === from) t0 = t;
      else t1 = t;
    }
    const t = (t0 + t1) / 2;
    const { k, s } = this.at(ax + (bx - ax) * t, ay + (by - ay) * t);
    return k < 0 || this.coreHalf(s) > 0;
  }
}
