/** The canyon's shape along its spine: how wide and deep it is, where its sides are sheer and where its river runs. */

import type { SeededRandom } from "../../core/seeded-random.js";
import { ROW_POINTS } from "../ground/ground-row.js";
import { type LineNoise, spineNoise } from "../noise/line-noise.js";
import { smooth } from "../noise/smooth.js";

/** What is told of each side: first of the one that the spine's queries report as +1. */
type Sides<T> = readonly [T, T];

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

/** The floor's usual depth, and how much deeper or shallower it gets, height units. */
const DEPTH = 680;
const DEEPER = 80;
/** A wooded slope is this wide at most. */
const WIDEST_SLOPE = 5000;
/** The river keeps this far in from a sheer wall's rim, and from a slope's foot. */
const RIVER_FROM_WALL = 1700;
const RIVER_FROM_SLOPE = 600;

const row = (): Float64Array => new Float64Array(ROW_POINTS);

/** Cuts the canyon across at up to a row's number of places at once: whoever shapes ground asks for whole rows. */
export class CanyonProfile {
  /** Arc lengths of the cuts: to be filled in before anything else is asked for. */
  readonly s_i = row();
  /** From the spine to the rims, before and after their jag; the floor's depth below the ground outside. */
  readonly half_i = row();
  readonly rim_i: Sides<Float64Array> = [row(), row()];
  readonly depth_i = row();
  /** 0 where a side is a sheer wall, 1 where it is a long wooded slope. */
  readonly slope_i: Sides<Float64Array> = [row(), row()];
  /** The floor river's belt. */
  readonly centre_i = row();
  readonly belt_i = row();

  /** The noises that shape a side: how wooded it is, how wide its face is, and whether that has a ledge. */
  readonly shape = { slope_i: row(), face_i: row(), ledge_i: row() };

  private readonly wide: LineNoise;
  private readonly wide2: LineNoise;
  private readonly deep: LineNoise;
  private readonly sides: Sides<SideNoise>;
  private readonly winding: LineNoise;
  private readonly noiseA_i = row();
  private readonly noiseB_i = row();

  constructor(random: SeededRandom, length: number) {
    const along = (spacing: number): LineNoise => spineNoise(random, spacing, length);
    const pair = (spacing: number): Sides<LineNoise> => [along(spacing), along(spacing)];
    this.wide = along(14_000);
    this.wide2 = along(5000);
    this.deep = along(20_000);
    const slope = pair(9000);
    const ledge = pair(6000);
    const jagA = pair(900);
    const jagB = pair(260);
    const face = pair(1500);
    const side = (k: 0 | 1): SideNoise => ({
      slope: slope[k],
      ledge: ledge[k],
      jagA: jagA[k],
      jagB: jagB[k],
      face: face[k],
    });
    this.sides = [side(0), side(1)];
    this.winding = along(11_000);
  }

  /** The floor's depth at one place. */
  depthAt(s: number): number {
    return DEPTH + DEEPER * this.deep(s);
  }

  /** Finds the width, the depth and both rims of the first `count` cuts. */
  findRims(count: number): void {
    const { s_i, half_i, depth_i, noiseA_i, noiseB_i } = this;
    this.wide.along(s_i, count, noiseA_i);
    this.wide2.along(s_i, count, noiseB_i);
    this.deep.along(s_i, count, depth_i);
    for (let i = 0; i < count; i++) {
      half_i[i] = Math.max(3000, 6000 * (1 + 0.5 * noiseA_i[i] + 0.15 * noiseB_i[i]));
      depth_i[i] = DEPTH + DEEPER * depth_i[i];
    }
    for (let side = 0; side < 2; side++) {
      const { slope, jagA, jagB } = this.sides[side];
      const slope_i = this.slope_i[side];
      const rim_i = this.rim_i[side];
      slope.along(s_i, count, slope_i);
      jagA.along(s_i, count, noiseA_i);
      jagB.along(s_i, count, noiseB_i);
      for (let i = 0; i < count; i++) {
        slope_i[i] = smooth(0.45, 0.7, slope_i[i]);
        // Only walls are jagged.
        rim_i[i] = half_i[i] + (230 * noiseA_i[i] + 110 * noiseB_i[i]) * (1 - slope_i[i]);
      }
    }
  }

  /** Finds the river's belt in the first `count` cuts, once their rims are known. */
  findBelts(count: number): void {
    const { half_i, rim_i, slope_i, centre_i, belt_i } = this;
    this.winding.along(this.s_i, count, centre_i);
    for (let i = 0; i < count; i++) {
      const high = rim_i[0][i] - riverRoom(slope_i[0][i], half_i[i]);
      const low = riverRoom(slope_i[1][i], half_i[i]) - rim_i[1][i];
      const half = Math.min(1000, Math.max(250, (high - low) / 2 - 100));
      const room = Math.max(0, (high - low) / 2 - half);
      belt_i[i] = half;
      centre_i[i] = (low + high) / 2 + 0.7 * room * centre_i[i];
    }
  }

  /** Finds out how one side is shaped at some arc lengths of their own. */
  findShapes(side: number, s_i: Float64Array, count: number): void {
    const { slope, face, ledge } = this.sides[side];
    slope.along(s_i, count, this.shape.slope_i);
    face.along(s_i, count, this.shape.face_i);
    ledge.along(s_i, count, this.shape.ledge_i);
  }
}

/** How far in from a rim the river stays. */
function riverRoom(slope: number, half: number): number {
  return (1 - slope) * RIVER_FROM_WALL + slope * (slopeWidth(half) + RIVER_FROM_SLOPE);
}

/** How wide a wooded slope is. */
export function slopeWidth(half: number): number {
  return Math.min(WIDEST_SLOPE, 0.5 * half);
}
