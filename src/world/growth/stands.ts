/**
 * Takes the shadows off trees inside a stand: nobody sees them there, and a dense forest would draw tens of thousands.
 */

import { TREE_GRID_SIZE } from "../../core/constants.js";
import { palmSprites } from "../../core/palm-sprites.js";
import type { Work } from "../../core/time-sliced-job.js";
import { TREE_STRIDE, type TreeEntries, treeCellAt, treeGrid } from "../../core/tree-grid.js";
import { TREE_NO_SHADOW, touchTreeGrid } from "./tree-entries.js";

/** A tree is inside a stand with a neighbour this near on each of eight sides, world units. */
const REACH = 70;
const ALL_SIDES = 0xff;
/** Buckets of the reach's size over a cell and its border. */
const SIDE = Math.ceil(TREE_GRID_SIZE / REACH) + 3;

/** The neighbours' places by bucket: the first of each bucket's chain, and each one's successor. */
const first_b = new Int32Array(SIDE * SIDE);
let next_i = new Int32Array(4096);
let place_i = new Float64Array(2 * 4096);

function* listNeighbours(left: number, top: number): Work {
  first_b.fill(-1);
  let count = 0;
  for (let dy = -1; dy <= 1; dy++)
    for (let dx = -1; dx <= 1; dx++) {
      const cell = treeGrid.get(
        treeCellAt(left + (dx + 0.5) * TREE_GRID_SIZE, top + (dy + 0.5) * TREE_GRID_SIZE),
      );
      for (let o = 0; cell && o < cell.length; o += TREE_STRIDE) {
        const column = Math.floor((cell[o] - left) / REACH) + 1;
        const row = Math.floor((cell[o + 1] - top) / REACH) + 1;
        if (column < 0 || row < 0 || column >= SIDE || row >= SIDE) continue;
        if (count === next_i.length) grow();
        place_i[2 * count] = cell[o];
        place_i[2 * count + 1] = cell[o + 1];
        next_i[count] = first_b[row * SIDE + column];
        first_b[row * SIDE + column] = count++;
      }
      yield "go on";
    }
}

function grow(): void {
  const next = new Int32Array(2 * next_i.length);
  const place = new Float64Array(2 * place_i.length);
  next.set(next_i);
  place.set(place_i);
  next_i = next;
  place_i = place;
}

/** Which eighth of the circle a direction lies in, each with a number of its own. */
function eighthOf(dx: number, dy: number): number {
  return (dx > 0 ? 1 : 0) | (dy > 0 ? 2 : 0) | (Math.abs(dx) > Math.abs(dy) ? 4 : 0);
}

/** True with a neighbour in reach in every eighth of the circle. */
function isInside(x: number, y: number, left: number, top: number): boolean {
  const column = Math.floor((x - left) / REACH) + 1;
  const row = Math.floor((y - top) / REACH) + 1;
  let sides = 0;
  for (let j = Math.max(0, row - 1); j <= Math.min(SIDE - 1, row + 1); j++)
    for (let i = Math.max(0, column - 1); i <= Math.min(SIDE - 1, column + 1); i++)
      for (let other = first_b[j * SIDE + i]; other >= 0; other = next_i[other]) {
        const dx = place_i[2 * other] - x;
        const dy = place_i[2 * other + 1] - y;
        const square = dx * dx + dy * dy;
        if (square === 0 || square > REACH * REACH) continue;
        sides |= 1 << eighthOf(dx, dy);
        if (sides === ALL_SIDES) return true;
      }
  return false;
}

/** Trees looked at between two looks at the clock. */
const TREES_PER_UNIT = 512;

/** Marks the trees of one cell; buildings count as neighbours and keep their own shadows. */
export function* markInnerTrees(key: number): Work {
  const cell = treeGrid.get(key);
  if (!cell) return;
  const left = Math.floor(cell[0] / TREE_GRID_SIZE) * TREE_GRID_SIZE;
  const top = Math.floor(cell[1] / TREE_GRID_SIZE) * TREE_GRID_SIZE;
  yield* listNeighbours(left, top);
  for (let from = 0; from < cell.length; from += TREES_PER_UNIT * TREE_STRIDE) {
    markTrees(cell, from, Math.min(cell.length, from + TREES_PER_UNIT * TREE_STRIDE), left, top);
    yield "go on";
  }
  touchTreeGrid();
}

function markTrees(cell: TreeEntries, from: number, end: number, left: number, top: number): void {
  for (let o = from; o < end; o += TREE_STRIDE) {
    const isMarked = cell[o + 4] >= TREE_NO_SHADOW;
    if (isMarked || cell[o + 2] >= palmSprites.buildingBase) continue;
    if (isInside(cell[o], cell[o + 1], left, top)) cell[o + 4] += TREE_NO_SHADOW;
  }
}
