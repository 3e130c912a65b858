/** The third mission's canyon: a deep cut across the whole map with a river on its floor. */

import type { Point } from "../../core/geometry.js";
import { addToList, squareKey } from "../../core/keyed-lists.js";
import { asShare } from "../../core/numbers.js";
import { type PointRow, ROW_POINTS, WORLD } from "../ground/ground-row.js";
import { smooth } from "../noise/smooth.js";
import { type CanyonProfile, type RiverBelt, slopeWidth } from "./canyon-profile.js";
import { Relief, type Spine } from "./relief.js";

/** A tower or spire on the floor: its top stands `k` of the depth above the floor; no longer there when `r` is 0. */
export interface CanyonTower {
  x: number;
  y: number;
  r: number;
  k: number;
}

/** A crossing from rim to rim, at arc length `s` where the half width is `w`. */
export interface CanyonBridge {
  s: number;
  w: number;
  ax: number;
  ay: number;
  bx: number;
  by: number;
}

/** A watercourse of one half width: the floor river or an oxbow lake. `pts` is flat x, y. */
export interface CanyonWater {
  pts: number[];
  hw: number;
}

/** Fills in the heights of the floor's hills at the first `count` points of a row. */
export type FloorHills = (x_k: Float64Array, y: number, count: number, hills_k: Float64Array) => void;

/** The widest half width with its jag, and a little more, world units. */
const REACH = 10_800;
/** How wide a ledge part way down a wall is, and the scree at a wall's foot, world units. */
const LEDGE = 380;
const SCREE = 600;
/** The drawn ground begins to fall this far before the rim, world units. */
const ROUNDED_RIM = 140;
/** Side of the squares by which towers are found. */
const TOWER_CELL = 2500;
/** Reported where no canyon is near. */
const FAR_OUTSIDE = -1e9;

export class Canyon extends Relief {
  readonly kind = "canyon";
  readonly towers: CanyonTower[] = [];
  river: CanyonWater = { pts: [], hw: 0 };
  oxbows: CanyonWater[] = [];
  /** In rising arc length. */
  bridges: CanyonBridge[] = [];
  private readonly towerGrid = new Map<number, CanyonTower[]>();
  /** Of a row's points near the spine: how far within the rims they are, and where along it their side has its shape from. */
  private readonly within_k = new Float64Array(ROW_POINTS);
  private readonly shape_k = new Float64Array(ROW_POINTS);
  /** Their share of the floor, its hills, and what the canyon adds in all. */
  private readonly floor_k = new Float64Array(ROW_POINTS);
  private readonly hills_k = new Float64Array(ROW_POINTS);
  private readonly extra_k = new Float64Array(ROW_POINTS);

  constructor(
    spine: Spine,
    private readonly profile: CanyonProfile,
    private readonly hills: FloorHills,
  ) {
    super(spine, REACH);
  }

  /** Cuts the canyon across at one arc length. */
  private cut(s: number): CanyonProfile {
    this.profile.s_i[0] = s;
    this.profile.findRims(1);
    return this.profile;
  }

  /** From the spine to the rim, before its jag. */
  halfWidth(s: number): number {
    return this.cut(s).half_i[0];
  }

  /** The floor's depth below the ground outside. */
  depth(s: number): number {
    return this.profile.depthAt(s);
  }

  /** 0 where a side (+1 or −1) is a sheer wall, 1 where it is a long wooded slope. */
  slopeK(s: number, side: number): number {
    return this.cut(s).slope_i[side > 0 ? 0 : 1][0];
  }

  /** The rim's distance from the spine on a side. */
  rimAt(s: number, side: number): number {
    return this.cut(s).rim_i[side > 0 ? 0 : 1][0];
  }

  /** Where the floor river meanders. */
  belt(s: number): RiverBelt {
    const { centre_i, belt_i } = this.belts([s], 0, 1);
    return { centre: centre_i[0], half: belt_i[0] };
  }

