/**
 * The trees and town buildings in view, with their shadows, the nearer ones over the farther. Compounds that stand
 * among them take their place in the same order. What is shown reaches beyond the view, so it is gathered anew only
 * after a little way, and then row by row, one a frame: a forest has tens of thousands of trees.
 */

import type { Container } from "pixi.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { palmSprites } from "../../core/pictures/palm-sprites.js";
import { camera, view } from "../../core/screen/camera.js";
import { treeLayer, treeShadowLayer } from "../../core/screen/layers.js";
import { setActiveTreeCount, TREE_GRID_SIZE, treeCellKey, treeGrid } from "../../core/world/tree-grid.js";
import { cityBoxes } from "../../enemy/index.js";
import { SEASON, WINTER } from "../../landscape/ground/climate.js";
import { treeGridVersion } from "../../world/index.js";
import { coarsenShadows, shadowStrength } from "./coarse-shadows.js";
import { QuadMesh } from "./quad-mesh.js";
import { checksumOf, makeTreeCell, NO_SHADOW, type TreeCell } from "./tree-quads.js";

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

/** The view for which trees were gathered. */
interface Gathered {
  x: number;
  y: number;
  w: number;
  h: number;
  /** Of the trees that had grown by then. */
  version: number;
}
const NOTHING: Gathered = { x: Number.NaN, y: 0, w: 0, h: 0, version: 0 };

/** The latest gathering, for how many frames it has been good, and the one that shows. */
let last = NOTHING;
let lastFrames = 0;
let shown = NOTHING;

function isStillGood(): boolean {
  return (
    Math.abs(camera.x - last.x) < GATHER_WAY &&
    Math.abs(camera.y - last.y) < GATHER_WAY &&
    view.w === last.w &&
    view.h === last.h &&
    treeGridVersion === last.version &&
    ++lastFrames < GATHER_FRAMES
  );
}

/** True when what was gathered for a view reaches over the whole of the present one. */
function covers({ x, y, w, h }: Gathered): boolean {
  return Math.abs(camera.x - x) < MARGIN && Math.abs(camera.y - y) < MARGIN && view.w === w && view.h === h;
}

