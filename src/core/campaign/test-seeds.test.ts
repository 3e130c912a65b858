import assert from "node:assert/strict";
import { test } from "node:test";
import { missionForSeed, testSeed } from "./test-seeds.js";

test("test seeds name their mission, secured sectors and map", () => {
  assert.deepEqual(testSeed("WUSK103"), { kind: "wusk", mission: 1, secured: 2, map: "wusk1" });
  assert.deepEqual(testSeed("qox2"), { kind: "qox", mission: 2, secured: 0, map: "qox2" });
  assert.deepEqual(testSeed("wusk3-7"), { kind: "wusk", mission: 3, secured: 7, map: "wusk3" });
  assert.equal(testSeed("kestrel"), null);
  assert.deepEqual(["m3-a", "m2", "mango", "jyv411", "kestrel"].map(missionForSeed), [3, 2, 1, 4, 1]);
});
