/**
 * The one height model behind every piece of ground: a pure function of a piece's parameters, a point and its
 * distance from the coast. Rivers are planned on it when the theatre is made, and the terrain is built from it
 * later, so both see the same hills. It runs for every texel, so nothing here allocates per point, and each noise
 * is left out wherever it could not change the result.
 */

import { TERRAIN_MAX_HEIGHT } from "../../core/constants.js";
import { LANDMASS_D0, type RangeAxis, type RangeField } from "../landmass/landmass.js";
import { type Climate, climateAt, climateOn } from "./climate.js";
import { FbmField, RidgedField } from "./noise.js";
import { smooth, unit } from "./smooth.js";
import type { Flat, TerrainParams } from "./terrain-params.js";

/** Height of the ground under airfields and compounds in the lowland. */
const FLAT_BASE = 14;
/** Levelled ground fades out up to this many radii. */
export const FLAT_REACH = 1.8;
/** A highland's rise over the usual lowland where it is coldest. */
const PLATEAU_H = 120;
/** Height of a full desert's dunes. */
const DUNE_H = 48;
/** Heights bend over from the knee and never reach the top. */
const CAP_TOP = 0.97 * TERRAIN_MAX_HEIGHT;
const CAP_KNEE = 0.85 * TERRAIN_MAX_HEIGHT;
/** No hill is left this far down in the canyon. */
const CANYON_FLOOR = 600;
/** Noise never exceeds 1, so its largest push decides beforehand where a soft edge is already past. */
const EDGE_WOBBLE = 0.3;
const RANGE_WOBBLE = 0.7 * EDGE_WOBBLE;

/** Lowers a height where a river's valley runs. */
export type Carve = (x: number, y: number, height: number) => number;

export interface HeightModel {
  /** How much of the mountains a point gets, 0 to 1, `r` being its relative distance inland. */
  mountainRegion(x: number, y: number, r: number): number;
  /**
   * The ground's height at a point of the piece on land, `d` world units from the coast. Who knows which levelled discs
   * reach there names them in `near`.
   */
  heightAt(x: number, y: number, d: number, carve?: Carve, near?: readonly Flat[]): number;
  /** The climate at the point last asked for, while the theatre has one. */
  clim: Climate;
}

/** `maxDepth` answers the piece's most inland coast distance; only sea islands ask. */
export function heightFns(P: TerrainParams, maxDepth: () => number): HeightModel {
  const { S, nox, noy, ix, iy, seed, beachW, mtnScale, massif, rangeField, landform, flats } = P;
  const onLandmass = P.LM !== null;
  const clim: Climate = { arid: 0, cold: 0 };
  /** The mountain range at the point last asked for. */
  const range: RangeSample = { dn: 9, hf: 0, along: 0, across: 0 };

  const hills = new FbmField(3, seed + 1);
  const inland = new FbmField(2, seed + 2);
  const warpU = new FbmField(2, seed + 3);
  const warpV = new FbmField(2, seed + 4);
  const freeRidges = new RidgedField(3, seed + 5);
  const spread = new FbmField(2, seed + 6);
  const rangeRidges = new RidgedField(3, seed + 7);
  const bendAlong = new FbmField(2, seed + 8);
  const bendAcross = new FbmField(2, seed + 9);
  const summits = new FbmField(2, seed + 10);
  const plateaus = new FbmField(2, seed + 11);
  const dunes = new RidgedField(2, seed + 12);
  const duneBend = new FbmField(2, seed + 13);

  /** An island's massif is a short range, square to the way to it from the island's middle. */
  const massifAxis: RangeAxis = {
    x: massif.x,
    y: massif.y,
    ux: -Math.sin(P.massifAng),
    uy: Math.cos(P.massifAng),
  };

  /** How far into a range or the massif a point lies, before the coast's say. */
  function mountainCore(x: number, y: number, nx: number, ny: number): number {
    let wobble = EDGE_WOBBLE;
    if (rangeField) {
      sampleRange(rangeField, nx, ny, range);
      wobble = RANGE_WOBBLE;
    } else {
      project(massifAxis, x, y, range);
      range.dn = Math.sqrt(range.along * range.along + range.across * range.across) / massif.r;
      range.hf = 1.2 - 0.4 * Math.min(1, range.dn);
    }
    let distance = range.dn;
    if (distance - wobble >= 1) return 0;
    if (distance + wobble > 0.55) distance += wobble * spread.at(nx / (0.5 * S), ny / (0.5 * S));
    const core = 1 - smooth(0.55, 1, distance);
    if (rangeField || core === 0) return core * range.hf;
    // An island's summits stand about the middle of its massif, no two of them alike.
    return core * range.hf * (0.95 + 0.4 * summits.at(nx / (2.2 * mtnScale), ny / (2.2 * mtnScale)));
  }

  function mountainRegion(x: number, y: number, r: number): number {
    const nx = x + nox;
    const ny = y + noy;
    const core = mountainCore(x, y, nx, ny);
    if (core === 0 || r + EDGE_WOBBLE <= 0.1) return 0;
    if (r - EDGE_WOBBLE >= 0.45) return core;
    return smooth(0.1, 0.45, r + EDGE_WOBBLE * inland.at(nx / (0.7 * S), ny / (0.7 * S))) * core;
  }

  /** The sharpness of the ridges at a point, 0 to 1; most crests follow their range. */
  function ridges(nx: number, ny: number): number {
    const u = nx / mtnScale;
    const v = ny / mtnScale;
    const wx = u + 0.6 * warpU.at(u / 2.5, v / 2.5);
    const wy = v + 0.6 * warpV.at(u / 2.5 + 7.7, v / 2.5 - 3.1);
    const free = freeRidges.at(wx, wy);
    const along = range.along / (2.6 * mtnScale) + 0.35 * bendAlong.at(u / 3, v / 3);
    const across = range.across / mtnScale + 0.35 * bendAcross.at(u / 3 + 5.1, v / 3 - 2.3);
    return 0.4 * free + 0.6 * rangeRidges.at(along, across);
  }

  function heightAt(x: number, y: number, d: number, carve?: Carve, near = flats): number {
    if (!landform) return ground(x, y, d, near, carve);
    const change = landform.extra(x + ix, y + iy);
    let h = change;
    if (change > -CANYON_FLOOR) h = reshaped(ground(x, y, d, near), change);
    else if (climateOn()) climateAt(x + ix, y + iy, clim);
    // Rivers were planned on the ground with its landform, so here their valleys come last.
    return carve ? carve(x, y, h) : h;
  }

  /** The ordinary ground, without canyon or wall. */
  function ground(x: number, y: number, d: number, near: readonly Flat[], carve?: Carve): number {
    const nx = x + nox;
    const ny = y + noy;
    const r = onLandmass ? Math.min(1, d / LANDMASS_D0) : d / maxDepth();
    const region = mountainRegion(x, y, r);

    const beach = smooth(0, beachW, d);
    let h = 10 * beach;
    const lowland = smooth(0.6 * beachW, 3 * beachW, d);
    if (lowland > 0) h += (0.55 + 0.45 * hills.at(nx / 2600, ny / 2600)) * 55 * lowland;
    if (region > 0.001) {
      const ridge = 0.1 + 0.95 * ridges(nx, ny) ** 1.6;
      h += TERRAIN_MAX_HEIGHT * P.relief * region * ridge * (0.8 + 0.3 * r) * beach;
    }

    let base = FLAT_BASE;
    if (climateOn()) {
      climateAt(x + ix, y + iy, clim);
      if (clim.cold > 0.01) {
        const rise = clim.cold * PLATEAU_H * smooth(2 * beachW, 2 * beachW + 3500, d);
        const plateau = rise && rise * (0.75 + 0.5 * plateaus.at(nx / 9000, ny / 9000));
        h += plateau;
        // A highland's airfields lie on its plateau.
        base += plateau;
      }
      if (clim.arid > 0.01) {
        const bend = 0.4 * duneBend.at(nx / 6000, ny / 6000);
        const dune = dunes.at(nx / 1100 + (0.25 * ny) / 3200, ny / 3200 + bend);
        h += clim.arid * DUNE_H * dune * dune * smooth(1.5 * beachW, 5 * beachW, d) * (1 - region);
      }
    }

    if (carve) h = carve(x, y, h);
    if (near.length > 0) h = flattened(near, x, y, h, base, beach);
    if (h <= CAP_KNEE) return h;
    return CAP_KNEE + (CAP_TOP - CAP_KNEE) * (1 - Math.exp((CAP_KNEE - h) / (CAP_TOP - CAP_KNEE)));
  }

  return { mountainRegion, heightAt, clim };
}

