/** The one big landform of a theatre: the third mission's canyon or the fourth mission's mountain wall. */

import type { Relief } from "./relief.js";

/** A tower or spire on the canyon's floor: its top stands `k` of the depth above the floor. */
export interface CanyonTower {
  x: number;
  y: number;
  r: number;
  k: number;
}

/** A crossing of the canyon from rim to rim, at arc length `s` where the half width is `w`. */
export interface CanyonBridge {
  s: number;
  w: number;
  ax: number;
  ay: number;
  bx: number;
  by: number;
}

/** A watercourse of one half width: the canyon's floor river or an oxbow lake. `pts` is flat x, y. */
export interface CanyonWater {
  pts: number[];
  hw: number;
}

export interface Canyon extends Relief {
  kind: "canyon";
  /** The floor's depth below the ground outside. */
  depth(s: number): number;
  /** 0 where that side is a sheer wall, 1 where it is a long wooded slope. */
  slopeK(s: number, side: number): number;
  /** The rim's jag: positive away from the spine. */
  jag(s: number, side: number): number;
  /** The rim's distance from the spine on a side (+1 or −1), `w` being the half width at `s`. */
  rimAt(s: number, side: number, w: number): number;
  /** How far inside the rims a point is: negative outside, −1e9 with no canyon near. */
  inside(x: number, y: number): number;
  /** The bridge whose line passes within `margin` of a point. */
  onBridge(x: number, y: number, margin?: number): CanyonBridge | null;
  towers: CanyonTower[];
  river: CanyonWater;
  oxbows: CanyonWater[];
  bridges: CanyonBridge[];
}

/** A gap in the wall's core, `half` being half its length along the spine and `level` the saddle's height. */
export interface WallPass {
  s: number;
  half: number;
  level: number;
  kind: "river" | "high";
}

/** A pass's middle on the spine, with the spine's direction there. */
export interface PassPoint {
  x: number;
  y: number;
  ux: number;
  uy: number;
  kind: "river" | "high";
  half: number;
}

export interface MountainWall extends Relief {
  kind: "wall";
  /** The crest's height, before any pass's saddle. */
  crestH(s: number): number;
  /** The impassable core's half width, the wider side's; 0 in a pass's gap. */
  coreHalf(s: number): number;
  /** The same on one side: 0 for the side that `at` reports as +1, 1 for the other. */
  coreSide(s: number, side: 0 | 1): number;
  /** 1 south of the spine, −1 north of it. */
  sideAt(x: number, y: number): 1 | -1;
  /** True when the line crosses the core, not through a pass's gap. */
  losBlocked(ax: number, ay: number, bx: number, by: number): boolean;
  /** How far into the nearest pass's saddle an arc length lies (0 to 1). */
  passAt(s: number): number;
  /** The side index that faces south. */
  southSide: 0 | 1;
  /** The river pass first, then the two high ones. */
  passes: WallPass[];
  passPoints: PassPoint[];
  /** The river's way through its pass, from south to north, a point every 1,000 units. */
  riverPath: { x: number; y: number }[];
}

export type Landform = Canyon | MountainWall;
