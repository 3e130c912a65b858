/** Finds the cheapest way for a highway between two cells (A*): level, low, dry, and along roads that exist. */

import { CellHeap } from "../grids/cell-heap.js";
import { FIRST_DIAGONAL, STEP_X, STEP_Y } from "../grids/neighbours.js";
import { smooth } from "../noise/smooth.js";
import type { RoadGrid } from "./road-grid.js";

/** A climb's cost grows with its grade squared, and by this much more past the steepest good grade. */
const GRADE_COST = 400;
const STEEP = 0.06;
const STEEP_COST = 4;
/** An existing highway is this much cheaper to follow than new ground. */
const SHARED = 0.6;
/** The estimate's share of the straight distance. */
const ESTIMATE = 0.9;

export class RouteSearch {
  /** What a step onto each cell costs to the unit of way, before its climb. */
  private readonly ground_c: Float32Array;
  private readonly cost_c: Float64Array;
  private readonly from_c: Int32Array;
  /** The search that last reached and last expanded each cell: saves clearing them between searches. */
  private readonly reached_c: Uint16Array;
  private readonly closed_c: Uint16Array;
  private search = 0;
  private readonly heap = new CellHeap();
  /** The search that looked everywhere from each cell's ground and found no way off it; 0 for none. */
  private readonly region_c: Uint16Array;

  constructor(private readonly grid: RoadGrid) {
    const { free, h, maxH, mult } = grid;
    this.ground_c = new Float32Array(mult.length);
    for (let cell = 0; cell < mult.length; cell++)
      if (free[cell]) this.ground_c[cell] = mult[cell] * (1 + 2.5 * smooth(0.45, 0.7, h[cell] / maxH));
    this.cost_c = new Float64Array(mult.length);
    this.from_c = new Int32Array(mult.length);
    this.reached_c = new Uint16Array(mult.length);
    this.closed_c = new Uint16Array(mult.length);
    this.region_c = new Uint16Array(mult.length);
  }

  /** The cells from start to target; null when there is no way. */
  route(start: number, target: number): number[] | null {
    const { G, cs, free, h, onHw } = this.grid;
    const { ground_c, cost_c, from_c, reached_c, closed_c, heap } = this;
    if (this.region_c[start] !== this.region_c[target]) return null;
    const search = ++this.search;
    const tx = target % G;
    const ty = Math.floor(target / G);
    heap.clear();
    cost_c[start] = 0;
    from_c[start] = -1;
    reached_c[start] = search;
    heap.push(start, 0);
    while (!heap.empty) {
      const cell = heap.pop();
      if (cell === target) return this.trace(target);
      if (closed_c[cell] === search) continue;
      closed_c[cell] = search;
      const x = cell % G;
      const y = (cell - x) / G;
      for (let k = 0; k < STEP_X.length; k++) {
        const nx = x + STEP_X[k];
        const ny = y + STEP_Y[k];
        if (nx < 0 || ny < 0 || nx >= G || ny >= G) continue;
        const next = ny * G + nx;
        if (!free[next] || closed_c[next] === search) continue;
        const run = k < FIRST_DIAGONAL ? cs : cs * Math.SQRT2;
        const grade = Math.abs(h[next] - h[cell]) / run;
        const climb = 1 + GRADE_COST * grade * grade + (grade > STEEP ? STEEP_COST : 0);
        const cost = cost_c[cell] + run * climb * ground_c[next] * (onHw[next] ? SHARED : 1);
        if (reached_c[next] === search && cost >= cost_c[next]) continue;
        reached_c[next] = search;
        cost_c[next] = cost;
        from_c[next] = cell;
        const dx = nx - tx;
        const dy = ny - ty;
        heap.push(next, cost + Math.sqrt(dx * dx + dy * dy) * cs * ESTIMATE);
      }
    }
    for (let cell = 0; cell < closed_c.length; cell++)
      if (closed_c[cell] === search) this.region_c[cell] = search;
    return null;
  }

  private trace(target: number): number[] {
    const cells: number[] = [];
    for (let cell = target; cell >= 0; cell = this.from_c[cell]) cells.push(cell);
    return cells.reverse();
  }
}
