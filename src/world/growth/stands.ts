/**
 * Takes the shadows off trees inside a stand: nobody sees them there, and a dense forest would draw tens of thousands.
 */

import { longer } from "../../core/longer.js";
import { palmSprites } from "../../core/pictures/palm-sprites.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import {
  TREE_FRAME,
  TREE_GRID_SIZE,
  TREE_STRIDE,
  TREE_TINT,
  treeCellAt,
} from "../../core/world/tree-grid.js";
import { growingCells, TREE_NO_SHADOW, visitCell } from "./tree-entries.js";

/** A tree is inside a stand with a neighbour this near on each of eight sides, world units. */
const REACH = 70;
const ALL_SIDES = 0xff;
/** Buckets of the reach's size over a cell and its border. */
const SIDE = Math.ceil(TREE_GRID_SIZE / REACH) + 3;

/** The neighbours as they were found: each one's bucket and place. */
let bucket_i = new Int32Array(4096);
let place_i = new Float64Array(2 * 4096);
/** Their places once more, bucket after bucket, and where each bucket's begin: a row of buckets lies in one piece. */
let sorted_i = new Float64Array(2 * 4096);
const start_b = new Int32Array(SIDE * SIDE + 1);

let count = 0;
/** The corner of the cell at hand. */
let left = 0;
let top = 0;

function* listNeighbours(): Work {
  count = 0;
  for (let dy = -1; dy <= 1; dy++)
    for (let dx = -1; dx <= 1; dx++) {
      const x = left + (dx + 0.5) * TREE_GRID_SIZE;
      const y = top + (dy + 0.5) * TREE_GRID_SIZE;
      yield* visitCell(treeCellAt(x, y), listEntries);
    }
  sortByBucket();
  yield "go on";
}

/** Lists those entries that lie in a bucket. */
function listEntries(entries: Float32Array | Float64Array, from: number, end: number): void {
  if (count + (end - from) / TREE_STRIDE > bucket_i.length) makeRoom(count + (end - from) / TREE_STRIDE);
  for (let o = from; o < end; o += TREE_STRIDE) {
    const x = entries[o] - left;
    // Most entries of the cells around lie far off.
    if (x < -REACH || x > SIDE * REACH) continue;
    const y = entries[o + 1] - top;
    if (y < -REACH || y > SIDE * REACH) continue;
    const column = Math.floor(x / REACH) + 1;
    const row = Math.floor(y / REACH) + 1;
    if (column < 0 || row < 0 || column >= SIDE || row >= SIDE) continue;
    bucket_i[count] = row * SIDE + column;
    place_i[2 * count] = entries[o];
    place_i[2 * count + 1] = entries[o + 1];
    count++;
  }
}

function makeRoom(entries: number): void {
  bucket_i = longer(bucket_i, 2 * entries);
  place_i = longer(place_i, 4 * entries);
  sorted_i = new Float64Array(4 * entries);
}

function sortByBucket(): void {
  start_b.fill(0);
  for (let i = 0; i < count; i++) start_b[bucket_i[i]]++;
  for (let b = 1; b < start_b.length; b++) start_b[b] += start_b[b - 1];
  // Each bucket's end moves to its start as it is filled from behind.
  for (let i = 0; i < count; i++) {
    const to = --start_b[bucket_i[i]];
    sorted_i[2 * to] = place_i[2 * i];
    sorted_i[2 * to + 1] = place_i[2 * i + 1];
  }
}

/**
 * Which eighth of the circle a direction lies in, each with a number of its own, 0 to 7. Asked millions of times for a
 * piece: without an `if`, here and below, its forests are done in two thirds of the time.
 */
function eighthOf(dx: number, dy: number): number {
  return Number(dx > 0) | (Number(dy > 0) << 1) | (Number(Math.abs(dx) > Math.abs(dy)) << 2);
}

/** True with a neighbour in reach in every eighth of the circle. */
function isInside(x: number, y: number): boolean {
  const column = Math.floor((x - left) / REACH) + 1;
  const row = Math.floor((y - top) / REACH) + 1;
  let sides = 0;
  const first = Math.max(0, column - 1);
  const last = Math.min(SIDE - 1, column + 1);
  for (let j = Math.max(0, row - 1); j <= Math.min(SIDE - 1, row + 1); j++) {
    const end = 2 * start_b[j * SIDE + last + 1];
    for (let o = 2 * start_b[j * SIDE + first]; o < end; o += 2) {
      const dx = sorted_i[o] - x;
      const dy = sorted_i[o + 1] - y;
      const square = dx * dx + dy * dy;
      const isNear = Number(square > 0) & Number(square <= REACH * REACH);
      sides |= isNear << eighthOf(dx, dy);
      if (sides === ALL_SIDES) return true;
    }
  }
  return false;
}

/** Marks the trees of a cell; buildings count as neighbours and keep their own shadows. */
function markTrees(entries: Float32Array | Float64Array, from: number, end: number): void {
  for (let o = from; o < end; o += TREE_STRIDE) {
    const isMarked = entries[o + TREE_TINT] >= TREE_NO_SHADOW;
    if (isMarked || entries[o + TREE_FRAME] >= palmSprites.buildingBase) continue;
    if (isInside(entries[o], entries[o + 1])) entries[o + TREE_TINT] += TREE_NO_SHADOW;
  }
}

/** Marks the inner trees of all cells that grow. */
export function* markInnerTrees(): Work {
  for (const cell of growingCells()) {
    left = cell.left;
    top = cell.top;
    yield* listNeighbours();
    yield* visitCell(cell.key, markTrees);
  }
}
