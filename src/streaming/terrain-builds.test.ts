/*
 * Drives the time-sliced ground builder over one small island until nothing there waits, then
 * checks what was placed.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { loadGameData } from "../../tools/without-screen/game-data.js";
import { newTheatre } from "../../tools/without-screen/theatre-digest.js";
import { treeGrid } from "../core/world/tree-grid.js";
import { setupIslands } from "./setup-islands.js";
import { terrainReadyNear, updateTerrainBuilds } from "./terrain-builds.js";

test("the land round a point is finished in a flight's small steps, houses and trees too", () => {
  loadGameData();
  const theatre = newTheatre("archipelago", "kestrel");
  setupIslands(theatre);
  const island = theatre.islands.reduce((a, b) => (b.size < a.size ? b : a));
  let frames = 0;
  // The cap ends a build that never finishes: 50,000 steps of 3 ms, 150 s of budget.
  while (!terrainReadyNear(island.x, island.y, 1) && frames < 50_000) {
    // Range 1 leaves queued any piece whose edge is farther off.
    updateTerrainBuilds(island, 3, 1);
    frames++;
  }
  assert.ok(terrainReadyNear(island.x, island.y, 1), `not ready after ${frames} frames`);
  // Failed jobs leave the queues too, so readiness alone proves no houses or trees.
  assert.ok(island.terrain!.buildings!.count > 0 && treeGrid.size > 0);
});
