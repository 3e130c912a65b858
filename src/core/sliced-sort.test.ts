import assert from "node:assert/strict";
import { test } from "node:test";
import { SeededRandom } from "./seeded-random.js";
import { sortedInSlices } from "./sliced-sort.js";
import { finishNow } from "./time-sliced-job.js";

test("a list sorted in slices is in the order that one sort gives, equal items as they came", () => {
  const random = new SeededRandom("sort");
  for (const length of [0, 1, 1024, 5000]) {
    const items = Array.from({ length }, (_, id) => ({ id, score: Math.floor(random.next() * 100) }));
    const byScore = (a: { score: number }, b: { score: number }): number => b.score - a.score;
    assert.deepEqual(finishNow(sortedInSlices(items, byScore)), [...items].sort(byScore));
  }
});
