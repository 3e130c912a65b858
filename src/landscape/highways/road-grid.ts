/** The planning grid as a highway sees it: where it may run and what each cell costs it. */

import { THEATER_SIZE } from "../../core/constants.js";
import { smooth } from "../ground/smooth.js";
import type { Canyon, Landform } from "../landform/landform.js";
import type { Landmass } from "../landmass/landmass.js";
import { landmassHeights } from "../rivers/height-grid.js";

/** Keeps off the landform by this much; a canyon's bridge is wide enough for a highway within this of its line. */
const FROM_LANDFORM = 1000;
const BRIDGE_CORRIDOR = 700;
/** Factors on a cell's cost. */
const NEAR_SEA = 3;
const IN_RIVER = 10;
const NEAR_RIVER = 2.5;
const ON_AIRFIELD = 60;
const ON_COMPOUND = 8;
/** Ground this dear is left to those who stand there. */
const DEAR = 2;

export class RoadGrid {
  readonly G: number;
  readonly cs: number;
  readonly x0: number;
  readonly y0: number;
  /** Heights with the canyon bridged. */
  readonly h: Float32Array;
  readonly maxH: number;
  /** 1 where a highway may run. */
  readonly free: Uint8Array;
  /** Distance to the sea. */
  readonly dist: Float64Array;
  /** What stands in the way, as a factor on the cost. */
  readonly mult: Float32Array;
  /** Highways cross it on its bridges alone. */
  readonly canyon: Canyon | null;
  /** 1 where a highway runs already. */
  readonly onHw: Uint8Array;

  constructor(landmass: Landmass) {
    const { grid, relief } = landmass;
    this.G = grid.G;
    this.cs = grid.cs;
    this.x0 = grid.x0;
    this.y0 = grid.y0;
    this.dist = grid.dist;
    this.canyon = relief?.kind === "canyon" ? relief : null;
    const heights = landmassHeights(landmass);
    this.h = relief ? heights.slice() : heights;
    this.free = grid.land.slice();
    this.mult = new Float32Array(this.free.length).fill(1);
    this.onHw = new Uint8Array(this.free.length);
    for (let cell = 0; cell < this.free.length; cell++)
      if (this.free[cell] && !isOnMap(this.x(cell), this.y(cell))) this.free[cell] = 0;
    if (relief) this.keepOff(relief, heights);
    let maxH = 1;
    for (const height of this.h) if (height > maxH) maxH = height;
    this.maxH = maxH;
    this.weighWater(landmass);
    for (const { airports, structures } of landmass.islands) {
      for (const { x, y, flat } of airports) {
        const field = flat ?? { x, y, r: 1000 };
        this.weigh(field.x, field.y, field.r + 600, ON_AIRFIELD);
      }
      for (const { x, y, clearR, unplaced } of structures)
        if (!unplaced) this.weigh(x, y, (clearR ?? 600) + 300, ON_COMPOUND);
    }
  }

  x(cell: number): number {
    return this.x0 + ((cell % this.G) + 0.5) * this.cs;
  }

  y(cell: number): number {
    return this.y0 + (Math.floor(cell / this.G) + 0.5) * this.cs;
  }

  /** The cell that holds a point, −1 off the grid. */
  cellAt(x: number, y: number): number {
    const i = Math.floor((x - this.x0) / this.cs);
    const j = Math.floor((y - this.y0) / this.cs);
    return i >= 0 && j >= 0 && i < this.G && j < this.G ? j * this.G + i : -1;
  }

  /** How little a cell suits a hub or a border crossing: built-up ground and high ground, as a distance. */
  unfitness(cell: number): number {
    return (this.mult[cell] > DEAR ? 20_000 : 0) + smooth(0.4, 0.7, this.h[cell] / this.maxH) * 15_000;
  }

  private keepOff(relief: Landform, heights: Float32Array): void {
    for (let cell = 0; cell < this.free.length; cell++) {
      if (!this.free[cell] || !relief.near(this.x(cell), this.y(cell), FROM_LANDFORM)) continue;
      const bridge = this.canyon?.onBridge(this.x(cell), this.y(cell), BRIDGE_CORRIDOR);
      if (!bridge) {
        this.free[cell] = 0;
        continue;
      }
      // A deck runs level with the higher rim.
      const a = this.cellAt(bridge.ax, bridge.ay);
      const b = this.cellAt(bridge.bx, bridge.by);
      this.h[cell] = Math.max(a < 0 ? 0 : heights[a], b < 0 ? 0 : heights[b]);
    }
  }

  private weighWater({ riverIndex }: Landmass): void {
    for (let cell = 0; cell < this.free.length; cell++) {
      if (!this.free[cell]) continue;
      if (this.dist[cell] < 1500) this.mult[cell] *= NEAR_SEA;
      if (riverIndex.empty) continue;
      const bank = riverIndex.bankDistance(this.x(cell), this.y(cell));
      if (bank < 600) this.mult[cell] *= bank < 0 ? IN_RIVER : NEAR_RIVER;
    }
  }

  /** Makes the cells within `r` of a point dearer. */
  private weigh(x: number, y: number, r: number, factor: number): void {
    const span = Math.ceil(r / this.cs);
    const column = Math.floor((x - this.x0) / this.cs);
    const row = Math.floor((y - this.y0) / this.cs);
    for (let j = Math.max(0, row - span); j <= Math.min(this.G - 1, row + span); j++)
      for (let i = Math.max(0, column - span); i <= Math.min(this.G - 1, column + span); i++) {
        const cell = j * this.G + i;
        if (this.free[cell] && (this.x(cell) - x) ** 2 + (this.y(cell) - y) ** 2 < r * r)
          this.mult[cell] *= factor;
      }
  }
}

function isOnMap(x: number, y: number): boolean {
  return x >= 0 && y >= 0 && x <= THEATER_SIZE && y <= THEATER_SIZE;
}
