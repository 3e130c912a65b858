import assert from "node:assert/strict";
import { test } from "node:test";
import { pulseAt } from "./beat-pulse.js";

test("each kick lifts the pulse at once, and it sinks within a few tenths of a second", () => {
  const hits: [number, number][] = [
    [1, 0.5],
    [2, 1],
  ];
  assert.equal(pulseAt([], 5), 0);
  assert.equal(pulseAt(hits, 0.99), 0);
  assert.equal(pulseAt(hits, 1), 0.45 + 0.55 * 0.5);
  assert.equal(pulseAt(hits, 2), 1);
  assert.ok(Math.abs(pulseAt(hits, 2.18) - 0.368) < 0.001);
});