  /** The same at up to a row's number of places, `count` from `from` on. */
  belts(s_k: readonly number[], from: number, count: number): Pick<CanyonProfile, "centre_i" | "belt_i"> {
    for (let i = 0; i < count; i++) this.profile.s_i[i] = s_k[from + i];
    this.profile.findRims(count);
    this.profile.findBelts(count);
    return this.profile;
  }

  /** How far inside the rims a point is, negative outside. */
  inside(x: number, y: number): number {
    if (!this.findPoint(x, y)) return FAR_OUTSIDE;
    this.findWithin(1);
    return this.within_k[0];
  }

  blocked({ x, y }: Readonly<Point>): boolean {
    return this.near(x, y, 0);
  }

  /** True where a highway runs on a bridge: over the canyon and where the ground rounds off towards it. */
  isBridged(x: number, y: number): boolean {
    return this.near(x, y, ROUNDED_RIM);
  }

  near(x: number, y: number, margin: number): boolean {
    // Most places asked about lie farther out than any rim.
    if (!this.findPoint(x, y) || this.d_k[0] >= REACH + margin) return false;
    this.findWithin(1);
    return this.within_k[0] > -margin;
  }

  extraAlong(row: PointRow, origin: Point, extra_i: Float64Array): void {
    extra_i.fill(0, 0, row.count);
    const near = this.findNearest(row, origin);
    if (near === 0 || !this.findWithin(near)) return;
    this.cutSides(near);
    this.raiseHills(near);
    this.raiseTowers(near);
    for (let k = 0; k < near; k++) extra_i[this.i_k[k]] = this.extra_k[k];
  }

  /** Answers how far inside the rims the points of a row would be if no rim were jagged, negative outside. */
  insideAlong(row: PointRow, inside_i: Float64Array): void {
    inside_i.fill(FAR_OUTSIDE, 0, row.count);
    const near = this.findNearest(row, WORLD);
    this.findShapePlaces(near);
    this.profile.s_i.set(this.shape_k);
    this.profile.findRims(near);
    for (let k = 0; k < near; k++) inside_i[this.i_k[k]] = this.profile.half_i[k] - this.d_k[k];
  }

  /** Finds how far within its rim each point lies; answers whether any does. */
  private findWithin(near: number): boolean {
    const { d_k, side_k, within_k, profile } = this;
    profile.s_i.set(this.s_k);
    profile.findRims(near);
    const [right, left] = profile.rim_i;
    let isWithin = false;
    for (let k = 0; k < near; k++) {
      within_k[k] = (side_k[k] > 0 ? right[k] : left[k]) - d_k[k];
      isWithin ||= within_k[k] > 0;
    }
    return isWithin;
  }

  /** Inside a bend the nearest point of the spine leaps: the sides' shape must not leap with it. */
  private findShapePlaces(near: number): void {
    const { y, x_k, s_k, d_k, shape_k } = this;
    for (let k = 0; k < near; k++)
      shape_k[k] = s_k[k] + (this.abeam(x_k[k], y) - s_k[k]) * smooth(2000, 5000, d_k[k]);
  }

  private cutSides(near: number): void {
    this.findShapePlaces(near);
    this.extra_k.fill(0, 0, near);
    this.floor_k.fill(0, 0, near);
    for (let side = 0; side < 2; side++) this.cutSide(side, near);
  }

