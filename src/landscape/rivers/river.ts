/** The records of planned rivers and the sizes that planners, index and terrain share. */

import { clamp } from "../../core/numbers.js";

/** Offsets to a river's centreline are stored in the river texture up to this far from it, world units. */
export const RIVER_RANGE = 420;
/** Scale of the half widths in the river texture, world units: no river is wider. */
export const RIVER_HW_MAX = 160;
/** The widest half width of any water, under what its texture can hold, world units. */
export const WIDEST = 155;
/** A river's water fades into the sea's shallows within this distance of the coast, world units. */
export const MOUTH_FADE = 420;
/** How far from its bank a river's valley can reach; no bank distance is reported beyond it. */
export const REACH = 2000;
/** No bed but the canyon's lies lower above the sea. */
export const LOWEST_BED = 0.3;
/** Rise over run of a valley's sides beyond its flood plain. */
export const VALLEY_SLOPE = 0.2;

export interface River {
  /** The centreline from the source down, flat x, y in world units. */
  pts: number[];
  /** Half width at each vertex. */
  hw: number[];
  /** Bed height at each vertex; never rises downstream. */
  bed: number[];
  /** Index in the same list of the river it flows into (a delta branch: that it leaves); −1 for a main stem. */
  parent: number;
  /** Share of open water in a frozen river at each vertex: 1 at a fall and in its pool. */
  open?: number[];
  /** How far from the bank its valley reaches and how steeply its sides rise, where not the usual. */
  vreach?: number;
  vslope?: number;
  /** The canyon's floor river, an oxbow lake, a branch of a delta. */
  canyon?: boolean;
  lake?: boolean;
  delta?: boolean;
  /** Where it falls into the canyon: the lip, the foot and its half width there; null where it runs down a slope. */
  fall?: Waterfall | null;
}

export interface Waterfall {
  x: number;
  y: number;
  fx: number;
  fy: number;
  hw: number;
}

/** The nearest river as `RiverIndex.sample` finds it, and what the valleys allow at the point. */
export interface RiverSample {
  /** Distance to the bank: negative in the water, `REACH` with no river near. */
  dE: number;
  /** From the point to the nearest point of the centreline, and that vector's length. */
  vx: number;
  vy: number;
  dC: number;
  /** The river's half width and share of open water there. */
  hw: number;
  open: number;
  /** The highest the ground may stand here; Infinity outside every valley. */
  allow: number;
}

/** A river's half width for the area it drains, km² (1,000 world units to the km). */
export function riverHalfWidth(area: number): number {
  return clamp(5 + 3.4 * Math.sqrt(area), 7, 150);
}

/** Depth of the channel's middle below its bed line. */
export function riverDepth(hw: number): number {
  return 1.5 + 0.05 * hw;
}

/** A coarse grid of ground heights that rivers are planned on. */
export interface HeightGrid {
  /** World position of the top left corner, and the cells' side. */
  x0: number;
  y0: number;
  cs: number;
  W: number;
  H: number;
  /** 1 on land. */
  land: Uint8Array;
  /** 0 at sea. */
  h: Float32Array;
  /** A sea island's rough land area, km². */
  area?: number;
}
