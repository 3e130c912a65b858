/** Where mountains stand and how they are shaped: along a landmass's ranges, or about a sea island's one massif. */

import { TERRAIN_MAX_HEIGHT } from "../../core/constants.js";
import { asShare } from "../../core/numbers.js";
import type { RangeAxis, RangeField } from "../landmass/landmass.js";
import { fbmAlong, type Octaves, ridgedAt } from "../noise/noise.js";
import { smooth } from "../noise/smooth.js";
import { type GroundRow, noisePoints, ROW_POINTS } from "./ground-row.js";
import type { TerrainParams } from "./terrain-params.js";

/** Noise moves the mountains' edges by this much at most: towards the coast, and across a range. */
const EDGE_WOBBLE = 0.3;
const RANGE_WOBBLE = 0.7 * EDGE_WOBBLE;
/** Between these distances from its spine, in half widths, a range comes down to the plain. */
const CORE = 0.55;
const FOOT = 1;

/** The noise that bends ridges, in waves of `span` ridge lengths. */
interface Bend extends Octaves {
  span: number;
  shiftU: number;
  shiftV: number;
}

interface MountainFns {
  /** Finds out how much of the mountains each point of a row gets. */
  findRegion(row: GroundRow): void;
  /** Raises the row's ground where there are mountains. */
  raiseMountains(row: GroundRow): void;
}

