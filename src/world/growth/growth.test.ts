import assert from "node:assert/strict";
import { before, test } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { newTheatre } from "../../../tools/without-screen/theatre-digest.js";
import { gameState } from "../../core/campaign/game-state.js";
import { palmSprites } from "../../core/pictures/palm-sprites.js";
import { TREE_STRIDE, treeGrid } from "../../core/world/tree-grid.js";
import { finishTerrain } from "../../streaming/finish-piece.js";
import { setupIslands } from "../../streaming/setup-islands.js";
import { buildTerrainData } from "../../terrain/index.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { damageBuildingsAt } from "../town-buildings.js";
import { TREE_NO_SHADOW } from "./tree-entries.js";

/** The tree pictures' table as the sheets have it. */
function loadTreeNames(): void {
  palmSprites.names = [1, 2, 3, 4].map((n) => `Palm${n}`);
  for (let n = 1; n <= 14; n++) palmSprites.names.push(`Tree${n}`);
  palmSprites.buildingBase = palmSprites.names.length * palmSprites.rotations;
}

/** Builds a piece and all that stands on it; the answer is the tree grid's every entry. */
function grow(piece: TerrainPiece): number[][] {
  const data = buildTerrainData(piece);
  for (const job of finishTerrain(piece, data)) while (!job.step(1e9));
  return shown();
}

function shown(): number[][] {
  const entries: number[][] = [];
  for (const cell of treeGrid.values())
    for (let o = 0; o < cell.length; o += TREE_STRIDE) entries.push([...cell.slice(o, o + TREE_STRIDE)]);
  return entries;
}

before(() => {
  loadGameData();
  loadTreeNames();
});

test("an island grows the same trees and houses each time, and its ruins stay ruins", () => {
  const theatre = newTheatre("archipelago", "kestrel");
  setupIslands(theatre);
  const [island] = theatre.islands;
  const first = grow(island);
  const trees = first.filter(([, , frame]) => frame < palmSprites.buildingBase);
  assert.ok(trees.length > 500, `${trees.length} trees`);
  assert.ok(
    trees.some(([, , , , tint]) => tint >= TREE_NO_SHADOW) &&
      trees.some(([, , , , tint]) => tint < TREE_NO_SHADOW),
  );

  const house = island.terrain!.buildings!.at(0);
  const x = house.x + island.x;
  const y = house.y + island.y;
  const at = [Math.fround(x), Math.fround(y)];
  assert.equal(damageBuildingsAt(x, y, 50, 1).length, 0);
  assert.equal(damageBuildingsAt(x, y, 50, 500).length >= 1, true);
  assert.ok(gameState.destroyedTargets.includes(`bld:${island.seed}:0`));
  const fallsAgain = damageBuildingsAt(x, y, 50, 500).some((ruin) => ruin.x === x && ruin.y === y);
  assert.ok(!fallsAgain, "a ruin falls once");

  const buildings = island.terrain!.buildings!;
  const cottage = buildings.at(buildings.lasting);
  const remembered = gameState.destroyedTargets.length;
  const standing = shown();
  const fell = damageBuildingsAt(cottage.x + island.x, cottage.y + island.y, 1, 500);
  assert.deepEqual([fell.length, fell[0].isScenery], [1, true]);
  assert.notDeepEqual(shown(), standing, "a cottage falls");
  assert.equal(gameState.destroyedTargets.length, remembered, "and no save knows of it");
  setupIslands(theatre);
  assert.deepEqual(shown(), standing, "the next sortie finds it whole");

  const fallen = gameState.destroyedTargets;
  const loaded = newTheatre("archipelago", "kestrel");
  gameState.destroyedTargets = fallen;
  setupIslands(loaded);
  const again = grow(loaded.islands[0]);
  const treesOf = (entries: number[][]): number[][] =>
    entries.filter(([, , frame]) => frame < palmSprites.buildingBase);
  assert.deepEqual(treesOf(again), treesOf(first));
  const houseOf = (entries: number[][]) => entries.find((entry) => entry[0] === at[0] && entry[1] === at[1]);
  assert.deepEqual(houseOf(again), houseOf(standing), "a ruin looks the same after a load");
  const { ruined_b } = loaded.islands[0].terrain!.buildings!;
  assert.equal(ruined_b.filter(Boolean).length, fallen.length);
  assert.ok(fallen.every((id) => ruined_b[Number(id.split(":")[2])] === 1));
});

test("an island's middle is as wooded as the land round it", () => {
  const theatre = newTheatre("archipelago", "kestrel");
  setupIslands(theatre);
  const [island] = theatre.islands;
  const { x, y, size } = island;
  const away = grow(island)
    .filter(([, , frame]) => frame < palmSprites.buildingBase)
    .map(([treeX, treeY]) => Math.hypot(treeX - x, treeY - y) / size);
  const perArea = (from: number, to: number): number =>
    away.filter((share) => share >= from && share < to).length / (to ** 2 - from ** 2);
  const middle = perArea(0, 0.1) / perArea(0.1, 0.13);
  assert.ok(middle > 0.8 && middle < 1.5, `${middle} times as thick`);
});
