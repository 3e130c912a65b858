/** Puts trees and buildings into the tree grid, from which the drawing takes them. */

import { treeCellAt, treeGrid } from "../../core/tree-grid.js";

/** The tint bit of a tree that is drawn without its shadow. */
export const TREE_NO_SHADOW = 0x1000000;

/** Raised whenever the grid changes in a way that must show at once. */
export let treeGridVersion = 0;
export function touchTreeGrid(): void {
  treeGridVersion++;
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
  const cell = treeGrid.get(key);
  if (cell) cell.push(x, y, frame, lift, tint, scale);
  else treeGrid.set(key, [x, y, frame, lift, tint, scale]);
  return key;
}
