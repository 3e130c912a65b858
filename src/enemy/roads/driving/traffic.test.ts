/*
 * Plays whole journeys of trucks tick by tick and checks how they keep apart, pass, wait, turn and
 * park. The state lies in shared lists and objects such as worldTargets, player and gameState, so
 * a square island with two streets is laid out afresh before each test. A test then places trucks,
 * gives them orders and lets the ticks run, either through the common loop or through one of its
 * own for a tasking's column. Conditions that must hold all the way are checked after every tick,
 * the outcome at the end.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { gameState } from "../../../core/campaign/game-state.js";
import { type Point, segmentDistance } from "../../../core/geometry.js";
import { player } from "../../../core/jet/player.js";
import { passWarTime } from "../../../core/time/clock.js";
import { finishNow } from "../../../core/time/time-sliced-job.js";
import type { Island } from "../../../core/world/island.js";
import { worldTargets } from "../../../core/world/world-lists.js";
import type { LandUnit, WorldTarget } from "../../../core/world/world-target.js";
import type { TerrainPiece } from "../../../terrain/terrain-piece.js";
import { theaterManager } from "../../../theatre/index.js";
import { terrainIslands } from "../../../world/ground-lift.js";
import { setLandShapes } from "../../../world/land-queries.js";
import { resetBridges } from "../network/fallen-bridges.js";
import { addRoads } from "../network/lay-roads.js";
import { clearRoads } from "../network/road-network.js";
import { arrive } from "../orders/order-states.js";
import { driveForTasking, stepRoute } from "../orders/orders.js";
import { clearRoadsOf } from "../orders/send-units.js";
import { acrossCountry } from "../routes/off-road.js";
import { isCutOff, routeUnit, updateRoutePlanner } from "../routes/route-planner.js";
import { updateTraffic } from "./traffic.js";

const LAND = "KEY";
const YARD = { x: 60_000, y: 60_000 };
const away = (a: LandUnit, b: LandUnit): number => Math.hypot(a.x - b.x, a.y - b.y);

/**
 * The object that is returned is the very one in the list, so a test reads its position and state
 * directly as it drives. The id comes from the starting place: two trucks set down on one spot
 * would share it.
 */
function addTruck(x: number, y: number, heading: number): LandUnit {
  const unit = { id: `${x},${y}`, type: "ground", vehicle: "supply_truck", alive: true, x, y, heading };
  worldTargets.push(unit as LandUnit);
  return unit as LandUnit;
}

/**
 * The traffic lists must be brought up to date before anybody is stepped, since distances and the
 * turn to look ahead are read from them. War time isn't moved on here; a test that depends on
 * waiting times does so in `watch`.
 */
function drive(ticks: number, watch: () => void = () => {}): void {
  for (let tick = 0; tick < ticks; tick++) {
    updateRoutePlanner();
    updateTraffic();
    for (const unit of worldTargets as LandUnit[]) if (unit.route || unit.pendingGoal) stepRoute(unit);
    watch();
  }
}

/** One street from west to east, and one that leaves it to the south. */
beforeEach(() => {
  // Goes round the square: k = 0 to 3 gives (0, 0), (90,000, 0), (90,000, 90,000) and (0, 90,000).
  const corners = [0, 1, 2, 3].map((k) => ({ x: k === 1 || k === 2 ? 90_000 : 0, y: k > 1 ? 90_000 : 0 }));
  const middle = { x: 45_000, y: 45_000, size: 90_000 };
  const lists = { airports: [], groundTargets: [], samSites: [], structures: [] };
  const land = { name: LAND, ...middle, ...lists, points: corners, cell: null, landmass: null };
  theaterManager.islands = [land as Partial<Island> as Island];
  theaterManager.landmass = null;
  setLandShapes(theaterManager.islands);
  gameState.bridgesKnownDown = [];
  resetBridges();
  clearRoads();
  // Emptied in place, because the traffic code holds the same array.
  worldTargets.length = 0;
  const streets = [
    [10_000, 10_000, 20_000, 10_000],
    [15_000, 10_000, 15_000, 20_000],
  ];
  const roads = streets.map((pts) => ({ pts, kind: "street" as const, bridges: [] }));
  finishNow(addRoads(roads, "test", LAND));
  // At the junction, with a view of 8000 to either side: x from 7000 to 23,000 and y from 2000 to
  // 18,000. That takes in the whole street from west to east.
  Object.assign(player, { x: 15_000, y: 10_000 });
});

test("far from the jet, too, vehicles keep their distance on the road, so a column can stop anywhere", () => {
  Object.assign(player, { x: 80_000, y: 80_000 });
  // Only 10 apart, well inside the gap of 60 that a column keeps. The foremost sets out first and
  // the others wait until there is room; the 50 below leaves a little play.
  const column = [10_100, 10_110, 10_120].map((x) => addTruck(x, 10_005, 0));
  for (const unit of column) routeUnit(unit, 19_000, 10_000);
  drive(2000);
  for (const unit of column)
    for (const other of column) assert.ok(unit === other || away(unit, other) > 50, "one stands in another");
});