  private cutSide(side: number, near: number): void {
    const { d_k, side_k, within_k, shape_k, floor_k, extra_k, profile } = this;
    const { half_i, depth_i, shape } = profile;
    const rim_i = profile.rim_i[side];
    profile.findShapes(side, shape_k, near);
    for (let k = 0; k < near; k++) {
      /** How far in from the rim. */
      const e = within_k[k];
      if (e <= 0 || side_k[k] > 0 !== (side === 0)) continue;
      // A sheer face, in places stepped by a ledge, with scree at its foot.
      const face = 200 + 150 * (0.5 + 0.5 * shape.face_i[k]);
      const ledge = smooth(0.55, 0.75, shape.ledge_i[k]);
      const lower = 0.55 * face + LEDGE;
      const foot = 1.1 * face + LEDGE;
      const stepped = 0.45 * smooth(0, 0.55 * face, e) + 0.55 * smooth(lower, foot, e);
      const wall = Math.min(1, smooth(0, face, e) * (1 - ledge) + stepped * ledge);
      const scree = face * (1 - ledge) + foot * ledge;
      const sheer = 0.93 * wall + 0.07 * smooth(scree, scree + SCREE, e);
      // Or a short lip, then a long wooded slope that eases out onto the floor.
      const wooded = smooth(0.45, 0.7, shape.slope_i[k]);
      const down = 1 - (1 - asShare(e / slopeWidth(half_i[k]))) ** 1.6;
      const slope = 0.12 * smooth(0, 160, e) + 0.88 * down;

      const fall = sheer * (1 - wooded) + slope * wooded;
      extra_k[k] = -depth_i[k] * fall * (0.97 + 0.03 * (1 - d_k[k] / rim_i[k]));
      floor_k[k] = smooth(800, 2000, e) * (1 - wooded * (1 - smooth(5000, 6000, e)));
    }
  }

  /** Hills stand on the floor wherever it isn't the river's. */
  private raiseHills(near: number): void {
    const { d_k, side_k, floor_k, hills_k, extra_k, profile } = this;
    profile.findBelts(near);
    this.hills(this.x_k, this.y, near, hills_k);
    for (let k = 0; k < near; k++) {
      const half = profile.belt_i[k];
      const off = Math.abs(d_k[k] * side_k[k] - profile.centre_i[k]);
      extra_k[k] += hills_k[k] * (floor_k[k] * smooth(half + 700, half + 1500, off));
    }
  }

  /** Raises the points on which a tower stands to its top. */
  private raiseTowers(near: number): void {
    const { y, x_k, within_k, extra_k, profile } = this;
    const row = Math.floor(y / TOWER_CELL);
    for (let k = 0; k < near; k++) {
      const towers = within_k[k] > 0 && this.towerGrid.get(squareKey(Math.floor(x_k[k] / TOWER_CELL), row));
      if (!towers) continue;
      for (let t = 0; t < towers.length; t++) {
        const tower = towers[t];
        const { r } = tower;
        const square = (x_k[k] - tower.x) ** 2 + (y - tower.y) ** 2;
        if (square >= r * r) continue;
        const top = tower.k * (1 - smooth(0.72 * r, r, Math.sqrt(square))) - 1;
        extra_k[k] = Math.max(extra_k[k], profile.depth_i[k] * top);
      }
    }
  }

  addTower(tower: CanyonTower): void {
    this.towers.push(tower);
    const { x, y, r } = tower;
    for (let i = Math.floor((x - r) / TOWER_CELL); i <= Math.floor((x + r) / TOWER_CELL); i++)
      for (let j = Math.floor((y - r) / TOWER_CELL); j <= Math.floor((y + r) / TOWER_CELL); j++)
        addToList(this.towerGrid, squareKey(i, j), tower);
  }

  /** The bridge on whose line a point lies, or within `margin` of it. */
  onBridge(x: number, y: number, margin = 500): CanyonBridge | null {
    for (const bridge of this.bridges) {
      const dx = bridge.bx - bridge.ax;
      const dy = bridge.by - bridge.ay;
      const square = dx * dx + dy * dy;
      const t = ((x - bridge.ax) * dx + (y - bridge.ay) * dy) / square;
      const aside = Math.abs((x - bridge.ax) * dy - (y - bridge.ay) * dx) / Math.sqrt(square);
      if (t > -0.05 && t < 1.05 && aside < margin) return bridge;
    }
    return null;
  }
}
