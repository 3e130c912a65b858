/*
 * Checks loadGame by what it leaves in gameState and takeoffPoint, two shared records that outlive
 * each test. So the first two tests put their own campaign into gameState before loading, and the
 * third loads a complete state each time.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { gameState, newGameState } from "../core/campaign/game-state.js";
import { takeoffPoint } from "../core/jet/takeoff-point.js";
import { loadGame } from "./load-game.js";

test("nothing of the campaign played before reaches the loaded one", () => {
  Object.assign(gameState, newGameState(), {
    seed: "before",
    forecast: { kind: "storm" },
    day: 9,
    carrierSectors: ["Reef"],
    destroyedTargets: ["a"],
  });
  // This save has three keys; campaignFrom fills in the rest from a new campaign, and
  // replaceCampaign first deletes the running one's keys. That is why the storm and day 9 are gone
  // below.
  const old = { seed: "old", sectorsSecured: ["Bay"], difficulty: "lieutenant" };
  assert.equal(loadGame(old as never), true);
  assert.deepEqual(gameState.sectorsSecured, ["Bay"]);
  assert.deepEqual(gameState.destroyedTargets, []);
  assert.equal(gameState.forecast, undefined);
  assert.equal(gameState.day, undefined);
  // Made before the formats were stored: the theatre is rebuilt the way it was.
  for (const key of ["theaterSize", "carrierPath", "roadNet", "militaryBases"]) {
    assert.equal(key in gameState, false, key);
  }
  assert.equal(gameState.mission, 1);
  assert.equal(gameState.theaterMode, "archipelago");
});

test("a save that describes no campaign leaves the running one as it was", (t) => {
  t.mock.method(console, "error", () => {});
  Object.assign(gameState, newGameState(), { seed: "running", sectorsSecured: ["Reef"] });
  const running = structuredClone(gameState);
  // The entries fail in turn on a missing seed, an empty seed, an unknown difficulty, a mission
  // outside 1 to 4 and a list that is a string.
  for (const save of [
    {},
    { seed: "" },
    { seed: "x", difficulty: "marshal" },
    { seed: "x", mission: 9 },
    { seed: "x", destroyedTargets: "all" },
  ]) {
    assert.equal(loadGame(save as never), false, JSON.stringify(save));
    assert.deepEqual(gameState, running);
  }
});

test("the next sortie starts where the save's landing was", () => {
  const field = { x: 10, y: 20, heading: 95, isLandingAtAirport: true, airportId: "Reef-AP1" };
  loadGame({ ...newGameState(), seed: "s", landedLocation: field });
  assert.deepEqual(takeoffPoint, { x: 10, y: 20, heading: 95, isAirport: true, airportId: "Reef-AP1" });
  loadGame({ ...newGameState(), seed: "s", landedLocation: { ...field, isLandingAtAirport: false } });
  assert.equal(takeoffPoint.isAirport, false);
  // The save still carries the airport's id; campaignFrom clears it when the landing was not at
  // one.
  assert.equal(takeoffPoint.airportId, null);
});
