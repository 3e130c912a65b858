/*
 * Sails ships and boats tick by tick and checks their headings, spacing and tracks, either through
 * steerVessel or moveVessel alone or through updateVessel, which takes a hull to its seaGoal. The
 * hulls share worldTargets and the land shapes, which are set anew before each test. In each tick
 * sail runs vesselsTick first and only then the step that the test hands it.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { setChance } from "../../core/chance.js";
import { DEGREE } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Island } from "../../core/world/island.js";
import { newTarget } from "../../core/world/new-target.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { Vessel } from "../../core/world/world-target.js";
import { insideShore } from "../../world/index.js";
import { setLandShapes } from "../../world/land-queries.js";
import { vesselsTick } from "./hulls.js";
import { updateVessel } from "./patrol.js";
import { moveVessel, steerVessel } from "./steer-vessel.js";

function launch(type: Vessel["type"], x: number, y: number, more: Partial<Vessel> = {}): Vessel {
  const state = { health: 50, maxHealth: 50, alive: true, preDestroyed: false, detection: 0 };
  const vessel = newTarget({ id: type, type, x, y, hd: 0, patrolRadius: 0, ...state, ...more }) as Vessel;
  worldTargets.push(vessel);
  return vessel;
}

/** Off the sea: a square island of 10 miles. */
beforeEach(() => {
  setChance(new SeededRandom("sea"));
  worldTargets.length = 0;
  const points = [0, 1, 2, 3].map((k) => ({ x: k === 1 || k === 2 ? 10_000 : 0, y: k > 1 ? 10_000 : 0 }));
  setLandShapes([{ name: "KEY", points, cell: null, landmass: null } as Partial<Island> as Island]);
});

function sail(ticks: number, each: () => void): void {
  for (let tick = 0; tick < ticks; tick++) {
    vesselsTick();
    each();
  }
}

test("a ship turns by three degrees a second, and then holds her course for four", () => {
  const ship = launch("ship", 50_000, 50_000);
  // Off by 3.9 degrees stays under LEAST_TURN, 4 degrees, so no turn starts.
  sail(60, () => steerVessel(ship, 3.9 * DEGREE));
  assert.equal(ship.hd, 0, "so little isn't worth a turn");
  sail(60, () => steerVessel(ship, 30 * DEGREE));
  assert.ok(Math.abs(ship.hd! - 3 * DEGREE) < 0.001);
  // The 27 degrees left take 540 ticks at 0.05 a tick. The extra tick covers rounding, as a turn
  // ends only on a tick that begins within one step of the course.
  sail(541, () => steerVessel(ship, 30 * DEGREE));
  assert.ok(Math.abs(ship.hd! - 30 * DEGREE) < 0.001);
  sail(239, () => steerVessel(ship, 0));
  assert.ok(Math.abs(ship.hd! - 30 * DEGREE) < 0.001);
  sail(60, () => steerVessel(ship, 0));
  assert.ok(ship.hd! < 28 * DEGREE);
});

test("hulls that are too close ease apart", () => {
  // They start 300 apart, well inside SEP, about 671. The one ahead hurries and the one behind
  // hangs back, each by at most 0.6 a tick, so in 60 ticks the gap grows by no more than 72, to
  // 372.
  const [a, b] = [launch("boat", 50_000, 50_000), launch("boat", 50_300, 50_000)];
  sail(60, () => {
    moveVessel(a, 1);
    moveVessel(b, 1);
  });
  assert.ok(b.x - a.x > 360 && b.x - a.x <= 372);
});

test("a ship sent to a spot inside her turning circle takes it as reached, wherever it lies", () => {
  for (let angle = 0; angle < 360; angle += 30) {
    const ship = launch("ship", 50_000, 50_000);
    ship.seaGoal = {
      x: 50_000 + 1200 * Math.cos(angle * DEGREE),
      y: 50_000 + 1200 * Math.sin(angle * DEGREE),
    };
    sail(7200, () => updateVessel(ship));
    assert.equal(ship.seaGoal, null);
    const away = Math.hypot(ship.x - ship.islandCenterX, ship.y - ship.islandCenterY);
    assert.ok(away > 1200 && away < 2500, `${away} units off the spot`);
    // The next ship needs the sea to herself, or she would also steer clear of this one.
    worldTargets.length = 0;
  }
});

test("a hull sent across an island goes round it and never touches the shore", () => {
  for (const type of ["ship", "boat"] as const) {
    // The straight way at y about 5000 runs through the middle of the island, so the course must
    // bend.
    const vessel = launch(type, -4000, 5200, { seaGoal: { x: 16_000, y: 5000 } });
    sail(60_000, () => {
      updateVessel(vessel);
      assert.ok(!insideShore(vessel.x, vessel.y), `a ${type} runs aground`);
    });
    assert.equal(vessel.seaGoal, null, `a ${type} gets there`);
    worldTargets.length = 0;
  }
});
