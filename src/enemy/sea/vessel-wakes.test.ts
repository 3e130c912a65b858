/*
 * Lets a boat lay its wake with emitVesselWake and reads the outcome from the shared vesselWakes
 * map, first as the boat leaves the view, comes back and lies still, then with an island behind
 * it.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { camera, view } from "../../core/screen/camera.js";
import type { Island } from "../../core/world/island.js";
import type { Vessel } from "../../core/world/world-target.js";
import { ROW } from "../../effects/sea/long-wake.js";
import { setLandShapes } from "../../world/land-queries.js";
import { emitVesselWake, updateVesselWakes, vesselWakes } from "./vessel-wakes.js";

const boatAt = (x: number, y: number): Vessel =>
  ({ type: "boat", detection: 1, x, y, hd: 0, rotation: 0 }) as Vessel;

test("a hull has its long wake while it is near the view, and loses it lying still", () => {
  Object.assign(camera, { x: 0, y: 0 });
  Object.assign(view, { w: 3840, h: 2160 });
  const boat = boatAt(1000, 1000);
  emitVesselWake(boat);
  assert.equal(vesselWakes.size, 1);
  boat.x = 30_000;
  emitVesselWake(boat);
  assert.equal(vesselWakes.size, 0);
  boat.x = 1000;
  emitVesselWake(boat);
  // The first call only clears hasMoved, so the wake begins to age with the second.
  for (let i = 0; i < 4502; i++) updateVesselWakes();
  assert.equal(vesselWakes.size, 0);
});

test("the wake that a hull brings along begins at the shore behind it", () => {
  const points = [0, 1, 2, 3].map((k) => ({ x: k === 1 || k === 2 ? 500 : -500, y: k > 1 ? 5000 : 0 }));
  setLandShapes([{ name: "KEY", points, cell: null, landmass: null } as Partial<Island> as Island]);
  // The boat heads along x with the shore at 500 behind it. A row that would lie on land resets
  // the count, so the farthest one left lies just off that shore.
  const boat = boatAt(1500, 1000);
  emitVesselWake(boat);
  const { rows, first, count } = vesselWakes.get(boat)!.wake;
  const places = Array.from({ length: count }, (_, i) => rows[(first + i) * ROW.size + ROW.x]);
  assert.ok(Math.min(...places) >= 500 && Math.min(...places) < 520);
  setLandShapes([]);
});
