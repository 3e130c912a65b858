import assert from "node:assert/strict";
import { test } from "node:test";
import { DepthOrder } from "./depth-order.js";

test("things come from the farthest to the nearest, and as listed where they are equally far", () => {
  const order = new DepthOrder();
  for (const depths of [
    [300, 5, 300, -9000, 90_000, 5],
    [2, 1, 0, 3],
  ]) {
    order.begin(-100);
    for (const [thing, depth] of depths.entries()) order.add(thing, depth);
    order.sort();
    const expected = [...depths.keys()].sort((a, b) => depths[a] - depths[b]);
    assert.deepEqual([...order.sorted.subarray(0, order.count)], expected);
  }
});
