/**
 * The trees and town buildings in view, with their shadows, the nearer ones over the farther. Compounds that stand
 * among them take their place in the same order. What is shown is gathered anew only after a little way, since it
 * reaches beyond the view.
 */

import type { Container } from "pixi.js";
import { camera, view } from "../../core/camera.js";
import { TREE_GRID_SIZE, VIEW_SQUASH } from "../../core/constants.js";
import { treeLayer, treeShadowLayer } from "../../core/layers.js";
import { palmSprites } from "../../core/palm-sprites.js";
import { setActiveTreeCount, treeCellKey, treeGrid } from "../../core/tree-grid.js";
import { cityBoxes } from "../../enemy/index.js";
import { treeGridVersion } from "../../world/index.js";
import { QuadMesh } from "./quad-mesh.js";
import { checksumOf, makeTreeCell, type TreeCell } from "./tree-quads.js";

/**
 * What is gathered reaches this far beyond the view, world units. Trees on a canyon's floor are drawn far south of
 * their place; from the south, towers and their long shadows reach into the view.
 */
const MARGIN = 500;
const MARGIN_NORTH = 1300;
const MARGIN_SOUTH = 1000;
/** It is gathered anew after this way of the camera, or after so many frames: trees may have grown meanwhile. */
const GATHER_WAY = 150;
const GATHER_FRAMES = 30;
const SHADOW_OPACITY = 0.62;

/** Cells that have been in view lately, by their key; a full 4K view shows about a dozen. */
const cells = new Map<number, TreeCell>();
const CELLS_KEPT = 48;

/** Compounds in view cut the trees into stands, each one mesh: the first lies under the farthest compound. */
const stands: QuadMesh[] = [];
let shadows: QuadMesh | null = null;

/** The last gathering. */
const last = { x: Number.NaN, y: 0, w: 0, h: 0, version: 0, frames: 0 };

function isStillGood(): boolean {
  return (
    Math.abs(camera.x - last.x) < GATHER_WAY &&
    Math.abs(camera.y - last.y) < GATHER_WAY &&
    view.w === last.w &&
    view.h === last.h &&
    treeGridVersion === last.version &&
    ++last.frames < GATHER_FRAMES
  );
}

export function updateTrees(): void {
  if (palmSprites.tree.length === 0 || isStillGood()) return;
  Object.assign(last, {
    x: camera.x,
    y: camera.y,
    w: view.w,
    h: view.h,
    version: treeGridVersion,
    frames: 0,
  });
  gather(
    camera.x - MARGIN,
    camera.y - MARGIN_NORTH,
    camera.x + view.w + MARGIN,
    camera.y + view.h / VIEW_SQUASH + MARGIN_SOUTH,
  );
}

/** The cell as it stands now; null where nothing grows. */
function cellAt(column: number, row: number): TreeCell | null {
  const key = treeCellKey(column, row);
  const entries = treeGrid.get(key);
  if (!entries?.length) return null;
  let cell = cells.get(key);
  const isChanged =
    cell &&
    (cell.length !== entries.length ||
      (cell.version !== treeGridVersion && cell.checksum !== checksumOf(entries)));
  if (!cell || isChanged) {
    cell = makeTreeCell(entries);
    cells.set(key, cell);
  }
  cell.version = treeGridVersion;
  return cell;
}

/** The cells of one row, each with its next tree and how far south of the row's edge that one stands. */
const rowCells: TreeCell[] = [];
const nextTree: number[] = [];
const nextY: number[] = [];

/** Opens a row at its trees from `top` on, world y. */
function openRow(row: number, firstColumn: number, lastColumn: number, top: number): void {
  rowCells.length = 0;
  nextTree.length = 0;
  nextY.length = 0;
  for (let column = firstColumn; column <= lastColumn; column++) {
    const cell = cellAt(column, row);
    if (!cell) continue;
    let tree = 0;
    while (tree < cell.footY.length && cell.y + cell.footY[tree] < top) tree++;
    nextTree[rowCells.length] = tree;
    nextY[rowCells.length] = tree < cell.footY.length ? cell.footY[tree] : Number.POSITIVE_INFINITY;
    rowCells.push(cell);
  }
}

/** The place in the open row of the cell whose next tree stands farthest north. */
function northernmost(): number {
  let best = 0;
  for (let i = 1; i < nextY.length; i++) if (nextY[i] < nextY[best]) best = i;
  return best;
}

function gather(left: number, top: number, right: number, bottom: number): void {
  const boxes = cityBoxes.filter(({ box }) => box.visible).sort((a, b) => a.y - b.y);
  const firstColumn = Math.floor(left / TREE_GRID_SIZE);
  const lastColumn = Math.floor(right / TREE_GRID_SIZE);
  const lastRow = Math.floor(bottom / TREE_GRID_SIZE);
  shadows ??= new QuadMesh("treeShadows", treeShadowLayer, palmSprites.shadow, SHADOW_OPACITY);
  shadows.begin();
  let shown = 0;
  let stand = 0;
  let trees = beginStand(stand);

  for (let row = Math.floor(top / TREE_GRID_SIZE); row <= lastRow; row++) {
    openRow(row, firstColumn, lastColumn, top);
    const rowY = row * TREE_GRID_SIZE;
    for (const cell of rowCells) shadows.addAll(cell.shadows, cell.x - left, cell.y - top);
    for (let i = northernmost(); rowY + nextY[i] <= bottom; i = northernmost()) {
      const { x: cellX, footX, footY, trees: quads } = rowCells[i];
      const tree = nextTree[i]++;
      const y = rowY + nextY[i];
      nextY[i] = tree + 1 < footY.length ? footY[tree + 1] : Number.POSITIVE_INFINITY;
      const x = cellX + footX[tree];
      if (x < left || x > right) continue;
      while (stand < boxes.length && y >= boxes[stand].y) {
        trees.end(left, top);
        trees = beginStand(++stand);
      }
      shown++;
      trees.add(quads, tree, cellX - left, rowY - top);
    }
  }
  trees.end(left, top);
  shadows.end(left, top);
  setActiveTreeCount(shown);
  for (let i = stand + 1; i < stands.length; i++) stands[i].mesh.visible = false;
  order(boxes);
  if (cells.size > CELLS_KEPT) cells.clear();
}

function beginStand(index: number): QuadMesh {
  stands[index] ??= new QuadMesh("trees", treeLayer, palmSprites.tree, 1);
  stands[index].begin();
  return stands[index];
}

/** Puts each compound between the stands north and south of it. */
function order(boxes: readonly { box: Container }[]): void {
  let place = 0;
  const put = (child: Container): void => {
    if (treeLayer.children[place] !== child) treeLayer.setChildIndex(child, place);
    place++;
  };
  for (let i = 0; i < Math.max(stands.length, boxes.length); i++) {
    if (i < stands.length) put(stands[i].mesh);
    if (i < boxes.length) put(boxes[i].box);
  }
}
