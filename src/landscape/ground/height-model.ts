/**
 * The one height model behind every piece of ground: a pure function of a piece's parameters, a point and its
 * distance from the coast. Rivers are planned on it when the theatre is made, and the terrain is built from it
 * later, so both see the same hills. It runs for every texel, so it raises whole rows of ground, one layer over the other,
 * and leaves out each noise that could not change the result.
 */

import { TERRAIN_MAX_HEIGHT } from "../../core/constants.js";
import { LANDMASS_D0 } from "../landmass/landmass.js";
import { coastDistanceAt } from "../landmass/planning-grid.js";
import { smin, smooth } from "../noise/smooth.js";
import { climateAlong } from "./climate.js";
import { type GroundRow, groundRow, ROW_POINTS } from "./ground-row.js";
import { lowlandFns } from "./lowland.js";
import { mountainFns } from "./mountains.js";
import { layTerraces, type Terrace, terracesOf } from "./terraces.js";
import type { Flat, TerrainParams } from "./terrain-params.js";

/** Height of the ground under airfields and compounds in the lowland. */
const FLAT_BASE = 14;
/** Levelled ground fades out up to this many radii. */
const FLAT_REACH = 1.8;
/** A valley's edge is rounded over this height. */
const VALLEY_BLEND = 6;
/** Heights bend over from the knee and never reach the top. */
const CAP_TOP = 0.97 * TERRAIN_MAX_HEIGHT;
const CAP_KNEE = 0.85 * TERRAIN_MAX_HEIGHT;
/** Where a landform adds less, the ground doesn't belong to a mountain's flank, height units. */
const LEAST_FLANK = 1;
/** No hill is left this far down in the canyon. */
const CANYON_FLOOR = 600;

export interface HeightModel {
  /** Answers the heights and the climate of a row of ground. */
  raiseRow(row: GroundRow): void;
  /**
   * The ground's height at a point of the piece on land, `d` world units from the coast; `allow` is the highest that the
   * valleys of rivers let it stand. Where there are many points, raise rows.
   */
  heightAt(x: number, y: number, d: number, allow?: number): number;
  /** How much of the mountains a point gets, 0 to 1, `r` being its relative distance inland. */
  mountainRegion(x: number, y: number, r: number): number;
}

