import assert from "node:assert/strict";
import { test } from "node:test";
import type { Island } from "../../../core/world/island.js";
import { newTarget } from "../../../core/world/new-target.js";
import { worldTargets } from "../../../core/world/world-lists.js";
import type { LandUnit } from "../../../core/world/world-target.js";
import { theaterManager } from "../../../theatre/index.js";
import { vehicleLoad, vehicleSave } from "./saved-units.js";

/** As generation makes them: three units on each of two sectors of one mainland, side by side. */
function makeTheatre(): LandUnit[] {
  const landmass = {} as NonNullable<Island["landmass"]>;
  theaterManager.islands = ["WEST", "EAST"].map((name, i) => {
    const x = 10_000 * i;
    const cell = [x, x + 10_000, x + 10_000, x].map((corner, k) => ({ x: corner, y: k > 1 ? 10_000 : 0 }));
    const groundTargets = [1, 2, 3].map((n) => {
      const state = { health: 50, maxHealth: 50, alive: true, preDestroyed: false, detection: 0 };
      const place = { x: x + 1000 * n, y: 500 };
      return newTarget({ id: `${name}-${n}`, type: "ground", home: name, ...place, ...state }) as LandUnit;
    });
    return {
      name,
      x: x + 5000,
      y: 5000,
      size: 5000,
      cell,
      landmass,
      groundTargets,
      samSites: [],
    } as unknown as Island;
  });
  const units = theaterManager.islands.flatMap(({ groundTargets }) => groundTargets);
  worldTargets.splice(0, Infinity, ...units);
  return units;
}

test("a load puts back whoever has moved, in the sector that he has driven into", () => {
  const [holds, drives, , , , dead] = makeTheatre();
  const spot = { x: 12_000, y: 3000 };
  Object.assign(holds, {
    ...spot,
    moved: true,
    holding: spot,
    heading: 1.234,
    home: "EAST",
    answer: { at: 0 },
  });
  Object.assign(drives, { x: 4000, y: 4000, moved: true, pendingGoal: { x: 7000.4, y: 8000 } });
  Object.assign(dead, { moved: true, alive: false });
  const saved = JSON.parse(JSON.stringify(vehicleSave()));
  assert.equal(saved.length, 2);

  const [held, driving, still] = makeTheatre();
  vehicleLoad(saved);
  assert.deepEqual(
    [held.x, held.y, held.heading, held.parked, held.holding],
    [12_000, 3000, 1.23, true, spot],
  );
  assert.ok(held.answer);
  assert.deepEqual([driving.x, driving.parked, driving.pendingGoal], [4000, false, { x: 7000, y: 8000 }]);
  assert.deepEqual([still.x, still.moved], [3000, undefined]);
  const [west, east] = theaterManager.islands;
  assert.ok(east.groundTargets.includes(held) && !west.groundTargets.includes(held));
});

test("a saved unit that cannot be as it is told is passed over", () => {
  const sound = { id: "WEST-1", x: 4000, y: 4000, h: 0, hold: null, goal: null, ans: 0 };
  const wrong: Record<string, unknown> = {
    nothing: null,
    "no place": { ...sound, x: undefined },
    "a place that is no number": { ...sound, y: null },
    "the open sea": { ...sound, x: 1e6 },
    "a goal that is none": { ...sound, goal: [1] },
    "nobody's id": { ...sound, id: "NORTH-1" },
  };
  for (const [what, entry] of Object.entries(wrong)) {
    const [unit] = makeTheatre();
    vehicleLoad([entry]);
    assert.deepEqual([unit.x, unit.moved], [1000, undefined], what);
  }
  for (const list of [undefined, "none", {}]) vehicleLoad(list);
});
