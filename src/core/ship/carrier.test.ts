import assert from "node:assert/strict";
import { test } from "node:test";
import {
  carrier,
  carrierApproachHeading,
  carrierLocalToWorld,
  carrierPivotWorld,
  worldToCarrierLocal,
} from "./carrier.js";

test("a deck point goes to the map and back at every heading", () => {
  for (const heading of [0, 37, 90, 215, 359]) {
    carrier.heading = heading;
    const local = worldToCarrierLocal(carrierLocalToWorld({ x: 920, y: 607 }));
    assert.ok(Math.hypot(local.x - 920, local.y - 607) < 1e-6);
  }
  carrier.heading = 90;
  const bow = carrierLocalToWorld({ x: carrier.pivot.x, y: carrier.pivot.y - 400, zM: 0 });
  assert.ok(bow.x > carrierPivotWorld().x + 100, "heading east, the bow lies east of the turning point");
  carrier.heading = 0;
  assert.equal(Math.round(carrierApproachHeading()), 351);
});
