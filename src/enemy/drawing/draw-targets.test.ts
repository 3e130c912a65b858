/*
 * Runs the real drawing code without a renderer and reads the outcome from the layers' children.
 * Each test fills `worldTargets`, calls `drawTargets` as one frame, changes the camera or a
 * target's state, and draws again. Sprite data is loaded once, before any compound is made;
 * targets, compound views and the camera are shared by the tests and so are reset before each one.
 */
import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import { before, beforeEach, test } from "node:test";
import { type Container, type Sprite, Texture, TextureSource } from "pixi.js";
import { compoundSprites, initCompoundSprites } from "../../core/pictures/compound-sprites.js";
import { camera, view } from "../../core/screen/camera.js";
import { compoundPadLayer, structureLayer, targetLayer, treeLayer } from "../../core/screen/layers.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { Compound, LandUnit, WorldTarget } from "../../core/world/world-target.js";
import { newCityCompound, placeCityCompound } from "../compounds/city-compounds.js";
import { buildCompound, newCompound } from "../compounds/compound.js";
import { cityBoxes } from "../compounds/draw-compound.js";
import { resetCompoundLayers } from "../compounds/reset-compounds.js";
import { initVehicleSprites } from "../vehicles/vehicle-sprites.js";
import { drawTargets } from "./draw-targets.js";

const NONE: ReadonlySet<string> = new Set();
const KEY = { name: "KEY", x: 0, y: 0 };
const X = 100_000;
const Y = 100_000;

/**
 * Typed `never` so that the parsed data fits whichever parameter it is passed to.
 */
function readData(name: string): never {
  return JSON.parse(readFileSync(new URL(`../../../game/sprites/${name}`, import.meta.url), "utf8")) as never;
}
/**
 * Blank pages will do, since the tests compare textures by identity and look at no pixels.
 */
const page = (): Texture => new Texture({ source: new TextureSource({ width: 8192, height: 8192 }) });

function addCompound(compound: Compound): Compound {
  // The parts are copied into the list as they are now; any that the compound gains later are
  // drawn through it all the same.
  worldTargets.push(compound, ...compound.parts);
  return compound;
}

function addVehicle(vehicle: "jeep" | "supply_truck", heading: number): WorldTarget {
  const unit: Partial<LandUnit> = { type: "ground", vehicle, heading, x: X, y: Y, alive: true };
  worldTargets.push(unit as WorldTarget);
  return unit as WorldTarget;
}

/**
 * Counted by alpha, because a sprite can stay in the layer while no unit uses it.
 */
const shownUnits = (): Sprite[] => targetLayer.children.filter((child) => child.alpha > 0) as Sprite[];

before(() => {
  initCompoundSprites([page(), page(), page()], readData("compound-data.json"));
  initVehicleSprites(page(), readData("vehicle-data.json"));
  Object.assign(view, { w: 3840, h: 2160 });
});

beforeEach(() => {
  worldTargets.length = 0;
  resetCompoundLayers();
  Object.assign(camera, { x: X - 1000, y: Y - 1000 });
});

test("a compound is drawn once it comes into view, and hidden when it leaves", () => {
  const post = newCompound("command_post", "KEY-command_post-1", X + 20_000, Y, 0, NONE);
  addCompound(post);
  buildCompound(post, NONE);
  drawTargets();
  // Still empty rather than hidden: a compound's sprites are made at its first drawing, and 20,000
  // units is far beyond the margin of 1000.
  assert.equal(structureLayer.children.length, 0);
  camera.x += 20_000;
  drawTargets();
  // The same box is checked again after the camera leaves, which shows that it is kept and merely
  // hidden.
  const [box] = structureLayer.children;
  assert.ok(box.visible && compoundPadLayer.children[0].visible);
  camera.x -= 20_000;
  drawTargets();
  assert.ok(!box.visible && !compoundPadLayer.children[0].visible);
  resetCompoundLayers();
  assert.deepEqual([structureLayer.children.length, compoundPadLayer.children.length], [0, 0]);
});

test("a fallen part shows its ruin without a turret; roof guns stand over their tower, among the city's houses", () => {
  const hq = newCityCompound("city_hq", KEY, 3, NONE);
  placeCityCompound(hq, X, Y, 0);
  addCompound(hq);
  drawTargets();
  const [{ box }] = cityBoxes;
  assert.equal((box as Container).parent, treeLayer);
  // Children lie in order of depth, where a roof adds 100,000, so the tower precedes the gun; a
  // turret is added right after its own hull.
  const [tower, gun, turret] = box.children as Sprite[];
  const [towerPart, gunPart] = hq.parts;
  assert.equal(tower.texture, compoundSprites.parts.hq_tower?.hull[towerPart.j].tex);
  // Screen y grows downwards, so a gun on the roof has the smaller y although it is drawn later.
  assert.ok(gun.y < tower.y - 200 && turret.visible);
  // Set by hand, since drawing doesn't run the tick that counts `standing` down.
  Object.assign(gunPart, { alive: false, wreckInitialized: true, standing: 1 });
  drawTargets();
  assert.ok(turret.visible, "its fireball has yet to hide it");
  gunPart.standing = 0;
  drawTargets();
  assert.equal(gun.texture, compoundSprites.parts.aa_gun?.ruin[gunPart.j].tex);
  assert.ok(!turret.visible);
  resetCompoundLayers();
  assert.deepEqual([cityBoxes.length, box.destroyed], [0, true]);
});

test("units in view share one stock of sprites: a hull each, a turret where they have one, dark when burnt out", () => {
  const jeep = addVehicle("jeep", 0);
  addVehicle("supply_truck", 0);
  drawTargets();
  // Two sprites for the jeep, hull and turret, and one for the truck.
  assert.equal(shownUnits().length, 3);
  Object.assign(jeep, { alive: false, wreckInitialized: true });
  drawTargets();
  // The jeep was added first, so its two sprites lead. Its turret stays in view, darkened, unlike
  // that of a fallen compound part.
  assert.deepEqual(
    shownUnits().map(({ tint }) => tint === 0xffffff),
    [false, false, true],
  );
  worldTargets.length = 0;
  drawTargets();
  assert.equal(shownUnits().length, 0);
});
