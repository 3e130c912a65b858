import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { player } from "../../core/jet/player.js";
import type { Round } from "../../core/sortie/projectile.js";
import { fly, jetCentre, newSortie, putInFlight } from "../test-pilot.fixture.js";
import { maneuverEvades, requestManeuver } from "./maneuver.js";

beforeEach(() => {
  newSortie();
  putInFlight({ x: 100_000, y: 100_000 }, 30);
});

test("a loop ends where it began, on its heading and at its speed", () => {
  const start = jetCentre();
  assert.equal(requestManeuver("loop"), true);
  let top = 0;
  fly(210, () => {
    top = Math.max(top, player.maneuver?.lift ?? 0);
    return false;
  });
  assert.equal(player.maneuver, null);
  assert.ok(Math.hypot(jetCentre().x - start.x, jetCentre().y - start.y) < 11);
  assert.ok(top > 600);
  assert.deepEqual([player.heading, player.currentSpeed], [30, 10]);
});

test("rolls alternate and need their seven seconds between them", () => {
  const kinds: (string | undefined)[] = [];
  for (let i = 0; i < 3; i++) {
    assert.equal(requestManeuver("roll"), true);
    kinds.push(player.maneuver?.kind);
    fly(96 + 419);
    assert.equal(requestManeuver("roll"), false, "one tick too early");
    fly(1);
  }
  assert.deepEqual([kinds[0] === kinds[2], kinds[0] === kinds[1]], [true, false]);
});

test("only a jet at military power with its gear up can roll, and no shot is judged twice", () => {
  player.currentSpeed = 9.87;
  assert.equal(requestManeuver("roll"), false);
  player.currentSpeed = 9.93;
  assert.equal(requestManeuver("roll"), true);
  for (let i = 0; i < 20; i++) {
    const round = { type: "enemy-bullet" } as Round;
    const verdict = maneuverEvades(round);
    for (let again = 0; again < 5; again++) assert.equal(maneuverEvades(round), verdict);
  }
});
