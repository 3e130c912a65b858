/**
 * Finds the ship's way through open water to a sector's coast: a shortest-path search over the sea grid that keeps
 * clear of land, then straightened. The order in which neighbours and equal costs are taken is part of the result:
 * the same kill always sends the ship the same way.
 */

import type { Point } from "../../core/geometry.js";
import { CELL, distances, SEA, type SeaGrid, seaGrid } from "./sea-grid.js";

/** Ten kilometres: the path and its end keep this far from land, world units. */
export const CLEAR_U = (10_000 * 1000) / 1609.344;
const CLEAR = CLEAR_U / CELL;
/** More water wanted round the end, for a holding pattern, cells. */
const ROOM = 5;
/** The end keeps this far from the map's edge, cells. */
const EDGE = 3;
/** A step nearer land than `CLEAR` costs this many times as much. */
const NEAR_COST = 8;
/** Slack in comparing single-precision distances, cells. */
const SLACK = 0.01;
/** Two ends are equally near the sector within this, cells. */
const SAME = 1e-6;
/** Spacing of the points tested on a straight line, cells. */
const LINE_STEP = 1 / 3;

/** Cells that the search takes in one go. */
const SEARCH_STEP = 500;

/** A way to open water off a coast, [x, y] in world units; null when there is none. */
export type Reroute = [number, number][] | null;

/** Searches the way from a point to a sector; pauses often, so that a tick can take the search a step at a time. */
export function* planReroute(sector: string, from: Point): Generator<void, Reroute> {
  const grid = seaGrid();
  const name = grid.names.indexOf(sector);
  if (name < 0 || !isCoastal(grid, name)) return null;
  const column = clampCell(from.x, grid.side);
  const row = clampCell(from.y, grid.side);
  yield;
  const cells = yield* searchSea(grid, name, row * grid.side + column);
  return cells && straighten(grid, cells);
}

function clampCell(position: number, side: number): number {
  return Math.max(0, Math.min(side - 1, Math.floor(position / CELL)));
}

/** The sector's land touches the sea somewhere off the map's outer ring. */
function isCoastal({ side, owner }: SeaGrid, name: number): boolean {
  for (let row = 1; row < side - 1; row++) {
    for (let cell = row * side + 1; cell < (row + 1) * side - 1; cell++) {
      if (owner[cell] !== name) continue;
      if (
        owner[cell - side] === SEA ||
        owner[cell + side] === SEA ||
        owner[cell - 1] === SEA ||
        owner[cell + 1] === SEA
      )
        return true;
    }
  }
  return false;
}

/** The cells from the start to the best open water off the sector, both ends included. */
function* searchSea(
  { side, owner, toLand }: SeaGrid,
  name: number,
  start: number,
): Generator<void, number[] | null> {
  const toSector = distances(side, (cell) => owner[cell] === name);
  yield;
  const cost = new Float64Array(side * side).fill(Number.POSITIVE_INFINITY);
  const cameFrom = new Int32Array(side * side).fill(-1);
  const open = new CostHeap();
  // A ship that starts close to land gets out of there, and never goes closer.
  const leastWater = Math.min(CLEAR, toLand[start]) - SLACK;
  cost[start] = 0;
  open.push(0, start);

  let nearest = -1;
  let roomiest = -1;
  const isBetter = (cell: number, best: number): boolean => {
    if (best < 0 || toSector[cell] < toSector[best] - SAME) return true;
    return Math.abs(toSector[cell] - toSector[best]) <= SAME && cost[cell] < cost[best];
  };

  for (let taken = 1; open.size > 0; taken++) {
    if (taken % SEARCH_STEP === 0) yield;
    const reached = open.leastCost;
    const cell = open.pop();
    if (reached > cost[cell]) continue;
    const column = cell % side;
    const row = (cell - column) / side;

    const toEdge = Math.min(column, row, side - 1 - column, side - 1 - row);
    if (toLand[cell] >= CLEAR && toEdge >= EDGE) {
      if (isBetter(cell, nearest)) nearest = cell;
      if (toLand[cell] >= CLEAR + ROOM && isBetter(cell, roomiest)) roomiest = cell;
    }

    for (let dy = -1; dy <= 1; dy++) {
      for (let dx = -1; dx <= 1; dx++) {
        const x = column + dx;
        const y = row + dy;
        if ((dx === 0 && dy === 0) || x < 0 || y < 0 || x >= side || y >= side) continue;
        const next = y * side + x;
        const water = toLand[next];
        if (owner[next] !== SEA || (water < CLEAR && water < leastWater)) continue;
        const step = (dx !== 0 && dy !== 0 ? Math.SQRT2 : 1) * (water < CLEAR ? NEAR_COST : 1);
        if (reached + step >= cost[next]) continue;
        cost[next] = reached + step;
        cameFrom[next] = cell;
        open.push(cost[next], next);
      }
    }
  }

  let cell = roomiest >= 0 ? roomiest : nearest;
  if (cell < 0) return null;
  const path: number[] = [];
  for (; cell >= 0; cell = cameFrom[cell]) path.push(cell);
  return path.reverse();
}

