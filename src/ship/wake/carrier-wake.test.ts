import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { carrier, placeCarrierPivot } from "../../core/ship/carrier.js";
import { particles } from "../../core/world/world-lists.js";
import { setCarrierPath } from "../course/route-north.js";
import { carrierWake, emitCarrierWake } from "./carrier-wake.js";

beforeEach(() => {
  particles.clear();
});

test("a ship that appears steaming has her wake and her churn, a ship at rest has neither", () => {
  setCarrierPath("wake", 50_000, 50_000, true);
  Object.assign(carrier, { speed: 0, hold: null, route: null, relocated: false });
  placeCarrierPivot({ x: 50_000, y: 50_000 });
  for (let i = 0; i < 40; i++) emitCarrierWake();
  assert.ok(carrierWake.count <= 1);
  assert.equal(particles.count, 0);

  carrier.speed = 0.25;
  placeCarrierPivot({ x: 50_000, y: 45_000 });
  for (let i = 0; i < 900; i++) emitCarrierWake();
  assert.ok(carrierWake.count >= 449);
  particles.clear();
  emitCarrierWake();
  assert.ok(particles.count > 200, "filled back after a new sortie has cleared it");
  const before = carrierWake.odo;
  placeCarrierPivot({ x: 50_000, y: 44_700 });
  emitCarrierWake();
  assert.ok(carrierWake.odo > before, "a small move only draws it out");
});
