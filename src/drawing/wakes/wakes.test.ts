/*
 * Steps ships' wakes tick by tick and reads what they leave behind: rows of foam, the way run,
 * churn particles and the map of hulls. That state lives in modules and outlasts a test, so
 * particles, vessel wakes and the view are reset before each one. The carrier's wake is not reset;
 * a single test takes it through rest, steaming and a short move, and each stage builds on the one
 * before.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { camera, view } from "../../core/screen/camera.js";
import { carrier, placeCarrierPivot } from "../../core/ship/carrier.js";
import { particles } from "../../core/world/world-lists.js";
import type { Vessel } from "../../core/world/world-target.js";
import { advanceWake, newWake, ROW } from "../../effects/sea/long-wake.js";
import {
  emitVesselWake,
  resetVesselWakes,
  updateVesselWakes,
  vesselWakes,
} from "../../enemy/sea/vessel-wakes.js";
import { carrierWake, emitCarrierWake } from "../../flight/carrier/carrier-wake.js";
import { setCarrierPath } from "../../theatre/index.js";

beforeEach(() => {
  particles.length = 0;
  resetVesselWakes();
  Object.assign(camera, { x: 0, y: 0 });
  Object.assign(view, { w: 3840, h: 2160 });
});

test("rows lie a step apart, and none lies farther back than the wake is long", () => {
  const boat = newWake(0.75);
  assert.equal(boat.step, 14, "never closer");
  // Each step of 0.5 matches the speed handed over. The 10,000 units run in all must exceed the
  // wake's length, or the lower bound below would fail.
  for (let i = 1; i <= 20_000; i++) advanceWake(boat, { x: i * 0.5, y: 0, heading: 90 }, 0.5);
  const oldest = boat.rows[boat.first * ROW.size + ROW.odo];
  assert.ok(boat.odo - oldest <= boat.length && boat.odo - oldest > boat.length - 2 * boat.step);
  assert.ok(boat.count <= boat.capacity);
});

test("a ship that appears steaming has her wake and her churn, a ship at rest has neither", () => {
  setCarrierPath("wake", 50_000, 50_000, true);
  Object.assign(carrier, { speed: 0, hold: null, route: null, relocated: false });
  placeCarrierPivot(50_000, 50_000);
  for (let i = 0; i < 40; i++) emitCarrierWake();
  assert.ok(carrierWake.count <= 1);
  assert.equal(particles.length, 0);

  carrier.speed = 0.25;
  placeCarrierPivot(50_000, 45_000);
  // Standing has set the ticks under way to 0. After 900 more, churn can be filled back over its
  // whole life.
  for (let i = 0; i < 900; i++) emitCarrierWake();
  assert.ok(carrierWake.count >= 449);
  particles.length = 0;
  emitCarrierWake();
  assert.ok(particles.length > 200, "filled back after a new sortie has cleared it");
  const before = carrierWake.odo;
  // 300 units is less than the jump of 400 that has the wake laid afresh.
  placeCarrierPivot(50_000, 44_700);
  emitCarrierWake();
  assert.ok(carrierWake.odo > before, "a small move only draws it out");
});

test("a hull has its long wake while it is near the view, and loses it lying still", () => {
  const boat = { type: "boat", x: 1000, y: 1000, hd: 0, rotation: 0 } as Vessel;
  emitVesselWake(boat);
  assert.equal(vesselWakes.size, 1);
  boat.x = 30_000;
  emitVesselWake(boat);
  assert.equal(vesselWakes.size, 0);
  boat.x = 1000;
  emitVesselWake(boat);
  // No further emit comes for the boat, so these updates alone must end its wake.
  for (let i = 0; i < 4502; i++) updateVesselWakes();
  assert.equal(vesselWakes.size, 0);
});
