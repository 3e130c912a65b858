/** The third mission's canyon: a deep cut across the whole map with a river on its floor. */

import { smooth } from "../ground/smooth.js";
import type { CanyonProfile, RiverBelt } from "./canyon-profile.js";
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

/** The widest half width with its jag, and a little more, world units. */
const REACH = 10_800;
/** Side of the squares by which towers are found. */
const TOWER_CELL = 2500;
/** Spreads tower columns apart in the map's integer keys. */
const KEY_STRIDE = 100_003;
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

  /** `hills` gives the height of the floor's hills at a point. */
  constructor(
    spine: Spine,
    private readonly profile: CanyonProfile,
    private readonly hills: (x: number, y: number) => number,
  ) {
    super(spine, REACH);
  }

  /** From the spine to the rim, before its jag. */
  halfWidth(s: number): number {
    return this.profile.halfWidth(s);
  }

  /** The floor's depth below the ground outside. */
  depth(s: number): number {
    return this.profile.depth(s);
  }

  /** 0 where a side (+1 or −1) is a sheer wall, 1 where it is a long wooded slope. */
  slopeK(s: number, side: number): number {
    return this.profile.slopeK(s, side);
  }

  /** The rim's distance from the spine on a side, `w` being the half width there. */
  rimAt(s: number, side: number, w: number): number {
    return this.profile.rimAt(s, side, w);
  }

  /** Where the floor river meanders; every call fills the same record. */
  belt(s: number): Readonly<RiverBelt> {
    return this.profile.belt(s);
  }

  /** How far inside the rims a point is, negative outside. */
  inside(x: number, y: number): number {
    const { k, d, s, side, w } = this.at(x, y);
    return k < 0 ? FAR_OUTSIDE : this.rimAt(s, side, w) - d;
  }

  blocked(x: number, y: number): boolean {
    return this.inside(x, y) > 0;
  }

  near(x: number, y: number, margin: number): boolean {
    return this.inside(x, y) > -margin;
  }

  extra(x: number, y: number): number {
    const { k, d, s, side, w } = this.at(x, y);
    if (k < 0) return 0;
    const rim = this.rimAt(s, side, w);
    if (d >= rim) return 0;
    const depth = this.depth(s);
    const e = rim - d;
    // Inside a bend the nearest point of the spine leaps: the sides' shape must not leap with it.
    const at = s + (this.abeam(x, y) - s) * smooth(2000, 5000, d);
    let h = -depth * this.profile.wallDown(at, side, e, w) * (0.97 + 0.03 * (1 - d / rim));
    const floor = smooth(800, 2000, e) * (1 - this.slopeK(at, side) * (1 - smooth(5000, 6000, e)));
    if (floor > 0) {
      const { centre, half } = this.belt(s);
      const dry = floor * smooth(half + 700, half + 1500, Math.abs(d * side - centre));
      if (dry > 0) h += this.hills(x, y) * dry;
    }
    return this.towerTop(x, y, depth, h);
  }

  /** The height at a point, or that of a tower that stands there. */
  private towerTop(x: number, y: number, depth: number, height: number): number {
    const towers = this.towerGrid.get(towerKey(Math.floor(x / TOWER_CELL), Math.floor(y / TOWER_CELL)));
    if (!towers) return height;
    let h = height;
    for (let i = 0; i < towers.length; i++) {
      const { x: tx, y: ty, r, k } = towers[i];
      const square = (x - tx) ** 2 + (y - ty) ** 2;
      if (square < r * r) h = Math.max(h, depth * (k * (1 - smooth(0.72 * r, r, Math.sqrt(square))) - 1));
    }
    return h;
  }

  addTower(tower: CanyonTower): void {
    this.towers.push(tower);
    const { x, y, r } = tower;
    for (let i = Math.floor((x - r) / TOWER_CELL); i <= Math.floor((x + r) / TOWER_CELL); i++)
      for (let j = Math.floor((y - r) / TOWER_CELL); j <= Math.floor((y + r) / TOWER_CELL); j++) {
        const list = this.towerGrid.get(towerKey(i, j));
        if (list) list.push(tower);
        else this.towerGrid.set(towerKey(i, j), [tower]);
      }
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

function towerKey(column: number, row: number): number {
  return column * KEY_STRIDE + row;
}
