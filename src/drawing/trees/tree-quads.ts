/**
 * One cell's trees and buildings as the graphics card wants them: a quad each, from north to south. A cell is worked
 * out once and then only copied, since the view gathers thousands of them again every few frames.
 */

import type { Texture } from "pixi.js";
import { UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { palmSprites } from "../../core/pictures/palm-sprites.js";
import {
  TREE_FRAME,
  TREE_GRID_SIZE,
  TREE_LIFT,
  TREE_SIZE,
  TREE_STRIDE,
  TREE_TINT,
} from "../../core/world/tree-grid.js";
import { TREE_NO_SHADOW } from "../../world/index.js";

/**
 * Numbers per quad: left, top, width and height from the cell's corner; the picture's left, top, width and height on
 * its sheet; the tint; 0 for the trees' sheet, 1 for the buildings'.
 */
export const QUAD_STRIDE = 10;
const TINT = 8;

/** Quads in order; `count` of them are in use. */
export interface QuadList {
  data: Float32Array;
  /** The same memory, for the tint. */
  bytes: Uint32Array;
  count: number;
}

export const NO_SHADOW = -1;

export interface TreeCell {
  /** The cell's corner, world units. */
  x: number;
  y: number;
  /** The feet from north to south, from the cell's corner; `trees` has the same order. */
  footX: Float32Array;
  footY: Float32Array;
  trees: QuadList;
  shadows: QuadList;
  /** By tree, the place of its shadow; `NO_SHADOW` inside a stand. */
  shadowOf: Int32Array;
  /** What the cell was worked out from, and the grid's version when it was last found unchanged. */
  length: number;
  checksum: number;
  version: number;
}

export function newQuadList(capacity: number): QuadList {
  const data = new Float32Array(capacity * QUAD_STRIDE);
  return { data, bytes: new Uint32Array(data.buffer), count: 0 };
}

/** Appends a quad of one list to another, moved on. Written out, since it runs for every tree in view. */
export function copyQuad(from: QuadList, index: number, to: QuadList, way: Readonly<Point>): void {
  const source = index * QUAD_STRIDE;
  const target = to.count++ * QUAD_STRIDE;
  to.data[target] = from.data[source] + way.x;
  to.data[target + 1] = from.data[source + 1] + way.y;
  to.bytes[target + 2] = from.bytes[source + 2];
  to.bytes[target + 3] = from.bytes[source + 3];
  to.bytes[target + 4] = from.bytes[source + 4];
  to.bytes[target + 5] = from.bytes[source + 5];
  to.bytes[target + 6] = from.bytes[source + 6];
  to.bytes[target + 7] = from.bytes[source + 7];
  to.bytes[target + 8] = from.bytes[source + 8];
  to.bytes[target + 9] = from.bytes[source + 9];
}

/** Ruins and shadows change entries in place; this tells without working the cell out. */
export function checksumOf(entries: ArrayLike<number>): number {
  let sum = 0;
  for (let i = 0; i < entries.length; i += TREE_STRIDE)
    sum += entries[i + TREE_FRAME] + entries[i + TREE_TINT] + entries[i + TREE_SIZE];
  return sum;
}

/** Appends the picture of a frame, standing with its anchor on a point. */
function addQuad(
  list: QuadList,
  picture: Texture,
  anchor: { x: number; y: number },
  x: number,
  y: number,
  scale: number,
  tint: number,
  isBuilding: boolean,
): void {
  const { frame, source, trim, orig } = picture;
  const at = list.count++ * QUAD_STRIDE;
  const { data } = list;
  data[at] = x + ((trim?.x ?? 0) - anchor.x * orig.width) * scale;
  data[at + 1] = y + ((trim?.y ?? 0) - anchor.y * orig.height) * scale * UNSQUASH;
  data[at + 2] = frame.width * scale;
  data[at + 3] = frame.height * scale * UNSQUASH;
  data[at + 4] = frame.x / source.width;
  data[at + 5] = frame.y / source.height;
  data[at + 6] = frame.width / source.width;
  data[at + 7] = frame.height / source.height;
  // The graphics card reads red first.
  list.bytes[at + TINT] = ((tint & 0xff) << 16) | (tint & 0xff00) | ((tint >> 16) & 0xff);
  data[at + 9] = isBuilding ? 1 : 0;
}

/** A cell holds fewer trees than this, and their order is settled to this part of a world unit. */
const MAX_TREES = 1 << 20;
const Y_STEPS = 1 << 10;

/** The entries' places in order: how far south in the upper digits, the place in the lower, sorted as plain numbers. */
function northToSouth(entries: ArrayLike<number>, cellY: number): Float64Array {
  const order = new Float64Array(entries.length / TREE_STRIDE);
  for (let i = 0; i < order.length; i++)
    order[i] = Math.floor((entries[i * TREE_STRIDE + 1] - cellY) * Y_STEPS) * MAX_TREES + i;
  return order.sort();
}

/** Works a cell out from its entries in the tree grid. */
export function makeTreeCell(entries: ArrayLike<number>): TreeCell {
  const count = entries.length / TREE_STRIDE;
  const x = Math.floor(entries[0] / TREE_GRID_SIZE) * TREE_GRID_SIZE;
  const y = Math.floor(entries[1] / TREE_GRID_SIZE) * TREE_GRID_SIZE;
  const order = northToSouth(entries, y);

  const cell: TreeCell = {
    x,
    y,
    footX: new Float32Array(count),
    footY: new Float32Array(count),
    trees: newQuadList(count),
    shadows: newQuadList(count),
    shadowOf: new Int32Array(count).fill(NO_SHADOW),
    length: entries.length,
    checksum: checksumOf(entries),
    version: 0,
  };
  const { tree, treeAnchor, shadow, shadowAnchor, shadowScale, buildingBase } = palmSprites;
  for (let i = 0; i < count; i++) {
    const at = (order[i] % MAX_TREES) * TREE_STRIDE;
    const footX = entries[at] - x;
    const footY = entries[at + 1] - y;
    const frame = entries[at + TREE_FRAME];
    const top = footY - entries[at + TREE_LIFT];
    const tint = entries[at + TREE_TINT];
    const scale = entries[at + TREE_SIZE];
    const isBuilding = frame >= buildingBase;
    cell.footX[i] = footX;
    cell.footY[i] = footY;
    addQuad(cell.trees, tree[frame], treeAnchor[frame], footX, top, scale, tint, isBuilding);
    if (tint & TREE_NO_SHADOW) continue;
    cell.shadowOf[i] = cell.shadows.count;
    const shadowSize = scale * shadowScale[frame];
    addQuad(cell.shadows, shadow[frame], shadowAnchor[frame], footX, top, shadowSize, 0xffffff, isBuilding);
  }
  return cell;
}
