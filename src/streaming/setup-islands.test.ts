/*
 * Lays the same theatre out twice and then a different one, to show what setupIslands keeps and
 * what it drops. The land counts as the same only when its pieces are the very same objects in the
 * same order, so the second launch must be given the same theatre object.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { loadGameData } from "../../tools/without-screen/game-data.js";
import { newTheatre } from "../../tools/without-screen/theatre-digest.js";
import { gameState } from "../core/campaign/game-state.js";
import { treeGrid } from "../core/world/tree-grid.js";
import { worldTargets } from "../core/world/world-lists.js";
import { builtIslands } from "../world/ground-lift.js";
import { setupIslands } from "./setup-islands.js";
import { buildQueueSize, terrainReadyNear, updateTerrainBuilds } from "./terrain-builds.js";

test("a second launch over the same land finds the ground, trees and bridges of the first", () => {
  loadGameData();
  const theatre = newTheatre("archipelago", "kestrel");
  gameState.roadNet = 1;
  setupIslands(theatre);
  const { x, y } = theatre.islands[4];
  while (!terrainReadyNear(x, y)) updateTerrainBuilds({ x, y }, 1e9);
  const bridgeIds = (): string[] => worldTargets.filter(({ type }) => type === "bridge").map(({ id }) => id);
  // The lists are copied, as setupIslands changes the world's own in place; the terrains and tree
  // cells inside stay the same objects, so identity shows a rebuild.
  const first = {
    terrain: builtIslands.map(({ terrain }) => terrain),
    trees: [...treeGrid.values()],
    bridges: bridgeIds(),
    waiting: buildQueueSize(),
  };
  // Without this, the comparisons below would also pass on empty lists.
  assert.ok(first.terrain.length > 0 && first.trees.length > 0 && first.bridges.length > 0);

  setupIslands(theatre);
  assert.ok(terrainReadyNear(x, y), "nothing is built again");
  assert.equal(buildQueueSize(), first.waiting);
  assert.ok(builtIslands.every(({ terrain }, i) => terrain === first.terrain[i]));
  assert.ok([...treeGrid.values()].every((cell, i) => cell === first.trees[i]));
  // Bridges are cleared and registered again on each launch, so their ids are compared.
  assert.deepEqual(bridgeIds(), first.bridges);

  setupIslands(newTheatre("archipelago", "wren"));
  assert.equal(builtIslands.length, 0, "other land starts flat");
  assert.equal(treeGrid.size, 0);
});
