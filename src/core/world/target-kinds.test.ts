import assert from "node:assert/strict";
import { test } from "node:test";
import { newTarget } from "./new-target.js";
import { hasRadar, kindOf } from "./target-kinds.js";
import type { CompoundPart, WorldTarget } from "./world-target.js";

test("a SAM truck is a truck on the move and a SAM site once it has set up", () => {
  const truck: WorldTarget = newTarget({ type: "ground", vehicle: "sam_truck" } as WorldTarget);
  const { names } = kindOf(truck);
  assert.deepEqual([hasRadar(truck), kindOf(truck).mark], [false, "unit"]);
  truck.type = "sam";
  assert.deepEqual([hasRadar(truck), kindOf(truck).mark], [true, "site"]);
  assert.equal(kindOf(truck).names, names, "counted with the others of its sector");
});

test("a compound's part has a radar by its role, and a blinded warship has none", () => {
  const part = newTarget({ type: "part", role: "none" } as CompoundPart);
  assert.equal(hasRadar(part), false);
  part.role = "radar";
  assert.equal(hasRadar(part), true);
  const ship = newTarget({ type: "ship" } as WorldTarget);
  assert.equal(hasRadar(ship), true);
  ship.samDown = true;
  assert.equal(hasRadar(ship), false);
});
