/**
 * Finds the ship's way through open water to a sector's coast: a shortest-path search over the sea grid that keeps
 * clear of land, then straightened. The order in which neighbours and equal costs are taken is part of the result:
 * the same kill always sends the ship the same way.
 */

import { PIXELS_PER_KM } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import { CellHeap } from "../../landscape/index.js";
import { CELL, distances, SEA, type SeaGrid, seaGrid } from "../course/sea-grid.js";

/** The path and its end keep this far from land, world units. */
export const CLEAR_U = 10 * PIXELS_PER_KM;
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
  return clamp(Math.floor(position / CELL), 0, side - 1);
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

interface SeaSearch {
  grid: SeaGrid;
  /** Distance of each cell to the sector's land, cells. */
  toSector: Float32Array;
  /** What the way to a cell costs, and the cell before it on that way. */
  cost: Float64Array;
  cameFrom: Int32Array;
  open: CellHeap;
  /** The way goes no nearer to land than this, cells. */
  leastWater: number;
  /** The best end so far, and the best one with room for a holding pattern; -1 before there is one. */
  nearest: number;
  roomiest: number;
}

/** The cells from the start to the best open water off the sector, both ends included. */
function* searchSea(grid: SeaGrid, name: number, start: number): Generator<void, number[] | null> {
  const { side, owner, toLand } = grid;
  const toSector = distances(side, (cell) => owner[cell] === name);
  yield;
  const search: SeaSearch = {
    grid,
    toSector,
    cost: new Float64Array(side * side).fill(Number.POSITIVE_INFINITY),
    cameFrom: new Int32Array(side * side).fill(-1),
    open: new CellHeap(),
    // A ship that starts close to land gets out of there, and never goes closer.
    leastWater: Math.min(CLEAR, toLand[start]) - SLACK,
    nearest: -1,
    roomiest: -1,
  };
  const { open, cost } = search;
  const isDone = new Uint8Array(side * side);
  cost[start] = 0;
  open.push(start, 0);
  for (let taken = 1; !open.empty; taken++) {
    if (taken % SEARCH_STEP === 0) yield;
    const cell = open.pop();
    if (isDone[cell]) continue;
    isDone[cell] = 1;
    considerEnd(search, cell);
    reachNeighbours(search, cell);
  }
  return wayTo(search, search.roomiest >= 0 ? search.roomiest : search.nearest);
}

/** Nearer to the sector is better; of equally near cells the one that is reached sooner. */
function isBetterEnd({ toSector, cost }: SeaSearch, cell: number, best: number): boolean {
  if (best < 0 || toSector[cell] < toSector[best] - SAME) return true;
  return Math.abs(toSector[cell] - toSector[best]) <= SAME && cost[cell] < cost[best];
}

function considerEnd(search: SeaSearch, cell: number): void {
  const { side, toLand } = search.grid;
  const column = cell % side;
  const row = (cell - column) / side;
  const toEdge = Math.min(column, row, side - 1 - column, side - 1 - row);
  if (toLand[cell] < CLEAR || toEdge < EDGE) return;
  if (isBetterEnd(search, cell, search.nearest)) search.nearest = cell;
  if (toLand[cell] >= CLEAR + ROOM && isBetterEnd(search, cell, search.roomiest)) search.roomiest = cell;
}

function reachNeighbours({ grid, cost, cameFrom, open, leastWater }: SeaSearch, cell: number): void {
  const { side, owner, toLand } = grid;
  const column = cell % side;
  const row = (cell - column) / side;
  for (let y = Math.max(0, row - 1); y <= Math.min(side - 1, row + 1); y++) {
    for (let x = Math.max(0, column - 1); x <= Math.min(side - 1, column + 1); x++) {
      const next = y * side + x;
      const water = toLand[next];
      if (next === cell || owner[next] !== SEA || (water < CLEAR && water < leastWater)) continue;
      const way = x !== column && y !== row ? Math.SQRT2 : 1;
      const reached = cost[cell] + way * (water < CLEAR ? NEAR_COST : 1);
      if (reached >= cost[next]) continue;
      cost[next] = reached;
      cameFrom[next] = cell;
      open.push(next, reached);
    }
  }
}

function wayTo({ cameFrom }: SeaSearch, end: number): number[] | null {
  if (end < 0) return null;
  const cells: number[] = [];
  for (let cell = end; cell >= 0; cell = cameFrom[cell]) cells.push(cell);
  return cells.reverse();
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