/** `maxDepth` answers the piece's most inland coast distance; only sea islands ask. */
export function heightFns(P: TerrainParams, maxDepth: () => number): HeightModel {
  const { LM, beachW, landform, isDrawn, flats } = P;
  const origin = { x: P.ix, y: P.iy };
  const { findRegion, raiseMountains } = mountainFns(P);
  const { raiseHills, raiseHighland, raiseDunes } = lowlandFns(P);
  /** What the landform adds to each point. */
  const change_i = new Float64Array(ROW_POINTS);
  /** A point by itself is a row of one. */
  const one = groundRow();
  const middle = new Float64Array(ROW_POINTS);
  one.count = 1;

  function raiseRow(row: GroundRow): void {
    const { count, height_i } = row;
    if (count === 0) return;
    climateAlong(row, origin);
    if (!landform) {
      raiseGround(row);
      carve(row);
      level(row, flats);
      cap(row);
      return;
    }
    landform.extraAlong(row, origin, change_i, isDrawn);
    let highest = -Infinity;
    for (let i = 0; i < count; i++) highest = Math.max(highest, change_i[i]);
    if (highest > -CANYON_FLOOR) {
      raiseGround(row);
      level(row, flats);
      cap(row);
      reshape(row, change_i);
      // What is built on a mountain's flank stands level there too. No canyon is filled up for it.
      if (landform.kind === "wall") {
        // The city's site joins the others late.
        if (levelled !== flats.length) terraces = terracesOf(flats, heightOnFlank);
        levelled = flats.length;
        layTerraces(row, terraces, FLAT_REACH);
      }
    } else for (let i = 0; i < count; i++) height_i[i] = change_i[i];
    // Rivers were planned on the ground with its landform, so here their valleys come last.
    carve(row);
  }

  let terraces: readonly Terrace[] = [];
  /** How many discs they were laid out for. */
  let levelled = 0;
  const site = groundRow();
  site.count = 1;

  /** How high the middle of a levelled disc lies on a mountain's flank; 0 off it. */
  function heightOnFlank({ x, y }: Flat): number {
    site.y = y;
    site.x_i[0] = x;
    landform!.extraAlong(site, origin, middle, isDrawn);
    if (middle[0] < LEAST_FLANK) return 0;
    // The whole land's coarse grid knows it for places beyond a piece, too.
    site.d_i[0] = LM ? coastDistanceAt(LM.grid, x + origin.x, y + origin.y) : LANDMASS_D0;
    climateAlong(site, origin);
    raiseGround(site);
    return site.level_i[0] + middle[0];
  }

  /** The ordinary ground, without rivers, landform or anything built. */
  function raiseGround(row: GroundRow): void {
    const { count, d_i, inland_i, beach_i, height_i, level_i } = row;
    const depth = LM ? LANDMASS_D0 : maxDepth();
    for (let i = 0; i < count; i++) {
      inland_i[i] = LM ? Math.min(1, d_i[i] / depth) : d_i[i] / depth;
      beach_i[i] = smooth(0, beachW, d_i[i]);
      height_i[i] = 10 * beach_i[i];
      level_i[i] = FLAT_BASE;
    }
    findRegion(row);
    raiseHills(row);
    raiseMountains(row);
    raiseHighland(row);
    raiseDunes(row);
  }

  function heightAt(x: number, y: number, d: number, allow = Infinity): number {
    one.y = y;
    one.x_i[0] = x;
    one.d_i[0] = d;
    one.allow_i[0] = allow;
    raiseRow(one);
    return one.height_i[0];
  }

  function mountainRegion(x: number, y: number, r: number): number {
    one.y = y;
    one.x_i[0] = x;
    one.inland_i[0] = r;
    findRegion(one);
    return one.region_i[0];
  }

  return { raiseRow, heightAt, mountainRegion };
}

/** Lowers the ground into the valleys of rivers. */
function carve({ count, allow_i, height_i }: GroundRow): void {
  for (let i = 0; i < count; i++)
    if (allow_i[i] < height_i[i] + VALLEY_BLEND) height_i[i] = smin(height_i[i], allow_i[i], VALLEY_BLEND);
}

/** Levels the ground under each disc in turn, fading out beyond its rim and at the coast. */
function level(row: GroundRow, flats: readonly Flat[]): void {
  for (let f = 0; f < flats.length; f++)
    if (Math.abs(row.y - flats[f].y) < FLAT_REACH * flats[f].r) levelUnder(row, flats[f]);
}

function levelUnder({ count, y, x_i, beach_i, height_i, level_i }: GroundRow, { x, y: fy, r }: Flat): void {
  const reach = FLAT_REACH * r;
  for (let i = 0; i < count; i++) {
    const square = (x_i[i] - x) ** 2 + (y - fy) ** 2;
    if (square >= reach ** 2) continue;
    const share = (1 - smooth(r, reach, Math.sqrt(square))) * beach_i[i];
    height_i[i] += (level_i[i] - height_i[i]) * share;
  }
}

/** Bends the highest ground over, so that none of it reaches the top. */
function cap({ count, height_i }: GroundRow): void {
  for (let i = 0; i < count; i++) {
    const h = height_i[i];
    if (h > CAP_KNEE)
      height_i[i] = CAP_KNEE + (CAP_TOP - CAP_KNEE) * (1 - Math.exp((CAP_KNEE - h) / (CAP_TOP - CAP_KNEE)));
  }
}

function reshape({ count, height_i }: GroundRow, change_i: Float64Array): void {
  for (let i = 0; i < count; i++) height_i[i] = reshaped(height_i[i], change_i[i]);
}

/**
 * The ground with what a landform adds to it or takes away. Where the canyon cuts down, the hills go with the rock: its
 * floor stays level under mountains too.
 */
export function reshaped(height: number, change: number): number {
  return change < 0 ? height * Math.max(0, 1 + change / CANYON_FLOOR) + change : height + change;
}
