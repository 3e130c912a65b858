/** The planning grid as a highway sees it: where it may run and what each cell costs it. */

import { THEATER_SIZE } from "../../core/constants.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import type { Island } from "../../core/world/island.js";
import type { Canyon } from "../landform/landform.js";
import type { Landmass } from "../landmass/landmass.js";
import { smooth } from "../noise/smooth.js";
import { landmassHeights } from "../rivers/height-grid.js";
import { formerLakes } from "../rivers/oxbow-lakes.js";
import { RiverIndex } from "../rivers/river-index.js";

/** Keeps off the landform by this much; a canyon's bridge is wide enough for a highway within this of its line. */
const FROM_LANDFORM = 1000;
const BRIDGE_CORRIDOR = 700;
/** Factors on a cell's cost. */
const NEAR_SEA = 3;
const IN_RIVER = 10;
const NEAR_RIVER = 2.5;
const ON_AIRFIELD = 60;
const ON_COMPOUND = 8;
/** A river's bank is this near to it. */
const RIVERSIDE = 600;
/** Ground this dear is left to those who stand there. */
const DEAR = 2;

/** Ground within `r` of a point that an airfield or a compound makes dearer. */
export interface BuiltUp {
  x: number;
  y: number;
  r: number;
  factor: number;
}

/** What stands on the sectors now. */
export function builtUpGround(islands: readonly Island[]): BuiltUp[] {
  return islands.flatMap(({ airports, structures }) => [
    ...airports.map(({ x, y, flat }) => {
      const field = flat ?? { x, y, r: 1000 };
      return { x: field.x, y: field.y, r: field.r + 600, factor: ON_AIRFIELD };
    }),
    ...structures
      .filter(({ unplaced }) => !unplaced)
      .map(({ x, y, clearR }) => ({ x, y, r: (clearR ?? 600) + 300, factor: ON_COMPOUND })),
  ]);
}

/** Empty until it has surveyed the land. */
export class RoadGrid {
  readonly G: number;
  readonly cs: number;
  readonly x0: number;
  readonly y0: number;
  /** Heights with the canyon bridged. */
  readonly h: Float32Array;
  maxH = 1;
  /** 1 where a highway may run: on the map's land. */
  readonly free: Uint8Array;
  /** Distance to the sea. */
  readonly dist: Float64Array;
  /** What stands in the way, as a factor on the cost. */
  readonly mult: Float32Array;
  /** Highways cross it on its bridges alone. */
  readonly canyon: Canyon | null;
  private readonly formerLakes: RiverIndex;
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
    this.formerLakes = new RiverIndex(this.canyon ? formerLakes(this.canyon, grid) : []);
    this.h = landmassHeights(landmass).slice();
    this.free = new Uint8Array(this.h.length);
    this.mult = new Float32Array(this.h.length).fill(1);
    this.onHw = new Uint8Array(this.h.length);
  }

  /** Finds where on the map's land highways may run and what they cost there, a row at a time. */
  *survey(landmass: Landmass, builtUp: readonly BuiltUp[]): Generator<WorkUnit, void> {
    const heights = landmassHeights(landmass);
    const first = Math.max(0, this.cellOf(-this.y0));
    const last = Math.min(this.G - 1, this.cellOf(THEATER_SIZE - this.y0));
    for (let row = first; row <= last; row++) {
      this.readRow(landmass, heights, row);
      yield "go on";
    }
    this.maxH = highest(this.h);
    for (const { x, y, r, factor } of builtUp) this.weigh(x, y, r, factor);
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

  private cellOf(distance: number): number {
    return Math.floor(distance / this.cs);
  }

  /** Finds where on a row of the map's land highways may run, and what water costs them. */
  private readRow(landmass: Landmass, heights: Float32Array, row: number): void {
    const { grid, relief } = landmass;
    const rivers = landmass.plannedRivers ?? landmass.riverIndex;
    const { G, cs, x0, dist, free, mult } = this;
    const y = this.y0 + (row + 0.5) * cs;
    const last = Math.min(G - 1, this.cellOf(THEATER_SIZE - x0));
    for (let column = Math.max(0, this.cellOf(-x0)); column <= last; column++) {
      const cell = row * G + column;
      const x = x0 + (column + 0.5) * cs;
      if (!grid.land[cell] || !isOnMap(x, y)) continue;
      if (relief?.near(x, y, FROM_LANDFORM) && !this.layDeck(heights, cell, x, y)) continue;
      free[cell] = 1;
      if (dist[cell] < 1500) mult[cell] = NEAR_SEA;
      const bank = Math.min(rivers.bankDistance(x, y), this.formerLakes.bankDistance(x, y));
      if (bank < RIVERSIDE) mult[cell] *= bank < 0 ? IN_RIVER : NEAR_RIVER;
    }
  }

  /** Puts a canyon's bridge on a cell, level with the higher rim; false where none runs. */
  private layDeck(heights: Float32Array, cell: number, x: number, y: number): boolean {
    const bridge = this.canyon?.onBridge(x, y, BRIDGE_CORRIDOR);
    if (!bridge) return false;
    const a = this.cellAt(bridge.ax, bridge.ay);
    const b = this.cellAt(bridge.bx, bridge.by);
    this.h[cell] = Math.max(a < 0 ? 0 : heights[a], b < 0 ? 0 : heights[b]);
    return true;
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

/** The highest of the heights, 1 at least. */
function highest(h: Float32Array): number {
  let most = 1;
  for (let cell = 0; cell < h.length; cell++) if (h[cell] > most) most = h[cell];
  return most;
}

function isOnMap(x: number, y: number): boolean {
  return x >= 0 && y >= 0 && x <= THEATER_SIZE && y <= THEATER_SIZE;
}
