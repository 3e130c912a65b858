/** The records of the theatre's mainland: its sectors, terrain tiles, outer pieces, ranges and grids. */

import type { Island } from "../../core/world/island.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import type { Highway } from "../highways/highway.js";
import type { HighwayIndex } from "../highways/highway-index.js";
import type { HighwayPlan } from "../highways/highway-plan.js";
import type { Landform } from "../landform/landform.js";
import type { River } from "../rivers/river.js";
import type { RiverIndex } from "../rivers/river-index.js";

/** Coast distance beyond which a landmass's ground no longer changes with it, world units. */
export const LANDMASS_D0 = 8000;
/**
 * Band of grid kept round a landmass piece's land, world units: more than `LANDMASS_D0`, so that neighbours
 * compute the same coast distance where their grids overlap.
 */
export const LANDMASS_MARGIN = 9000;
/** Most texels a side of a landmass piece's grid: more than a sea island's, since only nearby ones are built. */
export const LANDMASS_MAX_TEX = 1024;

/** A corner of an outline in world units; `coast` on a shore, `lake` on the shore of the inland lake. */
export interface Vertex {
  x: number;
  y: number;
  coast?: boolean;
  lake?: boolean;
}

/** A closed outline: the last vertex joins the first. */
export type Polygon = Vertex[];

/** The inland lake of the second mission. */
export interface Lake {
  /** The closed shore. */
  pts: Polygon;
  cx: number;
  cy: number;
  /** The shore's bounding box. */
  x0: number;
  y0: number;
  x1: number;
  y1: number;
  /** West end of the slit that cuts the lake into the land's outline; the slit runs east from it. */
  slitX: number;
  slitY: number;
}

/** The fourth mission's land and the bay in one of its northern corners. */
export interface Bay {
  outline: Polygon;
  /** Where the carrier anchors. */
  anchor: { x: number; y: number };
  /** The bay's reach along the map's north edge and down its side edge, world units. */
  rx: number;
  ry: number;
}

/** A convex cell and the land inside it. */
export interface LandmassCell {
  /** Convex. */
  cell: Polygon;
  land: Polygon;
  /** The land's centre; the cell's seed point when the centroid falls outside the land. */
  x: number;
  y: number;
  /** From the centre to the farthest corner of the land, world units. */
  size: number;
  /** The land's area, square world units. */
  area: number;
}

/** What gameplay clears and secures. */
export interface LandmassSector extends LandmassCell {
  /** Its land has a shore. */
  coastal: boolean;
  /** Its index among the relaxed sites. */
  site: number;
  /** One terrain piece each. */
  tiles: LandmassCell[];
}

/** A side ridge of a mountain range. */
export interface RangeSpur {
  /** Six points from root to tip, flat x, y. */
  pts: number[];
  len: number;
  /** Half width and the range's height factor at the root. */
  hw: number;
  hf: number;
  side: 0 | 1;
}

export interface MountainRange {
  /** The spine, flat x, y. */
  pts: number[];
  /** Half width, height factor (0 to 1) and arc length at each vertex. */
  w: number[];
  hf: number[];
  s: number[];
  /** How far each side's edge is jagged outwards at an arc length, in half widths. */
  edge: [(s: number) => number, (s: number) => number];
  spurs: RangeSpur[];
}

/** A range's own directions: from the point where it begins, the unit vector to where it ends. */
export interface RangeAxis {
  x: number;
  y: number;
  ux: number;
  uy: number;
}

/** The ranges drawn on a fine grid, from which the height model reads them. */
export interface RangeField {
  /** Cell side, world units. */
  cs: number;
  /** Cells a side. */
  G: number;
  x0: number;
  y0: number;
  /** Distance from the nearest spine in its local half widths; 9 far from every range. */
  dn: Float32Array;
  /** Height factor there. */
  hf: Float32Array;
  /** The nearest range, from 1; 0 far from every one. */
  nearest: Uint8Array;
  /** Each range's axis, in the order of the ranges. */
  axes: RangeAxis[];
}

/** The coarse grid of the whole generated area that the planners work on. */
export interface LandmassGrid {
  cs: number;
  G: number;
  x0: number;
  y0: number;
  /** 1 on land. */
  land: Uint8Array;
  /** Distance to the coast, world units; 0 at sea. */
  dist: Float64Array;
  /** Ground heights, 0 at sea; made by `landmassHeights` the first time they are asked for. */
  h?: Float32Array;
}

/** A flat list of world points in a record of its own: a highway's deck over the canyon. */
export interface CanyonDeck {
  pts: number[];
}

/** The theatre's mainland or big island. Theatre generation fills the fields from `lake` on. */
export interface Landmass {
  seed: string;
  outline: Polygon;
  sectors: LandmassSector[];
  /** Squares of land past the map's edges: ground, rivers and trees only. */
  outer: LandmassCell[];
  ranges: MountainRange[];
  rangeField: RangeField;
  /** Texel side of every piece's terrain grid, world units: one lattice for the whole landmass. */
  texel: number;
  grid: LandmassGrid;

  lake: Lake | null;
  relief: Landform | null;
  /** Rivers may leave across the generated area's border, since there is little or no sea. */
  edgeOutlets: boolean;
  rivers: River[];
  riverIndex: RiverIndex;
  /** As highways, towns and roads are planned round them, where a river's mouth has moved since; null where none has. */
  plannedRivers: RiverIndex | null;
  /** The sectors as islands, in the order of `sectors`. */
  islands: Island[];
  outerPieces: TerrainPiece[];
  highwayPlan: HighwayPlan;
  /** Planned as soon as one of these is asked for, if not before. */
  readonly highways: readonly Highway[];
  readonly highwayIndex: HighwayIndex;
  readonly canyonDecks: readonly CanyonDeck[];
}
