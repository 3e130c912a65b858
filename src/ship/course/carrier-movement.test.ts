/*
 * Sails the ship over small made-up seas and checks where she goes, waits and stops. setSea
 * rewrites the game state, the land and the ship, which the modules share; steam then runs the
 * ship's tick on them, while finish drives a single search without moving her. y falls towards
 * north, so a lower y is further along her course. The jet stays beyond 20,000 units, so she runs
 * at up to one unit a tick and tick counts are nearly distances.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import type { Airport } from "../../core/airfields/airport.js";
import { gameState, newGameState } from "../../core/campaign/game-state.js";
import { setTheaterSize } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import { carrier, carrierPivotWorld, placeCarrierPivot } from "../../core/ship/carrier.js";
import type { Island } from "../../core/world/island.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import type { Polygon } from "../../landscape/landmass/landmass.js";
import { theaterManager } from "../../theatre/index.js";
import { setLandShapes } from "../../world/land-queries.js";
import { carrierSawKill } from "../orders/carrier-orders.js";
import { CLEAR_U, planReroute } from "../orders/reroute-planner.js";
import { updateCarrier } from "./carrier-movement.js";
import { holdLength, holdPose, planHold } from "./holding-pattern.js";
import { carrierPathHeading, carrierPathX, setCarrierPath } from "./route-north.js";

const SIZE = 120_000;

/**
 * A square reaching half to each side of its centre. airportY sets the line at which the ship
 * stops and may lie off the square; without it the island puts no line in her way.
 */
function island(name: string, x: number, y: number, half: number, airportY?: number): Island {
  const points: Polygon = [
    { x: x - half, y: y - half },
    { x: x + half, y: y - half },
    { x: x + half, y: y + half },
    { x: x - half, y: y + half },
  ];
  const airports = airportY === undefined ? [] : [{ x, y: airportY } as Airport];
  return { name, points, airports, riverIndex: null, landmass: null } as unknown as Island;
}

let campaigns = 0;

/** A sea of 120 miles with these islands, the ship in its south, the jet far off. */
function setSea(islands: Island[]): void {
  Object.assign(gameState, newGameState(), { seed: `sea-${campaigns++}`, carrierSectors: [] });
  setTheaterSize(SIZE);
  setLandShapes(islands);
  theaterManager.islands = islands;
  setCarrierPath("sea", 60_000, 100_000, false);
  Object.assign(carrier, {
    hold: null,
    route: null,
    holdFailed: null,
    relocated: false,
    heading: 0,
    speed: 0,
  });
  placeCarrierPivot({ x: 60_000, y: 100_000 });
  player.x = player.y = -100_000;
}

function steam(ticks: number): void {
  for (let i = 0; i < ticks; i++) updateCarrier();
}

/** Takes a search to its end at once. */
function finish<Found>(search: Generator<void, Found>): Found {
  // A for...of loop would drop the returned value, which is the search's result.
  let step = search.next();
  while (!step.done) step = search.next();
  return step.value;
}

beforeEach(() => setSea([]));

test("the curved course passes through its start and never leaves north by more than 14 degrees", () => {
  for (const seed of ["a", "wusk1", "Vorn"]) {
    setCarrierPath(seed, 60_000, 100_000, true);
    assert.equal(carrierPathX(100_000), 60_000);
    for (let y = 0; y < SIZE; y += 500) {
      const heading = carrierPathHeading(y);
      // Headings run round to 360, so 350 counts as 10 degrees off north, just as 10 does.
      assert.ok(Math.min(heading, 360 - heading) <= 14 + 1e-9);
    }
  }
});

test("the holding pattern closes, and turns round at its half turns", () => {
  for (const side of [1, -1] as const) {
    const loop = { px: 0, py: 0, h: 30, side, R: 3000, S: 7000, s: 0, clear: 3000 };
    const length = holdLength(loop);
    const near = (s: number, x: number, y: number, heading: number): void => {
      const pose = holdPose({ ...loop, s });
      assert.ok(Math.hypot(pose.x - x, pose.y - y) < 1e-6 && Math.abs(pose.heading - heading) < 1e-6);
    };
    near(0, 0, 0, 30);
    near(length, 0, 0, 30);
    const turn = (30 * Math.PI) / 180;
    // Half a turn, about 9425 units along, ends one diameter of 6000 away at right angles to
    // heading 30: 5196 in x and 3000 in y, mirrored by side, and facing back at 210.
    near(Math.PI * 3000, side * 6000 * Math.cos(turn), side * 6000 * Math.sin(turn), 210);
    let last = holdPose(loop);
    for (let s = 10; s <= length; s += 10) {
      const pose = holdPose({ ...loop, s });
      assert.ok(Math.hypot(pose.x - last.x, pose.y - last.y) < 10.001, "no jump along the loop");
      last = pose;
    }
  }
});

