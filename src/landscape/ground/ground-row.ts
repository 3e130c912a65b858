/** The points that ground and noise are worked out for, many at once. */

import type { Point } from "../../core/geometry.js";

/** The most points of a row. */
export const ROW_POINTS = 128;

/** Points side by side, from west to east and all at the same `y`, counted from some point of the map. */
export interface PointRow {
  y: number;
  count: number;
  x_i: Float64Array;
}

/** What the rows of a landform or a whole theatre are counted from. */
export const WORLD: Readonly<Point> = { x: 0, y: 0 };

/** An empty row, for a caller to fill again and again. */
export function pointRow(): PointRow {
  return { x_i: new Float64Array(ROW_POINTS), count: 0, y: 0 };
}

/** A row of a piece's ground, and what is known of each of its points. */
export interface GroundRow extends PointRow {
  /** Distance from the coast, world units: all points lie on land. */
  d_i: Float64Array;
  /** The highest that the valleys of rivers let the ground stand; Infinity outside them. */
  allow_i: Float64Array;
  /** Which of its cells or texels the point is, for the row's owner alone. */
  cell_i: Int32Array;

  /** What the height model answers: the ground's height, and how dry and how cold it is there. */
  height_i: Float64Array;
  arid_i: Float64Array;
  cold_i: Float64Array;

  /** How far inland it lies, 0 to 1; how much of the mountains and of the beach's rise it gets, 0 to 1 each. */
  inland_i: Float64Array;
  region_i: Float64Array;
  beach_i: Float64Array;
  /** The height of levelled ground there. */
  level_i: Float64Array;
}

/** The same for ground. */
export function groundRow(): GroundRow {
  return {
    x_i: new Float64Array(ROW_POINTS),
    count: 0,
    y: 0,
    d_i: new Float64Array(ROW_POINTS),
    allow_i: new Float64Array(ROW_POINTS).fill(Infinity),
    cell_i: new Int32Array(ROW_POINTS),
    height_i: new Float64Array(ROW_POINTS),
    arid_i: new Float64Array(ROW_POINTS),
    cold_i: new Float64Array(ROW_POINTS),
    inland_i: new Float64Array(ROW_POINTS),
    region_i: new Float64Array(ROW_POINTS),
    beach_i: new Float64Array(ROW_POINTS),
    level_i: new Float64Array(ROW_POINTS),
  };
}

/** Some of a row's points on the lattice of a noise, and the noise there. */
export interface NoisePoints {
  /** Which of the row's points each one is. */
  i_k: Uint8Array;
  /** Their places; they are used up when the noise is worked out. */
  u_k: Float64Array;
  v_k: Float64Array;
  /** Where all of them lie at the same `v`: that. */
  v: number;
  noise_k: Float64Array;
}

export function noisePoints(): NoisePoints {
  return {
    i_k: new Uint8Array(ROW_POINTS),
    u_k: new Float64Array(ROW_POINTS),
    v_k: new Float64Array(ROW_POINTS),
    v: 0,
    noise_k: new Float64Array(ROW_POINTS),
  };
}
