/*
 * Checks where the ship stands after her route is laid, whether the campaign is new, saved on the
 * route, holding or sent elsewhere. Each case prepares `gameState`, runs `place()` and reads the
 * shared `carrier`. The route must be laid first, because placing the ship looks up her x and
 * heading on it.
 */
import assert from "node:assert/strict";
import test, { beforeEach } from "node:test";
import { gameState, newGameState } from "../../core/campaign/game-state.js";
import { setTheaterSize } from "../../core/constants.js";
import { carrier, carrierPivotWorld, placeCarrierPivot } from "../../core/ship/carrier.js";
import type { HoldingPattern } from "../../core/ship/carrier-course.js";
import { layCarrierRoute, placeCarrier, routeOrigin } from "./carrier-start.js";
import { carrierPathHeading, carrierPathX } from "./route-north.js";

const SIZE = 245_650;

function place(): void {
  const origin = routeOrigin("archipelago", null);
  layCarrierRoute("test", "archipelago", origin);
  placeCarrier("archipelago", origin);
}

beforeEach(() => {
  setTheaterSize(SIZE);
  Object.assign(gameState, newGameState());
});

test("a new campaign's ship starts on its winding route in the south, headed along it", () => {
  place();
  const { x, y } = carrierPivotWorld();
  assert.deepEqual([Math.round(x), Math.round(y)], [Math.round(SIZE / 2), SIZE - 20_000]);
  assert.equal(carrier.heading, carrierPathHeading(y));
  assert.ok(Math.abs(carrierPathX(y - 60_000) - x) > 100);
});

test("a saved ship returns to the route at its own latitude", () => {
  // The latitude comes from the live pivot; the save's x only marks the ship as already placed.
  placeCarrierPivot({ x: 50_000, y: 100_000 });
  gameState.carrier = { x: carrier.x, y: carrier.y, heading: 0 };
  place();
  const { x, y } = carrierPivotWorld();
  assert.ok(Math.abs(y - 100_000) < 1e-6 && Math.abs(x - carrierPathX(100_000)) < 1e-6);
});

test("a ship that held or was sent elsewhere is back there", () => {
  const hold: HoldingPattern = {
    px: 90_000,
    py: 80_000,
    h: 0,
    side: 1,
    R: 3000,
    S: 9000,
    s: 4000,
    clear: 2500,
  };
  gameState.carrier = { x: 1, y: 2, heading: 10, hold };
  place();
  const pivot = carrierPivotWorld();
  // 4000 along is still inside the first half turn (π × 3000 ≈ 9425), so the straight distance is
  // about 3710, below the arc's 4000.
  assert.ok(Math.hypot(pivot.x - hold.px, pivot.y - hold.py) < 4001);
  // Compares references: the ship needs her own copy, or changing it would alter the save.
  assert.notEqual(carrier.hold, hold);

  const route = { pts: [[5, 6]] as [number, number][], i: 0, sector: "KEY" };
  gameState.carrier = { x: 1234, y: 5678, heading: 222, relocated: true, route };
  place();
  assert.deepEqual([carrier.x, carrier.y, carrier.heading], [1234, 5678, 222]);
  assert.deepEqual(carrier.route, route);
  assert.equal(carrier.hold, null);
});

test("a save from before the winding route keeps the straight one", () => {
  gameState.carrierPath = undefined;
  place();
  // Without the curve the ship's corner, not her pivot, sits on the origin, so the route is
  // shifted to pass through the pivot.
  assert.deepEqual([carrier.x, carrier.y], [SIZE / 2, SIZE - 20_000]);
  assert.equal(carrierPathX(10_000), carrierPivotWorld().x);
  assert.equal(carrier.heading, 0);
});
