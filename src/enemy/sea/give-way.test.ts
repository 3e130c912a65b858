/*
 * Sails small groups of vessels through set encounters, on open water or beside land, and fails
 * when the sea watch has noted any fault or somebody doesn't arrive in time. A table names each
 * encounter with its land and voyages, and every entry becomes one test that runs under several
 * seeds. Each tick first updates the vessels as a whole, then steers and moves those under way,
 * shows the result to the watch and takes out whoever has arrived. The list of world targets is
 * shared with the code under test, so it must hold just the vessels still at sea.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { setChance } from "../../core/chance.js";
import { away, type Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Island } from "../../core/world/island.js";
import { newTarget } from "../../core/world/new-target.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { Vessel } from "../../core/world/world-target.js";
import { setLandShapes } from "../../world/land-queries.js";
import { hulls, vesselsTick } from "./hulls.js";
import { newSeaWatch, watchSea } from "./sea-watch.js";
import { moveVessel, steerVessel } from "./steer-vessel.js";

type Place = readonly [x: number, y: number];
/** Somebody sails from one place to another, at a speed in world units a tick. */
type Voyage = readonly [type: Vessel["type"], from: Place, to: Place, speed: number];

const COAST: readonly Place[] = [
  [-20_000, 0],
  [20_000, 0],
  [20_000, 9000],
  [-20_000, 9000],
];
/** A basin 5,000 units wide behind a mouth of 3,500. */
const HARBOUR: readonly Place[] = [
  [-20_000, 0],
  [-1750, 0],
  [-1750, 1500],
  [-2500, 1500],
  [-2500, 7500],
  [2500, 7500],
  [2500, 1500],
  [1750, 1500],
  [1750, 0],
  [20_000, 0],
  [20_000, 12_000],
  [-20_000, 12_000],
];

/**
 * All four lie 5000 from the origin, so vessels of equal speed that set out from them reach the
 * middle together and have to give way there.
 */
const WEST: Place = [-5000, 0];
const EAST: Place = [5000, 0];
const NORTH: Place = [0, -5000];
const SOUTH: Place = [0, 5000];

/**
 * An empty land list means open sea. The name also goes into the seed, so renaming an encounter
 * changes its starting places. In "three meet at once" the odd numbers keep the distances equal:
 * 2500 and 4330 give a hypotenuse of 5000, as far out as WEST.
 */
const ENCOUNTERS: readonly (readonly [what: string, land: readonly Place[], ...voyages: Voyage[]])[] = [
  ["two ships meet head-on", [], ["ship", WEST, EAST, 1], ["ship", EAST, WEST, 1]],
  ["a fast boat meets a ship", [], ["boat", WEST, EAST, 1.3], ["ship", EAST, WEST, 1]],
  ["two ships cross", [], ["ship", WEST, EAST, 1], ["ship", SOUTH, NORTH, 1]],
  ["two cross at a flat angle", [], ["ship", WEST, EAST, 1], ["boat", [-4500, 2500], [5000, -2500], 1]],
  ["a fast boat overtakes", [], ["ship", [-3500, 0], EAST, 0.7], ["boat", [-5500, 50], EAST, 1.3]],
  ["a ship lies in the way", [], ["ship", [0, 0], [0, 0], 0], ["ship", WEST, EAST, 1]],
  [
    "three meet at once",
    [],
    ["ship", WEST, EAST, 1],
    ["ship", [2500, 4330], [-2500, -4330], 1],
    ["boat", [2500, -4330], [-2500, 4330], 1],
  ],
  [
    "four meet at once",
    [],
    ["ship", WEST, EAST, 1],
    ["ship", EAST, WEST, 1],
    ["boat", NORTH, SOUTH, 1],
    ["ship", SOUTH, NORTH, 1],
  ],
  [
    "two ships meet off a coast",
    COAST,
    ["ship", [-6000, -900], [6000, -900], 1],
    ["ship", [6000, -900], [-6000, -900], 1],
  ],
  [
    "a ship makes for a coast where boats meet",
    COAST,
    ["boat", [-6000, -700], [6000, -700], 1],
    ["boat", [6000, -700], [-6000, -700], 1],
    ["ship", [0, -6000], [3000, -900], 1],
  ],
  ["boats meet in a harbour's mouth", HARBOUR, ["boat", NORTH, [0, 4500], 1], ["boat", [0, 4500], NORTH, 1]],
  [
    "fast boats set out together",
    [],
    ["boat", [-5000, 0], [8000, 0], 1.3],
    ["boat", [-5000, 350], [8000, 0], 1.3],
    ["boat", [-5350, 0], [8000, 0], 1.1],
    ["boat", [-5350, 400], [8000, 0], 1.3],
    ["boat", [-4900, -350], [8000, 0], 1.3],
  ],
];

