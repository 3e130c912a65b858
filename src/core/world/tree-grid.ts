/** Trees and town buildings by map cell, as terrain streaming places them and the drawing shows them. */

/** Side of one cell of the map, world units. */
export const TREE_GRID_SIZE = 2000;

/** Numbers to a tree or building: x, y, and then these. */
export const TREE_FRAME = 2;
/** How far up the ground below it is drawn. */
export const TREE_LIFT = 3;
/** With the bit that takes its shadow away. */
export const TREE_TINT = 4;
export const TREE_SIZE = 5;
export const TREE_STRIDE = 6;

/** Cell key to the flat list of its trees and buildings: a theatre has millions of numbers here. */
export const treeGrid = new Map<number, Float32Array>();

/** Cells reach this far either side of the origin. */
const KEY_HALF_RANGE = 1 << 14;

/** The key of the cell with these cell coordinates. */
export function treeCellKey(gx: number, gy: number): number {
  return (gy + KEY_HALF_RANGE) * 2 * KEY_HALF_RANGE + gx + KEY_HALF_RANGE;
}

/** The key of the cell that holds a world point. */
export function treeCellAt(x: number, y: number): number {
  return treeCellKey(Math.floor(x / TREE_GRID_SIZE), Math.floor(y / TREE_GRID_SIZE));
}

/** How many trees and buildings the last gathering shows. */
export let activeTreeCount = 0;
export function setActiveTreeCount(count: number): void {
  activeTreeCount = count;
}