test("whoever finds somebody on his spot takes another one", () => {
  const stuck = addTruck(18_000, 10_200, 0);
  arrive(stuck);
  // It is to leave, and no way leads there.
  routeUnit(stuck, 200_000, 10_000);
  // Sent to exactly the spot where the other one stands. It has to end clear of him, yet still
  // close to where it was ordered.
  const unit = addTruck(17_000, 10_005, 0);
  routeUnit(unit, 18_000, 10_200);
  drive(4000);
  assert.ok(unit.holding && !unit.route);
  assert.ok(away(unit, stuck) > 40 && away(unit, stuck) < 200, `${away(unit, stuck)} apart`);
});

test("whoever has parked where a road turns out to be, or is on his way there, finds a place beside it by himself", () => {
  const parked = addTruck(13_000, 10_003, 0);
  arrive(parked);
  const driving = addTruck(10_100, 10_005, 0);
  routeUnit(driving, 17_000, 10_010);
  const beside = addTruck(12_000, 10_060, 0);
  arrive(beside);
  drive(10);
  // After ten ticks one truck stands on the street and another is under way, so both cases are met
  // by the same call.
  finishNow(clearRoadsOf(theaterManager.islands[0] as TerrainPiece));
  let { x, y } = parked;
  drive(20_000, () => {
    // Less than 2 units in a tick means that it drives off the road and isn't simply set down
    // beside it.
    assert.ok(Math.hypot(parked.x - x, parked.y - y) < 2, "it jumps");
    ({ x, y } = parked);
  });
  for (const unit of [parked, driving])
    assert.ok(unit.holding && Math.abs(unit.y - 10_000) > 40, `it stands ${unit.y - 10_000} off the road`);
  assert.equal(beside.y, 10_060, "whoever is in nobody's way stays");
});

test("where the pilot sees it, a vehicle drives round whoever stands on its road or comes the other way", () => {
  const parked = addTruck(13_000, 10_003, 0);
  arrive(parked);
  const east = addTruck(10_100, 10_005, 0);
  // Heading west, its right is towards smaller y, so 9995 is its own side as 10,005 is for the one
  // heading east.
  const west = addTruck(18_000, 9995, Math.PI);
  routeUnit(east, 19_000, 10_000);
  routeUnit(west, 11_000, 10_000);
  let nearest = Infinity;
  drive(30_000, () => {
    nearest = Math.min(nearest, away(east, west), away(east, parked), away(west, parked));
  });
  // Two hulls side by side, each 8 from middle to edge, touch at 16. The way round is laid with a
  // gap of 3 more.
  assert.ok(nearest > 16, `${nearest} from middle to middle`);
  assert.ok(east.holding && west.holding);
});

test("a wreck is driven round as well; where there is no room a column waits behind it for a minute", () => {
  for (const isNarrow of [false, true]) {
    if (isNarrow) {
      // A strip of land 30 wide, y from 9985 to 10,015. To pass the wreck at 10,003 takes 19 to
      // either side, which is 9984 or 10,022: both lie off the strip.
      const shore = [9985, 9985, 10_015, 10_015].map((y, k) => ({ x: k % 3 === 0 ? 0 : 90_000, y }));
      Object.assign(theaterManager.islands[0], { points: shore });
      setLandShapes(theaterManager.islands);
    }
    worldTargets.length = 0;
    const wreck = addTruck(13_000, 10_003, 0);
    wreck.alive = false;
    const column = [12_600, 12_530].map((x) => addTruck(x, 10_005, 0));
    for (const unit of column) routeUnit(unit, 17_000, 10_000);
    let nearest = Infinity;
    let stood = 0;
    drive(7000, () => {
      // The wait behind a wreck is measured in war time. At 60 ticks a second its minute takes
      // 3600 ticks, so 7000 are enough to wait and drive on.
      passWarTime(1000 / 60);
      const gap = Math.min(...column.map((unit) => away(unit, wreck)));
      // A vehicle stops within 75 of whoever blocks it. The comparison of x leaves out the ticks
      // in which the first truck is already past the wreck.
      if (gap > 55 && gap < 80 && column[0].x < wreck.x) stood++;
      nearest = Math.min(nearest, gap);
    });
    for (const unit of column) assert.ok(unit.x > 14_000, `${unit.x}`);
    // On the strip the column finally drives through the wreck, so there the distance must fall to
    // 16 or less.
    assert.equal(nearest > 16, !isNarrow, `${nearest} from middle to middle`);
    assert.equal(stood > 3500, isNarrow, `it stood for ${stood} ticks`);
  }
});