export function mountainFns(P: TerrainParams): MountainFns {
  const { S, nox, noy, seed, mtnScale, massif, massifAng, rangeField, relief } = P;
  const wobble = rangeField ? RANGE_WOBBLE : EDGE_WOBBLE;
  const points = noisePoints();
  const { i_k, u_k, v_k, noise_k } = points;
  const coasts = { octaves: 2, seed: seed + 2 };
  const edges = { octaves: 2, seed: seed + 6 };
  const summits = { octaves: 2, seed: seed + 10 };
  /** Ridges that follow no range, ridges along one, and how each kind bends east and south. */
  const freeRidges = { octaves: 3, seed: seed + 5 };
  const freeEast: Bend = { octaves: 2, seed: seed + 3, span: 2.5, shiftU: 0, shiftV: 0 };
  const freeSouth: Bend = { octaves: 2, seed: seed + 4, span: 2.5, shiftU: 7.7, shiftV: -3.1 };
  const ridges = { octaves: 3, seed: seed + 7 };
  const bendAlong: Bend = { octaves: 2, seed: seed + 8, span: 3, shiftU: 0, shiftV: 0 };
  const bendAcross: Bend = { octaves: 2, seed: seed + 9, span: 3, shiftU: 5.1, shiftV: -2.3 };
  /** Of the row's points the distance from the spine in half widths, and the ways along the range and across it. */
  const distance_i = new Float64Array(ROW_POINTS);
  const along_i = new Float64Array(ROW_POINTS);
  const across_i = new Float64Array(ROW_POINTS);
  /** Of its points in the mountains the place in ridge lengths, and the crests that follow no range. */
  const ridge_k = new Float64Array(ROW_POINTS);
  const free_k = new Float64Array(ROW_POINTS);
  /** An island's massif is a short range, square to the way to it from the island's middle. */
  const massifAxis = { x: massif.x, y: massif.y, ux: -Math.sin(massifAng), uy: Math.cos(massifAng) };

  function findRegion(row: GroundRow): void {
    const { count, y, x_i, inland_i, region_i } = row;
    if (rangeField) findRanges(rangeField, row);
    else findMassif(row);
    let n = 0;
    for (let i = 0; i < count; i++) {
      if (distance_i[i] - wobble >= FOOT || distance_i[i] + wobble <= CORE) continue;
      i_k[n] = i;
      u_k[n++] = (x_i[i] + nox) / (0.5 * S);
    }
    points.v = (y + noy) / (0.5 * S);
    fbmAlong(points, n, edges);
    for (let k = 0; k < n; k++) distance_i[i_k[k]] += wobble * noise_k[k];
    for (let i = 0; i < count; i++) region_i[i] *= 1 - smooth(CORE, FOOT, distance_i[i]);
    if (!rangeField) varySummits(row);

    // The mountains rise well behind the coast.
    n = 0;
    for (let i = 0; i < count; i++) {
      if (region_i[i] === 0 || inland_i[i] - EDGE_WOBBLE >= 0.45) continue;
      i_k[n] = i;
      u_k[n++] = (x_i[i] + nox) / (0.7 * S);
    }
    points.v = (y + noy) / (0.7 * S);
    fbmAlong(points, n, coasts);
    for (let k = 0; k < n; k++)
      region_i[i_k[k]] *= smooth(0.1, 0.45, inland_i[i_k[k]] + EDGE_WOBBLE * noise_k[k]);
  }

  /** Reads the ranges' distances and heights from between the cells of their field. */
  function findRanges(field: RangeField, row: GroundRow): void {
    const { count, y, x_i, region_i } = row;
    const { G, cs, dn, hf, nearest, axes } = field;
    const fy = (y + noy - field.y0) / cs - 0.5;
    const j = Math.max(0, Math.min(G - 2, Math.floor(fy)));
    const v = asShare(fy - j);
    for (let i = 0; i < count; i++) {
      const fx = (x_i[i] + nox - field.x0) / cs - 0.5;
      const column = Math.max(0, Math.min(G - 2, Math.floor(fx)));
      const u = asShare(fx - column);
      const a = j * G + column;
      const c = a + G;
      const north = dn[a] + (dn[a + 1] - dn[a]) * u;
      distance_i[i] = north + (dn[c] + (dn[c + 1] - dn[c]) * u - north) * v;
      const high = hf[a] + (hf[a + 1] - hf[a]) * u;
      region_i[i] = high + (hf[c] + (hf[c + 1] - hf[c]) * u - high) * v;
      if (nearest[a] > 0) project(axes[nearest[a] - 1], row, i);
    }
  }

  function findMassif(row: GroundRow): void {
    const { count, region_i } = row;
    for (let i = 0; i < count; i++) {
      project(massifAxis, row, i);
      distance_i[i] = Math.sqrt(along_i[i] * along_i[i] + across_i[i] * across_i[i]) / massif.r;
      region_i[i] = 1.2 - 0.4 * Math.min(1, distance_i[i]);
    }
  }

  /** How far along an axis and across it a point of the row lies. */
  function project(axis: RangeAxis, { y, x_i }: GroundRow, i: number): void {
    const dx = x_i[i] + nox - axis.x;
    const dy = y + noy - axis.y;
    along_i[i] = dx * axis.ux + dy * axis.uy;
    across_i[i] = dy * axis.ux - dx * axis.uy;
  }

  /** An island's summits stand about the middle of its massif, no two of them alike. */
  function varySummits({ count, y, x_i, region_i }: GroundRow): void {
    for (let i = 0; i < count; i++) u_k[i] = (x_i[i] + nox) / (2.2 * mtnScale);
    points.v = (y + noy) / (2.2 * mtnScale);
    fbmAlong(points, count, summits);
    for (let i = 0; i < count; i++) region_i[i] *= 0.95 + 0.4 * noise_k[i];
  }

  function raiseMountains(row: GroundRow): void {
    const { count, y, x_i, inland_i, region_i, beach_i, height_i } = row;
    let n = 0;
    for (let i = 0; i < count; i++) {
      if (region_i[i] <= 0.001) continue;
      i_k[n] = i;
      ridge_k[n++] = (x_i[i] + nox) / mtnScale;
    }
    if (n === 0) return;
    const v = (y + noy) / mtnScale;
    bend(n, row, freeSouth);
    for (let k = 0; k < n; k++) v_k[k] = v + 0.6 * noise_k[k];
    bend(n, row, freeEast);
    for (let k = 0; k < n; k++) u_k[k] = ridge_k[k] + 0.6 * noise_k[k];
    ridgedAt(points, n, freeRidges);
    free_k.set(noise_k);
    // Most crests follow their range.
    bend(n, row, bendAcross);
    for (let k = 0; k < n; k++) v_k[k] = across_i[i_k[k]] / mtnScale + 0.35 * noise_k[k];
    bend(n, row, bendAlong);
    for (let k = 0; k < n; k++) u_k[k] = along_i[i_k[k]] / (2.6 * mtnScale) + 0.35 * noise_k[k];
    ridgedAt(points, n, ridges);
    // Foothills rise everywhere, but only sharp crests climb high.
    for (let k = 0; k < n; k++) {
      const i = i_k[k];
      const ridge = 0.1 + 0.95 * (0.4 * free_k[k] + 0.6 * noise_k[k]) ** 1.6;
      height_i[i] +=
        TERRAIN_MAX_HEIGHT * relief * region_i[i] * ridge * (0.8 + 0.3 * inland_i[i]) * beach_i[i];
    }
  }

  /** Finds how far a row's mountains are bent. */
  function bend(n: number, { y }: GroundRow, waves: Bend): void {
    for (let k = 0; k < n; k++) u_k[k] = ridge_k[k] / waves.span + waves.shiftU;
    points.v = (y + noy) / mtnScale / waves.span + waves.shiftV;
    fbmAlong(points, n, waves);
  }

  return { findRegion, raiseMountains };
}
