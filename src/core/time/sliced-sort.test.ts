import assert from "node:assert/strict";
import { test } from "node:test";
import { SeededRandom } from "../seeded-random.js";
import { sortByScore } from "./sliced-sort.js";
import { finishNow } from "./time-sliced-job.js";

test("numbers sorted in slices are in the order that one sort gives, equal ones as they came", () => {
  const random = new SeededRandom("sort");
  for (const length of [0, 1, 1024, 5000]) {
    const scores = Float64Array.from({ length }, () => Math.floor(random.next() * 100));
    const order = Int32Array.from({ length }, (_, i) => length - 1 - i);
    const expected = [...order].sort((a, b) => scores[b] - scores[a]);
    finishNow(sortByScore(order, scores, new Int32Array(length)));
    assert.deepEqual([...order], expected);
  }
});