/**
 * The ground with what a landform adds to it or takes away. Where the canyon cuts down, the hills go with the rock: its
 * floor stays level under mountains too.
 */
export function reshaped(height: number, change: number): number {
  return change < 0 ? height * Math.max(0, 1 + change / CANYON_FLOOR) + change : height + change;
}

/** The ground levelled towards `base` under each disc in turn, fading out beyond its rim and at the coast. */
function flattened(
  flats: readonly Flat[],
  x: number,
  y: number,
  height: number,
  base: number,
  inland: number,
): number {
  let h = height;
  for (let i = 0; i < flats.length; i++) {
    const { x: fx, y: fy, r } = flats[i];
    const square = (x - fx) ** 2 + (y - fy) ** 2;
    if (square < (FLAT_REACH * r) ** 2)
      h += (base - h) * (1 - smooth(r, FLAT_REACH * r, Math.sqrt(square))) * inland;
  }
  return h;
}

interface RangeSample {
  /** Distance from the spine in half widths, and the height factor. */
  dn: number;
  hf: number;
  /** Distances along the range's axis and across it. */
  along: number;
  across: number;
}

/** How far along an axis and across it a point lies. */
function project(axis: RangeAxis, x: number, y: number, out: RangeSample): void {
  const dx = x - axis.x;
  const dy = y - axis.y;
  out.along = dx * axis.ux + dy * axis.uy;
  out.across = dy * axis.ux - dx * axis.uy;
}

/** The range field at a world point, interpolated between cell centres. */
function sampleRange(field: RangeField, x: number, y: number, out: RangeSample): void {
  const { G, cs, dn, hf } = field;
  const fx = (x - field.x0) / cs - 0.5;
  const fy = (y - field.y0) / cs - 0.5;
  const i = Math.max(0, Math.min(G - 2, Math.floor(fx)));
  const j = Math.max(0, Math.min(G - 2, Math.floor(fy)));
  const a = j * G + i;
  const c = a + G;
  const u = unit(fx - i);
  const v = unit(fy - j);
  const north = dn[a] + (dn[a + 1] - dn[a]) * u;
  out.dn = north + (dn[c] + (dn[c + 1] - dn[c]) * u - north) * v;
  const high = hf[a] + (hf[a + 1] - hf[a]) * u;
  out.hf = high + (hf[c] + (hf[c + 1] - hf[c]) * u - high) * v;
  const nearest = field.nearest[a];
  if (nearest === 0) return;
  project(field.axes[nearest - 1], x, y, out);
}
