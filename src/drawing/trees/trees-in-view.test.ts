/*
 * Plants entries straight into the tree grid, runs updateTrees and reads the result back from the
 * meshes in the tree layers and from activeTreeCount. What was gathered outlives a test, so each
 * one starts at a new place with an empty grid. Together the tests check drawing order, shadows,
 * compounds among the trees, and how soon new trees are noticed.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { Container, Rectangle, Texture, TextureSource } from "pixi.js";
import { palmSprites } from "../../core/pictures/palm-sprites.js";
import { camera, view } from "../../core/screen/camera.js";
import { treeLayer, treeShadowLayer } from "../../core/screen/layers.js";
import { activeTreeCount, treeCellAt, treeGrid } from "../../core/world/tree-grid.js";
import { cityBoxes } from "../../enemy/index.js";
import { TREE_NO_SHADOW } from "../../world/index.js";
import type { QuadMesh } from "./quad-mesh.js";
import { updateTrees } from "./trees-in-view.js";

const sheet = new TextureSource({ width: 512, height: 512 });
const picture = new Texture({ source: sheet, frame: new Rectangle(0, 0, 100, 100) });
// Frame 0 is a tree and frame 1 a building, since frames from buildingBase up count as buildings.
Object.assign(palmSprites, {
  tree: [picture, picture],
  shadow: [picture, picture],
  treeAnchor: [
    { x: 0.5, y: 1 },
    { x: 0.5, y: 1 },
  ],
  shadowAnchor: [
    { x: 0, y: 0 },
    { x: 0, y: 0 },
  ],
  shadowScale: [1, 2],
  buildingBase: 1,
});

/**
 * Puts a longer copy in the cell's place, as a typed array cannot grow.
 */
function plant(x: number, y: number, tint = 0xffffff, frame = 0): void {
  const key = treeCellAt(x, y);
  treeGrid.set(key, Float32Array.of(...(treeGrid.get(key) ?? []), x, y, frame, 0, tint, 1));
}

type Drawn = QuadMesh["mesh"];
/** The feet's map y of a mesh's quads, in drawing order: the first picture hangs 100 × √3 above its foot. */
function feet(mesh: Drawn): number[] {
  // Top plus height is the foot, since the anchor is at the picture's bottom edge; mesh.y then
  // turns it from a distance to the mesh's origin into a map position.
  const { buffer } = mesh.geometry.attributes.aBox;
  const data = buffer.data as Float32Array;
  return Array.from({ length: mesh.geometry.instanceCount }, (_, i) =>
    Math.round(data[i * 10 + 1] + data[i * 10 + 3] + mesh.y),
  );
}
const shownMeshes = (): Drawn[] =>
  treeLayer.children.filter((child) => child.label === "trees" && child.visible) as Drawn[];

let place = 0;
beforeEach(() => {
  treeGrid.clear();
  cityBoxes.length = 0;
  // Far from the last test's place, so that everything is gathered anew.
  place += 20_000;
  Object.assign(camera, { x: place, y: place });
  Object.assign(view, { w: 3840, h: 2160 });
});

test("trees of neighbouring cells are drawn from north to south, those inside a stand without a shadow", () => {
  plant(place + 100, place + 900);
  plant(place + 2500, place + 300);
  plant(place + 3000, place + 1200, 0x00ff00 | TREE_NO_SHADOW);
  plant(place + 200, place + 2100, 0xffffff, 1);
  // Too far west of the view to be gathered, so neither the order nor the count below includes it.
  plant(place - 501, place + 500, TREE_NO_SHADOW);
  updateTrees();
  assert.deepEqual(
    shownMeshes().flatMap(feet),
    [300, 900, 1200, 2100].map((y) => place + y),
  );
  // Of the four gathered trees, the one marked TREE_NO_SHADOW adds no shadow quad.
  assert.equal((treeShadowLayer.children[0] as Drawn).geometry.instanceCount, 3);
  assert.equal(activeTreeCount, 4);
});

test("a compound among the trees covers those north of it and is covered by the others", () => {
  const box = new Container();
  treeLayer.addChild(box);
  cityBoxes.push({ box, y: place + 500 });
  plant(place + 100, place + 499);
  // A tree level with the compound counts as south of it and is drawn over it.
  plant(place + 100, place + 500);
  updateTrees();
  const [north, south] = shownMeshes();
  assert.deepEqual([feet(north), feet(south)], [[place + 499], [place + 500]]);
  const order = [north, box, south].map((child) => treeLayer.getChildIndex(child));
  assert.deepEqual(
    order,
    order.toSorted((a, b) => a - b),
  );
});

test("a still camera sees new trees within 30 frames, a moved one after 150 units", () => {
  const FRAMES = 6; // It gathers a row a frame.
  const see = (frames: number): number => {
    for (let i = 0; i < frames; i++) updateTrees();
    return activeTreeCount;
  };
  plant(place + 100, place + 100);
  see(1);
  plant(place + 100, place + 200);
  // With the first one these make 30 updates, and the new tree is still not counted; the gathering
  // that follows needs up to six more.
  assert.equal(see(29), 1);
  assert.equal(see(FRAMES), 2);
  plant(place + 100, place + 300);
  camera.x += 150;
  assert.equal(see(FRAMES), 3);
  plant(place + 100, place + 400);
  camera.y -= 600;
  assert.equal(see(1), 4, "at once where the view has left what was gathered");
});
