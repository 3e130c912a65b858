/**
 * Puts trees and buildings into the tree grid, from which the drawing takes them. A piece has hundreds of thousands:
 * while it grows they stand in blocks of one large array, cell by cell, and join the grid when all have come.
 */

import type { Point } from "../../core/geometry.js";
import { longer } from "../../core/longer.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import {
  TREE_FRAME,
  TREE_GRID_SIZE,
  TREE_LIFT,
  TREE_SIZE,
  TREE_STRIDE,
  TREE_TINT,
  treeCellAt,
  treeGrid,
} from "../../core/world/tree-grid.js";
import { lendGrid, takeBack } from "../../terrain/index.js";

/** The tint bit of a tree that is drawn without its shadow. */
export const TREE_NO_SHADOW = 0x1000000;

/** Raised whenever the grid changes in a way that must show at once. */
export let treeGridVersion = 0;
export function touchTreeGrid(): void {
  treeGridVersion++;
}

/** Numbers of a block: 64 entries. */
const BLOCK = 64 * TREE_STRIDE;
/** Blocks looked at between two looks at the clock. */
const BLOCKS_PER_UNIT = 8;
/** Blocks for which there is room from the start: a sector's dense forests. */
const USUAL = 8192;

/** Lent as long as something grows. */
let number_b = new Float64Array(0);
/** The next block of the same cell; 0 after its last. */
let next_b = new Int32Array(USUAL);
let blocks = 1;

/** A cell that grows. */
interface GrowingCell {
  key: number;
  /** Its north-west corner, world units. */
  left: number;
  top: number;
  /** Its first and last block, and how many numbers it has. */
  first: number;
  last: number;
  length: number;
}

const growing = new Map<number, GrowingCell>();

/** A theatre is left: what stood and what was growing goes with it. */
export function clearTreeGrid(): void {
  treeGrid.clear();
  endGrowth();
}

function endGrowth(): void {
  growing.clear();
  takeBack(number_b);
  number_b = new Float64Array(0);
  blocks = 1;
}

function newBlock(): number {
  if (blocks === next_b.length) next_b = longer(next_b);
  if (blocks * BLOCK >= number_b.length) {
    const roomier = lendGrid(Float64Array, next_b.length * BLOCK);
    roomier.set(number_b);
    takeBack(number_b);
    number_b = roomier;
  }
  next_b[blocks] = 0;
  return blocks++;
}

/** Lets a cell grow on from what stands there already. */
function openCell(key: number, x: number, y: number): GrowingCell {
  const left = Math.floor(x / TREE_GRID_SIZE) * TREE_GRID_SIZE;
  const top = Math.floor(y / TREE_GRID_SIZE) * TREE_GRID_SIZE;
  const block = newBlock();
  const cell: GrowingCell = { key, left, top, first: block, last: block, length: 0 };
  growing.set(key, cell);
  const standing = treeGrid.get(key) ?? [];
  for (let from = 0; from < standing.length; from += TREE_STRIDE) {
    const o = nextPlace(cell);
    for (let i = 0; i < TREE_STRIDE; i++) number_b[o + i] = standing[from + i];
  }
  return cell;
}

/** Makes room for one more entry; the answer is where its numbers go. */
function nextPlace(cell: GrowingCell): number {
  const used = cell.length % BLOCK;
  if (used === 0 && cell.length > 0) {
    const block = newBlock();
    next_b[cell.last] = block;
    cell.last = block;
  }
  cell.length += TREE_STRIDE;
  return cell.last * BLOCK + used;
}

/** A tree or building at a point of the map, as the tree grid has it. */
interface TreeEntry extends Point {
  frame: number;
  lift: number;
  tint: number;
  size: number;
}

/** Adds an entry and answers its place in its cell's list. */
export function addTreeEntry({ x, y, frame, lift, tint, size }: TreeEntry): number {
  const key = treeCellAt(x, y);
  const cell = growing.get(key) ?? openCell(key, x, y);
  const o = nextPlace(cell);
  number_b[o] = x;
  number_b[o + 1] = y;
  number_b[o + TREE_FRAME] = frame;
  number_b[o + TREE_LIFT] = lift;
  number_b[o + TREE_TINT] = tint;
  number_b[o + TREE_SIZE] = size;
  return cell.length - TREE_STRIDE;
}

export function growingCells(): IterableIterator<Readonly<GrowingCell>> {
  return growing.values();
}

/** Looks at the entries from `from` up to `end` in a list of numbers. */
type Visit = (entries: Float32Array | Float64Array, from: number, end: number) => void;

/** Visits all entries of a cell, a growing one's block by block. */
export function* visitCell(key: number, visit: Visit): Work {
  const cell = growing.get(key);
  if (cell) {
    let left = cell.length;
    let visited = 0;
    for (let block = cell.first; block > 0; block = next_b[block]) {
      visit(number_b, block * BLOCK, block * BLOCK + Math.min(BLOCK, left));
      left -= BLOCK;
      if (++visited % BLOCKS_PER_UNIT === 0) yield "go on";
    }
    return;
  }
  const standing = treeGrid.get(key);
  if (!standing) return;
  visit(standing, 0, standing.length);
  yield "go on";
}

/** More than 32-bit floats of the map's size are apart, world units. */
const FLOAT_STEP = 1 / 16;

/** A coordinate as a 32-bit float that still lies in its cell. */
function withinCell(v: number): number {
  const rounded = Math.fround(v);
  const isWithin = Math.floor(rounded / TREE_GRID_SIZE) === Math.floor(v / TREE_GRID_SIZE);
  return isWithin ? rounded : rounded - FLOAT_STEP;
}

/** Hands a cell's entries to the grid, written into `packed`. */
function closeCell({ key, first, length }: GrowingCell, packed: Float32Array): void {
  let to = 0;
  for (let block = first; block > 0; block = next_b[block])
    for (let o = block * BLOCK; o < (block + 1) * BLOCK && to < length; o += TREE_STRIDE) {
      const tint = number_b[o + TREE_TINT];
      packed[to] = withinCell(number_b[o]);
      packed[to + 1] = withinCell(number_b[o + 1]);
      packed[to + TREE_FRAME] = number_b[o + TREE_FRAME];
      packed[to + TREE_LIFT] = number_b[o + TREE_LIFT];
      // A tint with its no-shadow bit is one bit too long: the faintest of blue goes.
      packed[to + TREE_TINT] = tint >= TREE_NO_SHADOW ? tint & ~1 : tint;
      packed[to + TREE_SIZE] = number_b[o + TREE_SIZE];
      to += TREE_STRIDE;
    }
  // A building may have fallen meanwhile.
  const standing = treeGrid.get(key) ?? [];
  for (let o = 0; o < standing.length; o += TREE_STRIDE) {
    packed[o + TREE_FRAME] = standing[o + TREE_FRAME];
    packed[o + TREE_SIZE] = standing[o + TREE_SIZE];
  }
  treeGrid.set(key, packed);
}

/** Hands all that has grown to the tree grid, a cell at a time, as 32-bit floats in one array. */
export function* joinTreeGrid(): Work {
  let length = 0;
  for (const cell of growing.values()) length += cell.length;
  const packed = lendGrid(Float32Array, length);
  let from = 0;
  for (const cell of growing.values()) {
    closeCell(cell, packed.subarray(from, from + cell.length));
    from += cell.length;
    yield "go on";
  }
  endGrowth();
  touchTreeGrid();
}
