/*
 * Pins values and behaviour that the rest of the game relies on: seeded random streams, heading
 * frames, deck coordinates, the jet's reset, the ship's presence and the reading of test seeds.
 * Several tests write straight into shared module state such as `carrier`, `player` and
 * `gameState`, so what one leaves behind is what the next one starts from.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { gameState } from "./campaign/game-state.js";
import {
  cannonRadar,
  carrierAbsent,
  setBaySector,
  setCarrierAnchor,
  syncCarrierPresence,
} from "./campaign/mission.js";
import { missionForSeed, testSeed } from "./campaign/test-seeds.js";
import { FRAME_HEADINGS, SPRITE_ANGLES, speedTurnK } from "./constants.js";
import { frameForHeading, headingDiff } from "./geometry.js";
import { player, resetPlayerState } from "./jet/player.js";
import { hashString, SeededRandom } from "./seeded-random.js";
import {
  carrier,
  carrierApproachHeading,
  carrierLocalToWorld,
  carrierPivotWorld,
  worldToCarrierLocal,
} from "./ship/carrier.js";

test("a seed's stream never changes: saved theatres are made again from it", () => {
  assert.equal(hashString("carrier"), 554_360_568);
  const random = new SeededRandom("vornhawk-carrier-path");
  // Scaled by 2^32 and rounded, the draws compare as whole numbers.
  assert.deepEqual(
    [random.next(), random.next(), random.next()].map((n) => Math.round(n * 2 ** 32)),
    [1_576_571_296, 1_152_653_439, 3_753_757_650],
  );
  assert.equal(hashString("\u{1F6E9}"), hashString("\uD83D\uDEE9"));
});

test("headings and frames", () => {
  // The first two pairs cross north in either direction: the way round is 20 degrees, not 340.
  const diffs: [number, number, number][] = [
    [350, 10, 20],
    [10, 350, 20],
    [0, 180, 180],
    [0, 0, 0],
  ];
  for (const [a, b, diff] of diffs) assert.equal(headingDiff(a, b), diff);
  assert.equal(frameForHeading(343), 61);
  assert.equal(frameForHeading(360), 0);
  // These frames fall on halves, which go to the even neighbour: 22.5 to 22, 67.5 to 68, 112.5 to
  // 112.
  assert.deepEqual(
    [4, 12, 20].map((frame) => SPRITE_ANGLES[frame]),
    ["022", "068", "112"],
  );
  assert.equal(FRAME_HEADINGS.length, 64);
  // The factor is 10 / speed, held to at most 1.4: 10 / 16 gives 0.625, while 10 / 3.75 would be
  // 2.67. Speed 0 must not divide by zero.
  assert.deepEqual([10, 16, 3.75, 0].map(speedTurnK), [1, 0.625, 1.4, 1.4]);
});

test("a deck point goes to the map and back at every heading", () => {
  for (const heading of [0, 37, 90, 215, 359]) {
    carrier.heading = heading;
    const local = worldToCarrierLocal(carrierLocalToWorld({ x: 920, y: 607 }));
    assert.ok(Math.hypot(local.x - 920, local.y - 607) < 1e-6);
  }
  carrier.heading = 90;
  const bow = carrierLocalToWorld({ x: carrier.pivot.x, y: carrier.pivot.y - 400, zM: 0 });
  assert.ok(bow.x > carrierPivotWorld().x + 100, "heading east, the bow lies east of the turning point");
  // The ship is shared, so the heading goes back to north; 351 then puts the angled deck nine
  // degrees left of the bow.
  carrier.heading = 0;
  assert.equal(Math.round(carrierApproachHeading()), 351);
});

test("a new sortie restores the jet but keeps its loadout and what others hang on it", () => {
  player.isCrashing = true;
  player.alpha = 0;
  player.weapons = ["25MM CANNON", "Mk-82"];
  player.selectedWaypointIndex = 3;
  player.isLandingAtAirport = true;
  const { turnState } = player;
  resetPlayerState();
  assert.deepEqual([player.isCrashing, player.alpha, player.gear], [false, 1, 1]);
  // Compared by identity: the reset must make a new turn state, not refill the old one.
  assert.notEqual(player.turnState, turnState);
  assert.deepEqual(player.weapons, ["25MM CANNON", "Mk-82"]);
  assert.deepEqual([player.selectedWaypointIndex, player.isLandingAtAirport], [3, true]);
});

test("the ship comes to its anchorage when the bay is secured", () => {
  Object.assign(gameState, { mission: 4, sectorsSecured: [] });
  setBaySector("KESH");
  setCarrierAnchor({ x: 50_000, y: 60_000 });
  syncCarrierPresence();
  // While the bay is not secured, the ship is inactive and parked far west of the map.
  assert.ok(carrierAbsent() && !carrier.active && carrierPivotWorld().x < -1_000_000);
  gameState.sectorsSecured.push("KESH");
  syncCarrierPresence();
  assert.ok(carrier.active);
  assert.equal(Math.round(carrierPivotWorld().x), 50_000);
  // The previous place moves along too, so the jump from the parking place leaves no step between
  // ticks.
  assert.equal(carrier.prevX, carrier.x);
  assert.equal(cannonRadar(), 2);
  setCarrierAnchor(null);
  setBaySector(null);
});

test("test seeds name their mission, secured sectors and map", () => {
  assert.deepEqual(testSeed("WUSK103"), { kind: "wusk", mission: 1, secured: 2, map: "wusk1" });
  assert.deepEqual(testSeed("qox2"), { kind: "qox", mission: 2, secured: 0, map: "qox2" });
  assert.deepEqual(testSeed("wusk3-7"), { kind: "wusk", mission: 3, secured: 7, map: "wusk3" });
  assert.equal(testSeed("kestrel"), null);
  // A seed that names no mission falls back to 1, even "mango" with its leading m.
  assert.deepEqual(["m3-a", "m2", "mango", "jyv411", "kestrel"].map(missionForSeed), [3, 2, 1, 4, 1]);
});
