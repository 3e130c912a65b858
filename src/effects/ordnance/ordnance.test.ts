/*
 * Flies one missile level through the real trail code and checks the puffs left in the shared
 * pool.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { LIFT_PER_HEIGHT } from "../../core/constants.js";
import { newMissile } from "../../core/sortie/new-shot.js";
import { clearPuffs, puffCount, puffs } from "../smoke/puffs.js";
import { contrailStep } from "./missile-trail.js";

test("a trail has a puff every 16 units, seen where the missile flew", () => {
  clearPuffs();
  const flight = { turnRate: 0, lifespan: 80, damage: 0, target: null };
  const missile = newMissile({ name: "AIM-9X Sidewinder", x: 0, y: 0, vx: 10, vy: 0, ...flight });
  for (let tick = 0; tick < 80; tick++) {
    missile.x += missile.vx;
    contrailStep(missile);
  }
  // The trail starts one tick behind the tail, so 80 ticks of 10 units make 800, and 800 / 16 =
  // 50.
  assert.equal(puffCount(), 50);
  const drawnY = puffs.y[0] - puffs.lift[0] - puffs.z[0] * LIFT_PER_HEIGHT;
  // Only the random sideways offset of up to 1.5 remains.
  assert.ok(Math.abs(drawnY) <= 1.5);
});
