/** The canyon's shape along its spine: how wide and deep it is, where its sides are sheer and where its river runs. */

import type { SeededRandom } from "../../core/seeded-random.js";
import { type LineNoise, spineNoise } from "../ground/line-noise.js";
import { smooth, unit } from "../ground/smooth.js";

/** The noises of one side, all along the spine. */
interface SideNoise {
  slope: LineNoise;
  ledge: LineNoise;
  jagA: LineNoise;
  jagB: LineNoise;
  face: LineNoise;
}

/** Where the floor river meanders: an offset from the spine (positive towards side +1) and a half width. */
export interface RiverBelt {
  centre: number;
  half: number;
}

/** How wide a ledge part way down a wall is, and the scree at a wall's foot, world units. */
const LEDGE = 380;
const SCREE = 600;
/** A wooded slope is this wide at most. */
const WIDEST_SLOPE = 5000;
/** The river keeps this far in from a sheer wall's rim, and from a slope's foot. */
const RIVER_FROM_WALL = 1700;
const RIVER_FROM_SLOPE = 600;

export class CanyonProfile {
  private readonly wide: LineNoise;
  private readonly wide2: LineNoise;
  private readonly deep: LineNoise;
  private readonly sides: readonly SideNoise[];
  private readonly winding: LineNoise;
  private readonly beltHere: RiverBelt = { centre: 0, half: 0 };

  constructor(random: SeededRandom, length: number) {
    const along = (spacing: number): LineNoise => spineNoise(random, spacing, length);
    const pair = (spacing: number): [LineNoise, LineNoise] => [along(spacing), along(spacing)];
    this.wide = along(14_000);
    this.wide2 = along(5000);
    this.deep = along(20_000);
    const slope = pair(9000);
    const ledge = pair(6000);
    const jagA = pair(900);
    const jagB = pair(260);
    const face = pair(1500);
    this.sides = [0, 1].map((k) => ({
      slope: slope[k],
      ledge: ledge[k],
      jagA: jagA[k],
      jagB: jagB[k],
      face: face[k],
    }));
    this.winding = along(11_000);
  }

  private side(side: number): SideNoise {
    return this.sides[side > 0 ? 0 : 1];
  }

  halfWidth(s: number): number {
    return Math.max(3000, 6000 * (1 + 0.5 * this.wide(s) + 0.15 * this.wide2(s)));
  }

  depth(s: number): number {
    return 680 + 80 * this.deep(s);
  }

  slopeK(s: number, side: number): number {
    return smooth(0.45, 0.7, this.side(side).slope(s));
  }

  jag(s: number, side: number): number {
    const { jagA, jagB } = this.side(side);
    return 230 * jagA(s) + 110 * jagB(s);
  }

  rimAt(s: number, side: number, w: number): number {
    const slope = this.slopeK(s, side);
    return slope === 1 ? w : w + this.jag(s, side) * (1 - slope);
  }

  /** The river's belt; every call fills the same record. */
  belt(s: number): Readonly<RiverBelt> {
    const w = this.halfWidth(s);
    const high = this.riverEdge(s, 1, w);
    const low = -this.riverEdge(s, -1, w);
    const half = Math.min(1000, Math.max(250, (high - low) / 2 - 100));
    const room = Math.max(0, (high - low) / 2 - half);
    this.beltHere.half = half;
    this.beltHere.centre = (low + high) / 2 + 0.7 * room * this.winding(s);
    return this.beltHere;
  }

  /** How far from the spine the river may come on a side. */
  private riverEdge(s: number, side: number, w: number): number {
    const slope = this.slopeK(s, side);
    const keepIn = (1 - slope) * RIVER_FROM_WALL + slope * (slopeWidth(w) + RIVER_FROM_SLOPE);
    return this.rimAt(s, side, w) - keepIn;
  }

  /** How far down the side a point lies, 0 at the rim to 1 on the floor, `e` units in from the rim. */
  wallDown(s: number, side: number, e: number, w: number): number {
    const slope = this.slopeK(s, side);
    const cliff = slope < 1 ? this.cliffDown(s, side, e) : 0;
    return slope > 0 ? cliff * (1 - slope) + slopeDown(e, slopeWidth(w)) * slope : cliff;
  }

  /** A sheer face, in places stepped by a ledge, with scree at its foot. */
  private cliffDown(s: number, side: number, e: number): number {
    const noise = this.side(side);
    const face = 200 + 150 * (0.5 + 0.5 * noise.face(s));
    const ledge = smooth(0.55, 0.75, noise.ledge(s));
    const plain = smooth(0, face, e);
    const stepped =
      0.45 * smooth(0, 0.55 * face, e) + 0.55 * smooth(0.55 * face + LEDGE, 1.1 * face + LEDGE, e);
    const foot = face * (1 - ledge) + (1.1 * face + LEDGE) * ledge;
    return 0.93 * Math.min(1, plain * (1 - ledge) + stepped * ledge) + 0.07 * smooth(foot, foot + SCREE, e);
  }
}

function slopeWidth(w: number): number {
  return Math.min(WIDEST_SLOPE, 0.5 * w);
}

/** A short lip, then a long slope that eases out onto the floor. */
function slopeDown(e: number, width: number): number {
  return 0.12 * smooth(0, 160, e) + 0.88 * (1 - (1 - unit(e / width)) ** 1.6);
}
