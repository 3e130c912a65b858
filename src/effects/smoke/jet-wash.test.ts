/*
 * Sends one aircraft for one tick past a single puff and reads back the speed and wash that the
 * puff took on.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { HIGH_Z, LIFT_PER_HEIGHT } from "../../core/constants.js";
import { jetWash } from "./jet-wash.js";
import { clearPuffs, puff, puffKind, puffs } from "./puffs.js";

/** A puff drawn `dy` south of an aircraft that flies east; how it moves after the aircraft has passed. */
function washed({ dy = 20, speed = 10, z = HIGH_Z, noWash = 0 }): { vy: number; wash: number } {
  clearPuffs();
  // The lift by height is added here because the wash subtracts it again, which leaves `dy` as the
  // drawn distance.
  const i = puff(puffKind({ y: dy + z * LIFT_PER_HEIGHT, z, noWash }));
  jetWash({ x: 0, y: 0, prevX: -speed, prevY: 0 });
  return { vy: puffs.vy[i], wash: puffs.wash[i] };
}

test("an aircraft shoves the smoke round it to its side of the track", () => {
  // Flying east, only the sideways push reaches `vy`, so its sign holds whether chance drags or
  // shoves the puff.
  assert.ok(washed({}).vy > 0 && washed({}).wash > 0);
  assert.ok(washed({ dy: -20 }).vy < 0);
});

test("smoke out of reach, far below, too young, or round a standing aircraft stays as it is", () => {
  for (const untouched of [{ dy: 200 }, { z: HIGH_Z / 2 }, { noWash: 60 }, { speed: 0.5 }])
    assert.deepEqual(washed(untouched), { vy: 0, wash: 0 }, JSON.stringify(untouched));
});