/** Everybody begins up to so far from the place in the table, and has arrived this near to the other one, world units. */
const SPREAD = 25;
const ARRIVED = 1200;
/**
 * The longest voyage here, from -5350 to 8000 at speed 1.1, needs about 11,000 ticks to come
 * within range on a straight course; the rest is leeway for detours.
 */
const MOST_TICKS = 20_000;
const SEEDS = 3;

function launch([type, from, to, speed]: Voyage, i: number, random: SeededRandom) {
  const [x, y] = from.map((place) => place + random.range(-SPREAD, SPREAD));
  const goal = { x: to[0], y: to[1] };
  // A ship whose two places are the same gets its heading from the random spread alone.
  const hd = Math.atan2(goal.y - y, goal.x - x);
  const place = { x, y, hd, islandCenterX: x, islandCenterY: y, patrolRadius: 0, patrolDir: 1 as const };
  const state = { health: 50, maxHealth: 50, alive: true, preDestroyed: false, detection: 0 };
  const vessel: Vessel = newTarget({ id: `${type} ${i}`, type, seaGoal: goal, ...place, ...state });
  return { vessel, goal, speed };
}

for (const [what, land, ...voyages] of ENCOUNTERS)
  test(`${what}: nobody slides, touches another or land, or gets lost`, () => {
    const points = land.map(([x, y]): Point => ({ x, y }));
    setLandShapes([{ name: "KEY", points, cell: null, landmass: null } as Partial<Island> as Island]);
    // One watch serves all seeds, so faults add up until the check at the end.
    const watch = newSeaWatch();
    for (let seed = 0; seed < SEEDS; seed++) {
      const random = new SeededRandom(`${what} ${seed}`);
      // Starting places and the game's own chance draw from the same seeded source, so a failed
      // run repeats exactly.
      setChance(random);
      let afloat = voyages.map((voyage, i) => launch(voyage, i, random));
      // Replaced in place, as other modules hold this same array.
      worldTargets.splice(0, Infinity, ...afloat.map(({ vessel }) => vessel));
      // A ship at speed 0 never leaves the list, so the loop waits for the moving ones only.
      for (let tick = 0; afloat.some(({ speed }) => speed > 0); tick++) {
        assert.ok(tick < MOST_TICKS, `${afloat.map(({ vessel }) => vessel.id)} never arrive`);
        vesselsTick();
        for (const { vessel, goal, speed } of afloat) {
          if (speed === 0) continue;
          // Aimed afresh from where it is now, so a vessel that has swerved heads for its goal
          // again.
          steerVessel(vessel, Math.atan2(goal.y - vessel.y, goal.x - vessel.x));
          moveVessel(vessel, speed);
        }
        // Watched before the arrived ones go, so their last move counts too.
        watchSea(watch, hulls);
        afloat = afloat.filter(({ vessel, goal, speed }) => speed === 0 || away(vessel, goal) > ARRIVED);
        worldTargets.splice(0, Infinity, ...afloat.map(({ vessel }) => vessel));
      }
    }
    assert.deepEqual(watch.faults, new Map());
  });
