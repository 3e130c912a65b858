/*
 * Checks angles across north, the choice of heading frame and the turn factor's limits.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { FRAME_HEADINGS, SPRITE_ANGLES, speedTurnK } from "./constants.js";
import { frameForHeading, headingDiff } from "./geometry.js";

test("headings and frames", () => {
  const diffs: [number, number, number][] = [
    [350, 10, 20],
    [10, 350, 20],
    [0, 180, 180],
    [0, 0, 0],
  ];
  for (const [a, b, diff] of diffs) assert.equal(headingDiff(a, b), diff);
  // Frame 61 stands at 61 × 5.625 = 343.125, rounded to 343.
  assert.equal(frameForHeading(343), 61);
  assert.equal(frameForHeading(360), 0);
  assert.deepEqual(
    [4, 12, 20].map((frame) => SPRITE_ANGLES[frame]),
    ["022", "068", "112"],
  );
  assert.equal(FRAME_HEADINGS.length, 64);
  // Speeds 3.75 and 0 both meet the upper limit of 1.4.
  assert.deepEqual([10, 16, 3.75, 0].map(speedTurnK), [1, 0.625, 1.4, 1.4]);
});
