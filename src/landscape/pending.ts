/** What other subsystems already call of the landscape and what isn't planned yet: open sea, no landform. */

import type { Island } from "../core/island.js";
import type { Highway } from "./highways/highway.js";
import { HighwayIndex } from "./highways/highway-index.js";
import type { Canyon, MountainWall, PassPoint } from "./landform/landform.js";
import type { Push } from "./landform/push.js";
import type { Bay, Lake, Landmass, Polygon } from "./landmass/landmass.js";
import type { ReliefMap } from "./relief-map.js";
import type { HeightGrid, River } from "./rivers/river.js";
import { RiverIndex } from "./rivers/river-index.js";

/** A mainland beyond a ragged coast on one side (+1 east, −1 west) of the carrier's route. */
export function coastOutline(
  _seed: string,
  _side: 1 | -1,
  _pathX: (y: number) => number,
  _corridor: number,
): Polygon {
  return [];
}

export function lakeOutline(_seed: string): Lake {
  return { pts: [], cx: 0, cy: 0, x0: 0, y0: 0, x1: 0, y1: 0, slitX: 0, slitY: 0 };
}

/** The outline with the lake cut out of it; sets the lake's slit. */
export function withLake(outline: Polygon, _lake: Lake): Polygon {
  return outline;
}

/** The whole generated area. */
export function interiorOutline(): Polygon {
  return [];
}

/** Land with a bay in its north-west (−1) or north-east (+1) corner. */
export function bayOutline(_seed: string, _side: 1 | -1): Bay {
  return { outline: [], anchor: { x: 0, y: 0 }, rx: 0, ry: 0 };
}

export function bigIslandOutline(_seed: string, _cx: number, _cy: number, _rx: number, _ry = _rx): Polygon {
  return [];
}

export interface LandmassOptions {
  /** How many sectors. */
  count?: number;
  noRanges?: boolean;
  /** Land to a terrain tile, square world units. */
  tileArea?: number;
}

/** Cuts an outline into sectors, tiles and outer pieces, and raises its mountain ranges. */
export function buildLandmass(
  seed: string,
  outline: Polygon,
  _targetArea: number,
  _options: LandmassOptions = {},
): Landmass {
  const none = new Float32Array(0);
  return {
    seed,
    outline,
    sectors: [],
    outer: [],
    ranges: [],
    rangeField: { cs: 500, G: 0, x0: 0, y0: 0, dn: none, hf: none, s: none, n: none },
    texel: 80,
    grid: { cs: 1000, G: 0, x0: 0, y0: 0, land: new Uint8Array(0), dist: new Float64Array(0) },
    lake: null,
    relief: null,
    edgeOutlets: false,
    rivers: [],
    riverIndex: new RiverIndex([]),
    islands: [],
    outerPieces: [],
    highways: [],
    highwayIndex: new HighwayIndex([]),
    canyonDecks: [],
  };
}

export function planCanyon(_seed: string, _push: Push): Canyon | null {
  return null;
}

export function planWall(_seed: string, _bay: Bay, _baySide: 1 | -1): MountainWall | null {
  return null;
}

/** The coarse ground heights of a sea island, for its rivers and the relief map. */
export function islandHeightGrid(_island: Pick<Island, "x" | "y" | "size" | "points" | "seed">): HeightGrid {
  return { x0: 0, y0: 0, cs: 150, W: 0, H: 0, land: new Uint8Array(0), h: new Float32Array(0) };
}

export function planIslandRivers(
  _island: Pick<Island, "x" | "y" | "size" | "points" | "seed">,
  _grid?: HeightGrid,
): River[] {
  return [];
}

export function planLandmassRivers(_landmass: Landmass): River[] {
  return [];
}

/** Redraws the river through the wall's low pass as a meandering channel, in place. */
export function meanderPassRiver(
  _landmass: Landmass,
  _rivers: River[],
  _pass: PassPoint,
  _seed: string,
): void {}

/** Splits the pass river's mouth into a fan; answers how many branches it added to the list. */
export function addDelta(_landmass: Landmass, _rivers: River[], _pass: PassPoint, _seed: string): number {
  return 0;
}

/** The rivers with the canyon's own in place of what would have flowed through it. */
export function addCanyonRivers(_landmass: Landmass, rivers: River[]): River[] {
  return rivers;
}

/** One network for the whole landmass, once its sectors are populated. */
export function planHighways(_landmass: Landmass): Highway[] {
  return [];
}

/** Paints the theatre's relief; null where there is no page to paint on. */
export function buildReliefMap(_islands: readonly Island[], _landmass: Landmass | null): ReliefMap | null {
  return null;
}
