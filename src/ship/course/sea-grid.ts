/** A coarse map of land and sea in cells of one mile, from which the ship plans where it can steam. */

import { gameState } from "../../core/campaign/game-state.js";
import { THEATER_SIZE } from "../../core/constants.js";
import { landNameAt } from "../../world/index.js";

/** Side of a cell, world units. */
export const CELL = 1000;
/** Owner of a sea cell. */
export const SEA = -1;
/** Farther than any distance on the map, cells. */
const FAR = 1e9;

export interface SeaGrid {
  /** Cells a side, rows from north to south. */
  side: number;
  /** Names of the islands and sectors, in the order first met. */
  names: string[];
  /** Per cell the index of its land's name, or `SEA`. */
  owner: Int16Array;
  /** Per cell the way to the nearest land cell, cells. */
  toLand: Float32Array;
}

let grid: SeaGrid | null = null;
let gridKey = "";

/** The flown theatre's grid: made once and kept until the theatre changes. */
export function seaGrid(): SeaGrid {
  // One seed gives each difficulty and each mission another layout.
  const key = `${gameState.seed}/${gameState.theaterMode}/${THEATER_SIZE}`;
  if (!grid || gridKey !== key) {
    grid = buildSeaGrid();
    gridKey = key;
  }
  return grid;
}

function buildSeaGrid(): SeaGrid {
  const side = Math.ceil(THEATER_SIZE / CELL);
  const owner = new Int16Array(side * side).fill(SEA);
  const indexOf = new Map<string, number>();
  for (let row = 0; row < side; row++) {
    for (let column = 0; column < side; column++) {
      const name = landNameAt({ x: (column + 0.5) * CELL, y: (row + 0.5) * CELL });
      if (name === null) continue;
      let index = indexOf.get(name);
      if (index === undefined) {
        index = indexOf.size;
        indexOf.set(name, index);
      }
      owner[row * side + column] = index;
    }
  }
  const toLand = distances(side, (cell) => owner[cell] !== SEA);
  return { side, names: [...indexOf.keys()], owner, toLand };
}

/**
 * Every cell's way to the nearest seed cell, cells. Two sweeps that pass the neighbours' distances on: at most 8%
 * off the straight distance and a hundred times faster than a search.
 */
export function distances(side: number, isSeed: (cell: number) => boolean): Float32Array {
  const distance = new Float32Array(side * side);
  for (let cell = 0; cell < distance.length; cell++) distance[cell] = isSeed(cell) ? 0 : FAR;
  for (let row = 0; row < side; row++)
    for (let column = 0; column < side; column++) passOn(distance, side, column, row, -1);
  for (let row = side - 1; row >= 0; row--)
    for (let column = side - 1; column >= 0; column--) passOn(distance, side, column, row, 1);
  return distance;
}

/** Takes over what is shorter through the neighbours that the sweep has passed: before (-1) or behind (1) the cell. */
function passOn(distance: Float32Array, side: number, column: number, row: number, behind: 1 | -1): void {
  const cell = row * side + column;
  let least = distance[cell];
  const hasColumn = column + behind >= 0 && column + behind < side;
  if (hasColumn) least = Math.min(least, distance[cell + behind] + 1);
  if (row + behind >= 0 && row + behind < side) {
    const beside = cell + behind * side;
    least = Math.min(least, distance[beside] + 1);
    if (hasColumn) least = Math.min(least, distance[beside + behind] + Math.SQRT2);
    if (column - behind >= 0 && column - behind < side)
      least = Math.min(least, distance[beside - behind] + Math.SQRT2);
  }
  distance[cell] = least;
}

/** True when a whole cell of land surely lies within `clearance` of a world point: a quick no before a dear test. */
export function isSurelyNearLand(
  { side, toLand }: SeaGrid,
  x: number,
  y: number,
  clearance: number,
): boolean {
  const column = Math.floor(x / CELL);
  const row = Math.floor(y / CELL);
  if (column < 0 || column >= side || row < 0 || row >= side) return false;
  return (toLand[row * side + column] + Math.SQRT1_2) * CELL <= clearance;
}
