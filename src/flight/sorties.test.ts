import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { AIRPORT_TAKEOFF } from "../core/airfields/airfield-scales.js";
import { makeAirport, runwayCoords, runwayPoint } from "../core/airfields/airport-geometry.js";
import { gameState } from "../core/campaign/game-state.js";
import { SHADOW_OFFSET, THEATER_SIZE } from "../core/constants.js";
import { away, headingDiff, type Point } from "../core/geometry.js";
import { hasTouchedDown, player } from "../core/jet/player.js";
import { isGameRunning } from "../core/run-flags.js";
import { pageElement } from "../core/screen/page.js";
import { carrier, carrierApproachHeading, carrierLocalToWorld } from "../core/ship/carrier.js";
import type { Island } from "../core/world/island.js";
import { newTarget } from "../core/world/new-target.js";
import { worldAirports } from "../core/world/world-lists.js";
import type { LandUnit } from "../core/world/world-target.js";
import { holdPose } from "../ship/course/holding-pattern.js";
import { setupIslands } from "../streaming/index.js";
import { theaterManager } from "../theatre/index.js";
import { killTarget } from "../weapons/blasts/kill.js";
import {
  approachCarrier,
  approachRunway,
  fly,
  flySeconds,
  jetCentre,
  newSortie,
  putInFlight,
  takeOff,
} from "./test-pilot.fixture.js";

const deckSpot = (): Point => carrierLocalToWorld(carrier.deckSpot);

beforeEach(newSortie);

test("the jet rides the ship until its afterburner has burnt for a second, then climbs out", () => {
  flySeconds(30);
  assert.ok(away(jetCentre(), deckSpot()) < 1, "it stands on its spot of the moving deck");
  takeOff();
  assert.equal(player.isTakingOff, false);
  assert.equal(player.shadowOffsetMultiplier, 1);
  assert.equal(player.gear, 0);
  flySeconds(30);
  assert.equal(player.currentSpeed, player.forwardSpeed, "it settles at military power");
});

test("a long wait on deck leaves enough fuel to fly, and neither stick nor throttle move the parked jet", () => {
  player.isAirBraking = true;
  player.airBrakeIntensity = 1;
  Object.assign(player.turnState, { isTurning: true, direction: "left" });
  flySeconds(45 * 60);
  assert.equal(player.isCrashing, false);
  assert.ok(player.fuel / player.maxFuel >= 0.12);
  assert.ok(away(jetCentre(), deckSpot()) < 1);
  assert.deepEqual([player.heading, player.bankAngle], [carrierApproachHeading(), 0]);
});

test("runways take the jet from every side, and a landing on cleared ground secures it", () => {
  for (const heading of [35, 125, 305]) {
    newSortie();
    const airport = makeAirport(`F${heading}`, 120_000, 120_000, heading);
    airport.landingEnabled = true;
    worldAirports.push(airport);
    theaterManager.islands = [{ name: "Kestrel", airports: [airport], structures: [] } as unknown as Island];
    gameState.sectorsSecured = [];
    approachRunway(airport);
    fly(3000, () => !isGameRunning);
    assert.equal(isGameRunning, false, `the sortie ends on runway ${heading}`);
    const along = away(jetCentre(), airport.threshold);
    assert.ok(along > 500 && along < 900, `it stops on the runway, ${along} past the threshold`);
    assert.deepEqual(gameState.sectorsSecured, ["Kestrel"]);
  }
});

test("a defended field takes no landing: its sector stays the enemy's until the last defender has fallen", () => {
  const defenders = [1, 2].map(
    (n): LandUnit =>
      newTarget({ id: `tank-${n}`, type: "ground", x: 0, y: 0, health: 50, alive: true } as LandUnit),
  );
  const airport = makeAirport("Defended", 120_000, 120_000, 35);
  const island: Partial<Island> = { name: "Kestrel", points: [], pieces: [], airports: [airport] };
  for (const list of ["samSites", "seaTargets", "airTargets", "structures"] as const) island[list] = [];
  theaterManager.islands = [Object.assign(island, { groundTargets: defenders }) as Island];
  setupIslands(theaterManager);
  for (const defender of defenders) {
    approachRunway(airport);
    fly(1500, () => !isGameRunning);
    assert.deepEqual([isGameRunning, gameState.sectorsSecured], [true, []]);
    killTarget(defender);
  }
  approachRunway(airport);
  fly(3000, () => !isGameRunning);
  assert.deepEqual([isGameRunning, gameState.sectorsSecured], [false, ["Kestrel"]]);
});

