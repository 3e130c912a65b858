import assert from "node:assert/strict";
import { test } from "node:test";
import { newTarget } from "./new-target.js";
import { headingOf, offNose } from "./target-heading.js";
import type { TargetType, WorldTarget } from "./world-target.js";

/** Each of them heads east, as its own subsystem keeps that. */
const EASTBOUND: readonly (Partial<WorldTarget> & { type: TargetType } & Record<string, unknown>)[] = [
  { type: "fighter", heading: 90 },
  { type: "drone", heading: 90 },
  { type: "ground", vehicle: "supply_truck", rotation: Math.PI / 2 },
  { type: "sam", vehicle: "sam_truck", rotation: Math.PI / 2 },
  { type: "ground", rotation: Math.PI / 2 },
  { type: "ground", rotation: 0, patrolTimer: 60, patrolHeading: 90 },
  { type: "boat", rotation: 0 },
  { type: "part", front: 0 },
];

test("every kind of target says in compass degrees where it heads", () => {
  for (const fields of EASTBOUND) {
    const target = newTarget({ x: 1000, y: 1000, ...fields });
    const what = `${fields.vehicle ?? fields.type}`;
    assert.equal(Math.round(headingOf(target)), 90, what);
    assert.equal(Math.round(offNose(target, { x: 2000, y: 1000 })), 0, what);
    assert.equal(Math.round(offNose(target, { x: 1000, y: 0 })), 90, what);
  }
});
