import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { makeAirport } from "../core/airfields/airport-geometry.js";
import { player } from "../core/jet/player.js";
import { activeWaypoints, requestWaypoint } from "../core/sortie/waypoint.js";
import { worldAirports } from "../core/world/world-lists.js";
import { fly, flySeconds, newSortie, putInFlight } from "./test-pilot.fixture.js";

const selected = (): string => activeWaypoints[player.selectedWaypointIndex]?.name;

beforeEach(() => {
  newSortie();
  for (const [name, x] of [
    ["West", 100_000],
    ["East", 110_000],
  ] as const) {
    worldAirports.push({ ...makeAirport(name, x, 300_000), landingEnabled: true });
  }
  putInFlight({ x: 101_000, y: 300_000 }, 90);
  player.selectedWaypointIndex = 0;
  fly(1);
});

test("the choice stays on its airfield while another one comes nearer", () => {
  assert.deepEqual(
    activeWaypoints.map(({ name }) => name),
    ["West", "East", "CVN-78 CARRIER"],
  );
  assert.equal(selected(), "West");
  flySeconds(12);
  assert.deepEqual(
    activeWaypoints.map(({ name }) => name),
    ["East", "West", "CVN-78 CARRIER"],
  );
  assert.equal(selected(), "West");
});

test("a request waits five seconds for its place, and the same one may be asked for again", () => {
  for (let time = 0; time < 2; time++) {
    const before = selected();
    requestWaypoint("South");
    flySeconds(2);
    assert.equal(selected(), before);
    worldAirports.push({ ...makeAirport("South", 100_000, 350_000), landingEnabled: true });
    fly(1);
    assert.equal(selected(), "South");
    worldAirports.pop();
    player.selectedWaypointIndex = 0;
    fly(1);
  }
  requestWaypoint("South");
  flySeconds(6);
  worldAirports.push({ ...makeAirport("South", 100_000, 350_000), landingEnabled: true });
  fly(1);
  assert.notEqual(selected(), "South", "it came too late");
});

test("once a place that was chosen for him is gone, he steers for the last one before it that is left", () => {
  player.selectedWaypointIndex = 1;
  for (const [i, name] of ["South", "North"].entries()) {
    worldAirports.push({ ...makeAirport(name, 100_000, 350_000 + 1000 * i), landingEnabled: true });
    fly(1);
    requestWaypoint(name);
    fly(1);
    assert.equal(selected(), name);
  }
  worldAirports.splice(2, 1);
  fly(1);
  assert.equal(selected(), "North");
  worldAirports.pop();
  fly(1);
  assert.equal(selected(), "East");
  // As in another campaign.
  for (const airport of worldAirports) airport.name = `New ${airport.name}`;
  fly(1);
  assert.equal(selected(), "New West");
});
