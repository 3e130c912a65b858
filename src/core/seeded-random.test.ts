import assert from "node:assert/strict";
import { test } from "node:test";
import { hashString, SeededRandom } from "./seeded-random.js";

test("a seed's stream never changes: saved theatres are made again from it", () => {
  assert.equal(hashString("carrier"), 554_360_568);
  const random = new SeededRandom("vornhawk-carrier-path");
  assert.deepEqual(
    [random.next(), random.next(), random.next()].map((n) => Math.round(n * 2 ** 32)),
    [1_576_571_296, 1_152_653_439, 3_753_757_650],
  );
  assert.equal(hashString("\u{1F6E9}"), hashString("\uD83D\uDEE9"));
});
