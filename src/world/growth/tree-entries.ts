/** Puts trees and buildings into the tree grid, from which the drawing takes them. */

import { TREE_GRID_SIZE } from "../../core/constants.js";
import { TREE_STRIDE, treeCellAt, treeGrid } from "../../core/tree-grid.js";

/** The tint bit of a tree that is drawn without its shadow. */
export const TREE_NO_SHADOW = 0x1000000;

/** Raised whenever the grid changes in a way that must show at once. */
export let treeGridVersion = 0;
export function touchTreeGrid(): void {
  treeGridVersion++;
}

/** The cell's list, open for additions. */
function openCell(key: number): number[] {
  const cell = treeGrid.get(key);
  if (Array.isArray(cell)) return cell;
  const opened = cell ? Array.from(cell) : [];
  treeGrid.set(key, opened);
  return opened;
}

/** Appends an entry and answers its cell. `lift` is how far up the ground is drawn there. */
export function addTreeEntry(
  x: number,
  y: number,
  frame: number,
  lift: number,
  tint: number,
  scale: number,
): number {
  const key = treeCellAt(x, y);
  openCell(key).push(x, y, frame, lift, tint, scale);
  return key;
}

/** More than 32-bit floats of the map's size are apart, world units. */
const FLOAT_STEP = 1 / 16;

/** A coordinate as a 32-bit float that still lies in its cell. */
function withinCell(v: number): number {
  const rounded = Math.fround(v);
  const isWithin = Math.floor(rounded / TREE_GRID_SIZE) === Math.floor(v / TREE_GRID_SIZE);
  return isWithin ? rounded : rounded - FLOAT_STEP;
}

/** Packs a cell to which nothing more is added for now. */
export function packTreeCell(key: number): void {
  const cell = treeGrid.get(key);
  if (!Array.isArray(cell)) return;
  const packed = Float32Array.from(cell);
  for (let o = 0; o < packed.length; o += TREE_STRIDE) {
    packed[o] = withinCell(cell[o]);
    packed[o + 1] = withinCell(cell[o + 1]);
    // A tint with its no-shadow bit is one bit too long: the faintest of blue goes.
    if (cell[o + 4] >= TREE_NO_SHADOW) packed[o + 4] = cell[o + 4] & ~1;
  }
  treeGrid.set(key, packed);
}