export function updateTrees(): void {
  coarsenShadows();
  if (palmSprites.tree.length === 0) return;
  shadows?.setOpacity(SHADOW_OPACITY * shadowStrength());
  const isUnderWay = next.row <= next.lastRow;
  if (isUnderWay ? !covers(last) : !isStillGood()) begin();
  else if (!isUnderWay) return;
  const isUrgent = !covers(shown);
  while (next.row <= next.lastRow) if (gatherRow(next.row++) && !isUrgent) break;
  if (next.row > next.lastRow) show();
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

/** What is gathered, world units. */
let reach = { top: 0, bottom: 0, left: 0, right: 0 };

/** A cell of the open row, with its next tree and how far south of the row's edge that one stands. */
interface OpenCell {
  cell: TreeCell;
  /** From the meshes' origin to its corner. */
  way: Point;
  tree: number;
  y: number;
}
let openCells: OpenCell[] = [];

/** Opens a row at its northernmost trees within reach. */
function openRow(row: number): void {
  openCells = [];
  const lastColumn = Math.floor(reach.right / TREE_GRID_SIZE);
  for (let column = Math.floor(reach.left / TREE_GRID_SIZE); column <= lastColumn; column++) {
    const cell = cellAt(column, row);
    if (!cell) continue;
    const way = { x: cell.x - next.originX, y: row * TREE_GRID_SIZE - next.originY };
    const open = { cell, way, tree: 0, y: 0 };
    openCells.push(open);
    goOn(open, firstInReach(cell));
  }
}

/** The first tree that stands no farther north than what is gathered. */
function firstInReach({ y, footY }: TreeCell): number {
  const top = reach.top - y;
  let low = 0;
  let high = footY.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (footY[middle] < top) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** A cell's next tree is the first within reach from `tree` on. */
function goOn(open: OpenCell, tree: number): void {
  const { x, footX, footY } = open.cell;
  const left = reach.left - x;
  const right = reach.right - x;
  while (tree < footX.length && (footX[tree] < left || footX[tree] > right)) tree++;
  open.tree = tree;
  open.y = tree < footY.length ? footY[tree] : Number.POSITIVE_INFINITY;
}

/** The cell of the open row whose next tree stands farthest north. */
function northernmost(): OpenCell {
  let best = openCells[0];
  for (const open of openCells) if (open.y < best.y) best = open;
  return best;
}

/** The visible compounds, from north to south. */
let boxes: typeof cityBoxes = [];

/** How far the gathering is. The meshes' numbers count from the corner of its first cell. */
const next = { row: 0, lastRow: -1, originX: 0, originY: 0, stand: 0, count: 0 };

function begin(): void {
  last = { x: camera.x, y: camera.y, w: view.w, h: view.h, version: treeGridVersion };
  lastFrames = 0;
  reach = {
    left: camera.x - MARGIN,
    top: camera.y - MARGIN_NORTH,
    right: camera.x + view.w + MARGIN,
    bottom: camera.y + view.h / VIEW_SQUASH + MARGIN_SOUTH,
  };
  next.row = Math.floor(reach.top / TREE_GRID_SIZE);
  next.lastRow = Math.floor(reach.bottom / TREE_GRID_SIZE);
  next.originX = Math.floor(reach.left / TREE_GRID_SIZE) * TREE_GRID_SIZE;
  next.originY = next.row * TREE_GRID_SIZE;
  next.count = 0;
  boxes = cityBoxes.filter(({ box }) => box.visible).sort((a, b) => a.y - b.y);
  shadows ??= new QuadMesh("treeShadows", treeShadowLayer, palmSprites.shadow, SHADOW_OPACITY);
  shadows.begin();
  beginStand(0);
}

/** False where nothing grows. */
function gatherRow(row: number): boolean {
  openRow(row);
  if (!shadows || openCells.length === 0) return false;
  const rowY = row * TREE_GRID_SIZE;
  for (let open = northernmost(); rowY + open.y <= reach.bottom; open = northernmost()) {
    while (next.stand < boxes.length && rowY + open.y >= boxes[next.stand].y) beginStand(next.stand + 1);
    const { cell, way, tree } = open;
    stands[next.stand].add(cell.trees, tree, way);
    const shadow = cell.shadowOf[tree];
    if (shadow !== NO_SHADOW) shadows.add(cell.shadows, shadow, way);
    next.count++;
    goOn(open, tree + 1);
  }
  return true;
}

function show(): void {
  for (let i = 0; i < stands.length; i++) {
    if (i <= next.stand) stands[i].end(next.originX, next.originY);
    else stands[i].mesh.visible = false;
  }
  shadows?.end(next.originX, next.originY);
  order();
  setActiveTreeCount(next.count);
  shown = last;
  if (cells.size > CELLS_KEPT) cells.clear();
}

function beginStand(index: number): void {
  next.stand = index;
  const { tree, buildingBase, snowedTown } = palmSprites;
  stands[index] ??= new QuadMesh("trees", treeLayer, tree, 1);
  stands[index].setBuildings((SEASON === WINTER && snowedTown) || tree[buildingBase]);
  stands[index].begin();
}

/** Puts each compound between the stands north and south of it. */
function order(): void {
  let place = 0;
  for (let i = 0; i < Math.max(stands.length, boxes.length); i++) {
    if (i < stands.length) place = putAt(stands[i].mesh, place);
    if (i < boxes.length) place = putAt(boxes[i].box, place);
  }
}

/** Returns the next place. A compound may have gone while the trees round it were gathered. */
function putAt(child: Container, place: number): number {
  if (child.parent !== treeLayer) return place;
  if (treeLayer.children[place] !== child) treeLayer.setChildIndex(child, place);
  return place + 1;
}