test("a jet climbs out along its runway: its shadow leaves the centre line only with the first turn", () => {
  const airport = makeAirport("F125", 120_000, 120_000, 125);
  worldAirports.push(airport);
  const half = (player.width * player.visualScale) / 2;
  const start = runwayPoint(airport, AIRPORT_TAKEOFF);
  Object.assign(player, { x: start.x - half, y: start.y - half, heading: airport.heading });
  Object.assign(player, { isLandingAtAirport: true, airportTarget: airport });
  player.isAfterburning = true;
  const offLine = (): number => {
    const height = player.shadowOffsetMultiplier;
    const { x, y } = jetCentre();
    return Math.abs(runwayCoords(airport, x + SHADOW_OFFSET.x * height, y + SHADOW_OFFSET.y * height).cross);
  };
  fly(900, () => {
    assert.ok(offLine() < 1);
    return !player.isTakingOff && player.climbProgress > 0.5;
  });
  player.turnState = { ...player.turnState, isTurning: true, direction: "left" };
  flySeconds(2);
  assert.equal(player.climbLine, null);
});

test("a closed runway and an open throttle are no landing", () => {
  const airport = makeAirport("F35", 120_000, 120_000, 35);
  worldAirports.push(airport);
  approachRunway(airport);
  fly(600);
  assert.equal(player.isLanding, false, "closed");
  airport.landingEnabled = true;
  approachRunway(airport);
  player.isAirBraking = false;
  fly(600);
  assert.equal(player.isLanding, false, "throttle open");
});

test("the wires catch the jet on a ship that turns under it", () => {
  const pivot = { x: THEATER_SIZE / 2, y: THEATER_SIZE / 2 };
  carrier.hold = { px: pivot.x, py: pivot.y, h: 0, side: 1, R: 3000, S: 4000, s: 500, clear: 3000 };
  carrier.heading = holdPose(carrier.hold).heading;
  flySeconds(1);
  approachCarrier(200);
  const before = carrier.heading;
  fly(1200, () => !isGameRunning);
  assert.equal(isGameRunning, false);
  assert.ok(headingDiff(before, carrier.heading) > 1, "the ship has turned meanwhile");
  assert.ok(away(jetCentre(), deckSpot()) < 2, "the jet stands where a trap ends");
});

test("a jet that is lost on the glide goes down; once on deck nothing can take it", () => {
  approachCarrier(200);
  fly(600, () => player.isLanding);
  flySeconds(1);
  player.fuel = 0;
  fly(2);
  assert.equal(player.isCrashing, true);
  assert.equal(player.isLanding, false);
  const height = player.shadowOffsetMultiplier;
  flySeconds(1);
  assert.ok(player.shadowOffsetMultiplier <= height, "it never rises again");

  newSortie();
  approachCarrier(200);
  fly(900, hasTouchedDown);
  player.fuel = 0;
  fly(300, () => !isGameRunning);
  assert.equal(player.isCrashing, false);
  assert.equal(isGameRunning, false);
});

test("an empty tank brings the jet down without a fire", () => {
  putInFlight({ x: 100_000, y: 100_000 }, 90);
  player.fuel = 1;
  fly(60);
  assert.deepEqual([player.isCrashing, player.isFlameout], [true, true]);
  fly(5000, () => player.alpha === 0);
  assert.equal(player.isExploded, true);
  assert.equal(player.crashTick, 0, "it never burned");
});

test("a runway takes nobody who comes too fast or across it", () => {
  for (const [speed, turn, isTaken] of [
    [3.75, 0, true],
    [7, 0, false],
    [3.75, 90, false],
  ] as const) {
    newSortie();
    const airport = makeAirport("F", 120_000, 120_000, 35);
    airport.landingEnabled = true;
    worldAirports.push(airport);
    approachRunway({ ...airport, heading: 35 + turn }, 200);
    fly(120, () => {
      player.currentSpeed = speed;
      return player.isLanding;
    });
    assert.equal(player.isLanding, isTaken, `${speed} ${turn}`);
  }
});

test("a closed deck takes nobody", () => {
  carrier.deckClosed = true;
  approachCarrier(200);
  fly(300);
  assert.equal(player.isLanding, false);
});

test("a dying jet cannot land", () => {
  approachCarrier(200);
  player.isCrashing = true;
  player.isAirBraking = true;
  fly(300);
  assert.equal(player.isLanding, false);
});

test("out of the area a jet is called back, then its sortie is called off", () => {
  putInFlight({ x: 2000, y: 200_000 }, 270);
  const title = (): string | null | undefined => pageElement("hudBanner").children[0]?.textContent;
  fly(700);
  assert.notEqual(title(), "OUT OF THE AREA", "a warning alone within six miles");
  fly(300);
  assert.equal(title(), "OUT OF THE AREA");
});
