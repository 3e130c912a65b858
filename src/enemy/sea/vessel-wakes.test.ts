import assert from "node:assert/strict";
import { test } from "node:test";
import { camera, view } from "../../core/screen/camera.js";
import type { Vessel } from "../../core/world/world-target.js";
import { emitVesselWake, updateVesselWakes, vesselWakes } from "./vessel-wakes.js";

test("a hull has its long wake while it is near the view, and loses it lying still", () => {
  Object.assign(camera, { x: 0, y: 0 });
  Object.assign(view, { w: 3840, h: 2160 });
  const boat = { type: "boat", x: 1000, y: 1000, hd: 0, rotation: 0 } as Vessel;
  emitVesselWake(boat);
  assert.equal(vesselWakes.size, 1);
  boat.x = 30_000;
  emitVesselWake(boat);
  assert.equal(vesselWakes.size, 0);
  boat.x = 1000;
  emitVesselWake(boat);
  for (let i = 0; i < 4502; i++) updateVesselWakes();
  assert.equal(vesselWakes.size, 0);
});
