/*
 * Drives a short wake 10,000 units straight ahead and checks its row spacing and how far back the
 * oldest row lies.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { advanceWake, newWake, ROW } from "./long-wake.js";

test("rows lie a step apart, and none lies farther back than the wake is long", () => {
  const boat = newWake(3150);
  // 3150 / 12,600 is 0.25, and 28 × 0.25 = 7 falls under the minimum of 14.
  assert.equal(boat.step, 14, "never closer");
  for (let i = 1; i <= 20_000; i++) {
    boat.odo += 0.5;
    advanceWake(boat, { x: i * 0.5, y: 0, heading: 90 });
  }
  const oldest = boat.rows[boat.first * ROW.size + ROW.odo];
  assert.ok(boat.odo - oldest <= boat.length && boat.odo - oldest > boat.length - 2 * boat.step);
  assert.ok(boat.count <= boat.capacity);
});