test("a pattern goes to the open side, and nowhere near the map's edge", () => {
  setSea([island("East", 75_000, 60_000, 5000)]);
  assert.equal(finish(planHold(60_000, 60_000, 0))?.side, -1);
  assert.equal(finish(planHold(900, 60_000, 0)), null);
});

test("the ship holds south of the fighting, goes on when the line moves, and rests on it without room", () => {
  const south = island("South", 90_000, 70_000, 3000, 70_000);
  const north = island("North", 90_000, 20_000, 3000, 20_000);
  setSea([south, north]);
  steam(40_000);
  assert.equal(carrier.hold?.side, 1);
  // The line is the southernmost contested airport, 70,000, and a pattern is ordered 4000 before
  // it. Once South is secured the line is 20,000, and the ship leaves at the end of a lap for
  // 24,000.
  assert.ok(Math.abs((carrier.hold?.py ?? 0) - 74_000) <= 3);
  gameState.sectorsSecured.push("South");
  steam(110_000);
  assert.ok(Math.abs((carrier.hold?.py ?? 0) - 24_000) <= 3);

  const walls = [island("West", 48_000, 60_000, 8000), island("East", 72_000, 60_000, 8000, 60_000)];
  setSea(walls);
  steam(60_000);
  assert.equal(carrier.hold, null);
  // The channel from 56,000 to 64,000 has no room for a pattern, so she runs on to the line.
  // Braking sets in 50 units before it, where the root of 2 × 0.01 × 50 is 1.
  assert.ok(Math.abs(carrierPivotWorld().y - 60_000) < 0.02);
  assert.equal(carrier.speed < 0.02, true);
});

test("only the player's first kill on a coast brings the ship there", () => {
  const coast = island("Coast", 30_000, 30_000, 10_000);
  setSea([coast, island("Wall", 60_000, 60_000, 6000, 10_000)]);
  const tank = { type: "ground", x: 30_000, y: 30_000 } as WorldTarget;
  carrierSawKill(tank, "wing");
  carrierSawKill({ ...tank, type: "ship" }, "lead");
  assert.equal(carrier.route, null);
  // Gives an order time to show: after the lead's kill below, a route is there within as many
  // ticks.
  steam(100);
  assert.equal(carrier.route, null);
  carrierSawKill(tank, "lead");
  steam(100);
  const route = carrier.route;
  assert.ok(route);
  carrierSawKill(tank, "lead");
  steam(100);
  assert.equal(carrier.route, route, "once a mission");

  for (let i = 0; i < 150_000 && carrier.route; i++) {
    updateCarrier();
    const { x, y } = carrierPivotWorld();
    // Distance to the square from 20,000 to 40,000; an axis adds 0 while the ship is within its
    // span.
    const toCoast = Math.hypot(Math.max(20_000 - x, 0, x - 40_000), Math.max(20_000 - y, 0, y - 40_000));
    // steamReroute turns for the next point once within 1500 units of the current one, so she may
    // cut a corner by that much.
    assert.ok(toCoast > CLEAR_U - 1500, `kept clear of the coast: ${toCoast}`);
  }
  assert.equal(carrier.route, null);
  steam(200);
  assert.equal(carrier.hold?.clear, CLEAR_U);
});

test("there is no way to a sector without a shore", () => {
  setSea([island("Inland", 60_000, 60_000, 60_000)]);
  assert.equal(finish(planReroute("Inland", { x: 60_000, y: 100_000 })), null);
  assert.equal(finish(planReroute("Nowhere", { x: 60_000, y: 100_000 })), null);
});

test("a campaign on the same seed in another layout finds its own coasts", () => {
  for (const layout of ["archipelago", "coast"] as const) {
    setSea([island(layout, 30_000, 30_000, 10_000)]);
    // Must follow setSea, which sets a seed of its own. Both rounds now share one seed and differ
    // in layout and island name alone.
    Object.assign(gameState, { seed: "again", theaterMode: layout });
    assert.ok(finish(planReroute(layout, { x: 60_000, y: 100_000 })));
  }
});