test("where the pilot sees it, a vehicle never turns on the spot: it drives bends, and none in a circle", () => {
  const unit = addTruck(12_000, 10_005, Math.PI);
  routeUnit(unit, 15_000, 17_000);
  let { x, y, heading: before = 0 } = unit;
  let turned = 0;
  drive(30_000, () => {
    const turn = Math.abs(unit.heading! - before);
    const step = Math.hypot(unit.x - x, unit.y - y);
    // A hull turning on the spot may do 0.06 in a tick, so more than 0.02 is allowed only while it
    // moves.
    assert.ok(turn < 0.02 || step > 0.3, `it turns by ${turn} and moves by ${step}`);
    turned += turn;
    ({ x, y } = unit);
    before = unit.heading!;
  });
  assert.ok(unit.holding);
  // Half a turn and a right angle make about 4.7. A needless full circle would add 6.3 and go over
  // the limit.
  assert.ok(turned < 9, `it turns by ${turned} on its way: round, a corner, and off the road`);
});

test("units that wait for a way in one place pull over until nobody stands in another", () => {
  const units = [0, 1, 2, 3].map((k) => addTruck(16_000 + k, 10_005, 0));
  for (const unit of units) routeUnit(unit, 200_000, 10_000);
  drive(3000);
  for (const unit of units) {
    assert.ok(unit.pendingGoal && !unit.route, "it still waits");
    for (const other of units) assert.ok(unit === other || away(unit, other) > 25, "one stands in another");
  }
});

test("a tasking's column takes another way round a bridge that is down; without one in reach it is cut off", () => {
  const bridge = { x: 12_000, y: 10_000, s: 2000 };
  // Replaces the whole content in place; the seed is the "land" in the name of the destroyed
  // bridge below.
  terrainIslands.splice(0, Infinity, { seed: "land", x: 0, y: 0 } as TerrainPiece);
  const detours = {
    "a short one": { pts: [10_000, 10_000, 10_000, 13_000, 14_000, 13_000, 14_000, 10_000], arrives: true },
    "one of an hour": {
      pts: [10_000, 10_000, 10_000, 40_000, 14_000, 40_000, 14_000, 10_000],
      arrives: false,
    },
    none: { pts: [10_000, 10_000, 10_000, 13_000], arrives: false },
  };
  for (const [which, { pts, arrives }] of Object.entries(detours)) {
    clearRoads();
    worldTargets.length = 0;
    Object.assign(gameState, { bridgesKnownDown: [], destroyedTargets: [] });
    resetBridges();
    const street = { pts: [10_000, 10_000, 14_000, 10_000], kind: "street" as const, bridges: [bridge] };
    finishNow(addRoads([street, { pts, kind: "main", bridges: [] }], "test", LAND));
    const column = [11_100, 11_000].map((x) => Object.assign(addTruck(x, 10_005, 0), { mission: true }));
    // The route is laid by hand straight over the bridge, so that the trucks are already committed
    // to it when it is reported down.
    for (const unit of column)
      unit.route = {
        pts: [unit.x, 10_005, 14_000, 10_005],
        k: [1, 1],
        bridges: [{ ...bridge, i: 1 }],
        i: 1,
        bi: 0,
      };
    // With the bridge at (12,000, 10,000) this gives br:land:600:500.
    gameState.destroyedTargets.push(`br:land:${bridge.x / 20}:${bridge.y / 20}`);
    for (let tick = 0; tick < 25_000; tick++) {
      updateRoutePlanner();
      updateTraffic();
      column.forEach(driveForTasking);
    }
    for (const unit of column) {
      assert.equal(isCutOff(unit), !arrives, which);
      // Beyond 13,000 a truck is past the bridge at 12,000, which it can reach only by the detour.
      assert.equal(unit.x > 13_000, arrives, which);
    }
  }
});

test("nobody drives through a compound, neither past it nor to the gate in its wall", () => {
  const yard = { type: "compound", compound: true, alive: true, ...YARD };
  worldTargets.push(yard as Partial<WorldTarget> as WorldTarget);
  const by = (x: number, y: number): Point => ({ x: YARD.x + x, y: YARD.y + y });
  const gate = by(-290, 0);
  // Start, goal, and how near to the middle the way may come. The gate itself is 290 from the
  // middle, so a way that ends or begins there is held to 289 instead of 380.
  for (const [from, to, least] of [
    [by(-900, 40), by(900, 0), 380],
    [by(500, 0), gate, 289],
    [gate, by(480, 120), 289],
    [by(-800, 90), gate, 289],
  ] as const) {
    // The way comes without its start, which is put in front so that the first stretch is checked
    // too.
    const points = [from.x, from.y, ...acrossCountry(from, to)];
    assert.deepEqual(points.slice(-2), [to.x, to.y]);
    for (let i = 2; i < points.length; i += 2) {
      // Inside the loop `by` is a coordinate and hides the helper of that name.
      const [ax, ay, bx, by] = points.slice(i - 2, i + 2);
      assert.ok(segmentDistance(YARD.x, YARD.y, ax, ay, bx, by) > least, `${from.x},${from.y} ${points}`);
    }
  }
});
