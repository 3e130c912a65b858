import assert from "node:assert/strict";
import { test } from "node:test";
import { player, resetPlayerState } from "./player.js";

test("a new sortie restores the jet but keeps its loadout and what others hang on it", () => {
  player.isCrashing = true;
  player.alpha = 0;
  player.weapons = ["25MM CANNON", "Mk-82"];
  player.selectedWaypointIndex = 3;
  player.isLandingAtAirport = true;
  const { turnState } = player;
  resetPlayerState();
  assert.deepEqual([player.isCrashing, player.alpha, player.gear], [false, 1, 1]);
  assert.notEqual(player.turnState, turnState);
  assert.deepEqual(player.weapons, ["25MM CANNON", "Mk-82"]);
  assert.deepEqual([player.selectedWaypointIndex, player.isLandingAtAirport], [3, true]);
});