/** Leaves out every cell that a straight line from an earlier one reaches in water as clear as the path's own. */
function straighten(grid: SeaGrid, cells: readonly number[]): [number, number][] {
  const points: [number, number][] = [];
  const centre = (cell: number): [number, number] => [
    ((cell % grid.side) + 0.5) * CELL,
    (Math.floor(cell / grid.side) + 0.5) * CELL,
  ];
  const last = cells.length - 1;
  if (last === 0) return [centre(cells[0])];
  for (let kept = 0; kept < last; ) {
    let next = last;
    while (next > kept + 1 && !isStraightClear(grid, cells, kept, next)) next--;
    points.push(centre(cells[next]));
    kept = next;
  }
  return points;
}

function isStraightClear(
  { side, owner, toLand }: SeaGrid,
  cells: readonly number[],
  from: number,
  to: number,
): boolean {
  let water = CLEAR;
  for (let i = from; i <= to; i++) water = Math.min(water, toLand[cells[i]]);
  const x0 = (cells[from] % side) + 0.5;
  const y0 = Math.floor(cells[from] / side) + 0.5;
  const dx = (cells[to] % side) + 0.5 - x0;
  const dy = Math.floor(cells[to] / side) + 0.5 - y0;
  const steps = Math.ceil(Math.hypot(dx, dy) / LINE_STEP);
  for (let i = 0; i <= steps; i++) {
    const cell = Math.floor(y0 + (dy * i) / steps) * side + Math.floor(x0 + (dx * i) / steps);
    if (owner[cell] !== SEA || toLand[cell] < water - SLACK) return false;
  }
  return true;
}

/** Cells by cost, the cheapest first: a binary heap. */
class CostHeap {
  private readonly costs: number[] = [];
  private readonly cells: number[] = [];

  get size(): number {
    return this.cells.length;
  }

  get leastCost(): number {
    return this.costs[0];
  }

  push(cost: number, cell: number): void {
    let place = this.cells.length;
    while (place > 0) {
      const parent = (place - 1) >> 1;
      if (this.costs[parent] <= cost) break;
      this.costs[place] = this.costs[parent];
      this.cells[place] = this.cells[parent];
      place = parent;
    }
    this.costs[place] = cost;
    this.cells[place] = cell;
  }

  /** Takes the cheapest cell out. */
  pop(): number {
    const { costs, cells } = this;
    const top = cells[0];
    const cost = costs.pop() as number;
    const cell = cells.pop() as number;
    const size = cells.length;
    if (size === 0) return top;
    let place = 0;
    for (;;) {
      const left = 2 * place + 1;
      if (left >= size) break;
      const right = left + 1;
      const child = right < size && costs[right] < costs[left] ? right : left;
      if (costs[child] >= cost) break;
      costs[place] = costs[child];
      cells[place] = cells[child];
      place = child;
    }
    costs[place] = cost;
    cells[place] = cell;
    return top;
  }
}
