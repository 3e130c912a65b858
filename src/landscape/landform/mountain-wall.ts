/** The fourth mission's mountain wall: a core that nothing crosses but through its passes, and wide flanks. */

import type { Point } from "../../core/geometry.js";
import { addToList } from "../../core/keyed-lists.js";
import { noisePoints, type PointRow, ROW_POINTS } from "../ground/ground-row.js";
import { noiseAt, type Octaves, ridgedAt } from "../noise/noise.js";
import { smooth } from "../noise/smooth.js";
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
/** No face reaches farther than this from the spine, however high its peak. */
const WIDEST_FACE = 8000;
/** The flanks' height where they meet the core. */
const FLANK_H = 355;
/** How long a spur's bends are on its way down, and how far they swing, world units. */
const BEND = 750;
const SWING = 300;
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
  private readonly noise: Octaves;
  /** The noise that cuts its slopes, and where its points lay before they were bent. */
  private readonly crests = noisePoints();
  private readonly straightU_k = new Float64Array(ROW_POINTS);
  private readonly straightV_k = new Float64Array(ROW_POINTS);
  /** Of a row's points near the spine: how far down its face each lies, 0 at the crest to 1 at the foot, and what it adds. */
  private readonly share_k = new Float64Array(ROW_POINTS);
  private readonly extra_k = new Float64Array(ROW_POINTS);

  constructor(
    spine: Spine,
    private readonly profile: WallProfile,
    seed: number,
  ) {
    super(spine, REACH);
    this.noise = { octaves: 3, seed };
    this.passes = profile.passes;
    this.southSide = profile.southSide;
    this.passPoints = this.passes.map(({ s, kind, half }) => ({ ...this.pointAt(s), kind, half }));
    const { pts } = this;
    for (let k = 0; k + 3 < pts.length; k += 2) {
      const last = Math.floor(Math.max(pts[k], pts[k + 2]) / COLUMN);
      for (let c = Math.floor(Math.min(pts[k], pts[k + 2]) / COLUMN); c <= last; c++)
        addToList(this.columns, c, k);
    }
  }

  /** The core's half width, the wider side's; 0 in a pass's gap. */
  coreHalf(s: number): number {
    return this.profile.coreHalf(s);
  }

  /** The same on one side: 0 for the side that `at` reports as +1, 1 for the other. */
  coreSide(s: number, side: WallSide): number {
    return this.profile.coreSide(s, side);
  }

  blocked({ x, y }: Readonly<Point>): boolean {
    return this.near(x, y, 0);
  }

  near(x: number, y: number, margin: number): boolean {
    return (
      this.findPoint(x, y) && this.d_k[0] < this.coreSide(this.s_k[0], this.side_k[0] > 0 ? 0 : 1) + margin
    );
  }

  extraAlong(row: PointRow, origin: Point, extra_i: Float64Array, isDrawn = false): void {
    extra_i.fill(0, 0, row.count);
    const near = this.findNearest(row, origin);
    if (near === 0) return;
    const { i_k, x_k, s_k, d_k, extra_k, profile, y } = this;
    let nearest = Infinity;
    for (let k = 0; k < near; k++) {
      // Out from the core the range's shape must not leap where the nearest point of the spine does.
      const s = isDrawn ? this.spreadAlong(k) : s_k[k];
      profile.s_i[k] = s + (this.abeam(x_k[k], y) - s) * smooth(0, 2500, d_k[k]);
      nearest = Math.min(nearest, d_k[k]);
    }
    profile.findWidths(near);
    this.raiseFlanks(near);
    if (nearest < WIDEST_FACE) {
      if (isDrawn) this.bendSpurs(near);
      this.raiseFaces(near);
    }
    for (let k = 0; k < near; k++) extra_i[i_k[k]] = extra_k[k];
  }

  private raiseFlanks(near: number): void {
    const { y, x_k, d_k, extra_k, crests } = this;
    const { core_i, flank_i, saddle_i } = this.profile;
    const { i_k, u_k, v_k, noise_k } = crests;
    extra_k.fill(0, 0, near);
    let n = 0;
    for (let k = 0; k < near; k++) {
      if (d_k[k] >= core_i[k] + CORE_TO_FLANK + flank_i[k]) continue;
      i_k[n] = k;
      u_k[n] = x_k[k] / 3400;
      v_k[n++] = y / 3400;
    }
    this.findCrests(n);
    for (let f = 0; f < n; f++) {
      const k = i_k[f];
      const d = d_k[k];
      const out = Math.max(0, (d - core_i[k] - CORE_TO_FLANK) / flank_i[k]);
      // The flanks lie lower along the way through a pass.
      const way = 1 - 0.75 * saddle_i[k] * Math.exp(-((d / 6000) ** 2));
      extra_k[k] = FLANK_H * (1 - Math.min(1, out)) ** 1.1 * (0.5 + 0.5 * noise_k[f]) * way;
    }
  }

  /** A summit's edge would run dead straight from the crest to the foot, with light on one side and shade on the other. */
  private bendSpurs(near: number): void {
    const { x_k, y, crests, profile } = this;
    const { u_k, v_k, noise_k } = crests;
    for (let k = 0; k < near; k++) {
      u_k[k] = x_k[k] / BEND;
      v_k[k] = y / BEND;
    }
    noiseAt(crests, near, this.noise, 1);
    for (let k = 0; k < near; k++) profile.s_i[k] += SWING * noise_k[k];
  }

  /** Raises the faces within the flanks. */
  private raiseFaces(near: number): void {
    const { d_k, side_k, share_k, extra_k, crests, profile } = this;
    const { s_i, crest_i, reach_i, saddle_i, level_i } = profile;
    const { i_k, u_k, v_k, noise_k } = crests;
    profile.findCrests(near);
    for (let side = 0; side < 2; side++) {
      profile.findReach(side, near);
      let n = 0;
      for (let k = 0; k < near; k++) {
        share_k[k] = d_k[k] / reach_i[k];
        if (share_k[k] >= 1 || extra_k[k] === 0 || side_k[k] > 0 !== (side === 0)) continue;
        // Spurs and gullies run down the face: long across the range, short along it.
        i_k[n] = k;
        u_k[n] = (0.9 * s_i[k] + 5000 * side) / 1500;
        v_k[n++] = (0.35 * d_k[k]) / 1500;
      }
      this.findCrests(n);
      for (let f = 0; f < n; f++) {
        const k = i_k[f];
        const top = crest_i[k] * (1 - saddle_i[k]) + level_i[k] * saddle_i[k];
        const face = top * (1 - share_k[k]) ** profile.curve(side);
        const gullies = 0.34 * smooth(0.05, 0.6, share_k[k]) * (1 - noise_k[f]);
        extra_k[k] = Math.max(extra_k[k], face * (1 - gullies));
      }
    }
  }

  /** Fills in sharp crests, 0 to 1, at the first `count` points, bent so that they run on unevenly. */
  private findCrests(count: number): void {
    const { crests, straightU_k, straightV_k } = this;
    const { u_k, v_k, noise_k } = crests;
    straightU_k.set(u_k);
    straightV_k.set(v_k);
    for (let k = 0; k < count; k++) {
      u_k[k] *= 0.4;
      v_k[k] *= 0.4;
    }
    noiseAt(crests, count, this.noise, 1);
    for (let k = 0; k < count; k++) {
      u_k[k] = straightU_k[k] + 0.5 * noise_k[k];
      v_k[k] = straightV_k[k] - 0.5 * noise_k[k];
    }
    ridgedAt(crests, count, this.noise);
  }

  /** 1 south of the spine, −1 north of it: it runs past both map edges and so splits the map. */
  sideAt({ x, y }: Readonly<Point>): 1 | -1 {
    const { pts } = this;
    let south = false;
    for (const k of this.columns.get(Math.floor(x / COLUMN)) ?? []) {
      const ax = pts[k];
      const bx = pts[k + 2];
      if (ax <= x === bx <= x) continue;
      if (pts[k + 1] + ((pts[k + 3] - pts[k + 1]) * (x - ax)) / (bx - ax) < y) south = !south;
    }
    return south ? 1 : -1;
  }

  /** True when a straight line crosses the core, not through a pass's gap. */
  losBlocked(from: Readonly<Point>, to: Readonly<Point>): boolean {
    const side = this.sideAt(from);
    return this.sideAt(to) !== side && !this.crossesInGap(from, to, side);
  }

  private crossesInGap(from: Readonly<Point>, to: Readonly<Point>, side: 1 | -1): boolean {
    const dx = to.x - from.x;
    const dy = to.y - from.y;
    const at = { x: from.x + dx / 2, y: from.y + dy / 2 };
    // Halfway to the crossing, again and again.
    for (let step = 1 / 4, halving = 0; halving < HALVINGS; halving++, step /= 2) {
      const way = this.sideAt(at) === side ? step : -step;
      at.x += dx * way;
      at.y += dy * way;
    }
    const crossing = this.at(at);
    return crossing.k >= 0 && this.profile.isInGap(crossing);
  }
}
