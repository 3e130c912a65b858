/** Fuel in the air: a clumsy pilot gets his, the wingman hers, and the tanker keeps out of the enemy's reach. */

import assert from "node:assert/strict";
import { before, test } from "node:test";
import type { Point } from "../../src/core/geometry.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import { SeededRandom } from "../../src/core/seeded-random.js";
import { carrier, carrierPivotWorld, placeCarrierPivot } from "../../src/core/ship/carrier.js";
import { tanker } from "../../src/core/sortie/tanker.js";
import { wingman } from "../../src/core/sortie/wingman.js";
import { newTarget } from "../../src/core/world/new-target.js";
import { worldAirports, worldTargets } from "../../src/core/world/world-lists.js";
import type { WorldTarget } from "../../src/core/world/world-target.js";
import { isTakingFuel, wingmanMenuItems } from "../../src/friendly/index.js";
import { spawnTankerOnDemand } from "../../src/friendly/tanker/call-up.js";
import { beginTask } from "../../src/friendly/wingman/tasks.js";
import { canAim } from "../../src/weapons/index.js";
import {
  bootWithoutScreen,
  fly,
  flyOneTick,
  pressKey,
  putInFlight,
  releaseKey,
  startCampaign,
  startSortie,
} from "./game-in-node.js";
import { byGamepad, refuelClumsily } from "./refuelling-pilot.js";

/** A jet that nothing brings down. */
const SEED = "jyv1";
const OVER_THE_SEA = { x: 120_000, y: 120_000 };
const MINUTE = 3600;

before(async () => {
  await bootWithoutScreen();
  await startCampaign(SEED);
});

/** Alone in the sky, the tanker called up. */
function callTanker(heading = 0): void {
  startSortie();
  worldTargets.length = 0;
  Object.assign(wingman, { active: false, pending: false });
  putInFlight(OVER_THE_SEA.x, OVER_THE_SEA.y, heading);
  spawnTankerOnDemand();
  assert.ok(tanker.active);
}

/** Astern of the tanker, off its line and its heading. */
function flyUpBehind(hands: SeededRandom): void {
  const bearing = ((tanker.heading + hands.range(-25, 25)) * Math.PI) / 180;
  player.x = tanker.x - Math.sin(bearing) * 3500;
  player.y = tanker.y + Math.cos(bearing) * 3500;
  player.heading = (tanker.heading + hands.range(-20, 20) + 360) % 360;
  player.fuel = 5000;
}

/** The wingman flies beside the jet. */
function bringWingman(fuel: number): void {
  const { x, y } = playerCentre();
  Object.assign(wingman, { active: true, x: x + 300, y, heading: player.heading, speed: 10, fuel });
}

test("a clumsy pilot gets his fuel, and leaves when he wants to", () => {
  for (let flight = 0; flight < 12; flight++) {
    callTanker();
    const hands = new SeededRandom(`flight ${flight}`);
    // Half of them meet it in or just before its turn.
    if (flight % 2 === 1) tanker.leg = hands.range(0, 3000);
    flyUpBehind(hands);
    assert.ok(refuelClumsily(hands, 3 * MINUTE) !== null, `flight ${flight}`);
    assert.equal(canAim(), false, "no sight lies across the tanker");
    const { fuel } = player;
    const [rounds] = player.weaponQuantities;
    pressKey(" ");
    fly(20);
    releaseKey(" ");
    assert.equal(player.weaponQuantities[0], rounds, "no round leaves towards the tanker");
    assert.ok(player.fuel > Math.min(player.maxFuel - 10, fuel + 8000), "fuel flows");

    pressKey("d");
    fly(0.3);
    releaseKey("d");
    fly(0.1);
    assert.ok(tanker.lock, "a touch of the stick breaks nothing");
    pressKey("d");
    fly(0.5);
    releaseKey("d");
    assert.equal(tanker.lock, null);
    assert.equal(player.isRefueling, false);
  }
});

test("he gets it by a gamepad too, though he only knows the stick's ends", () => {
  const move = byGamepad();
  for (let flight = 0; flight < 4; flight++) {
    callTanker();
    const hands = new SeededRandom(`stick ${flight}`);
    flyUpBehind(hands);
    assert.ok(refuelClumsily(hands, 3 * MINUTE, move) !== null, `flight ${flight}`);
  }
  Object.assign(navigator, { getGamepads: () => [] });
});

test("the afterburner lets go of the drogue", () => {
  callTanker();
  const hands = new SeededRandom("burner");
  flyUpBehind(hands);
  assert.ok(refuelClumsily(hands, 3 * MINUTE) !== null);
  fly(3);
  assert.ok(tanker.lock);
  pressKey("w");
  releaseKey("w");
  fly(0.2);
  assert.equal(tanker.lock, null);
});

test("the tanker goes home once the jet has had its fuel and left", () => {
  callTanker();
  const hands = new SeededRandom("home");
  flyUpBehind(hands);
  assert.ok(refuelClumsily(hands, 3 * MINUTE) !== null);
  fly(5);
  pressKey("d");
  fly(20);
  releaseKey("d");
  for (let tick = 0; tick < 2 * MINUTE && tanker.mode === "pattern"; tick++) flyOneTick();
  assert.equal(tanker.mode, "rtb");
  for (let tick = 0; tick < 20 * MINUTE && tanker.active; tick++) {
    Object.assign(player, { fuel: player.maxFuel, ...OVER_THE_SEA });
    flyOneTick();
  }
  assert.equal(tanker.active, false, "it never circles its base for ever");
});

for (const { lead, fuel } of [
  { lead: "far off", fuel: 0.5 },
  { lead: "idling beside it", fuel: 0.06 },
  { lead: "idling beside it for minutes", fuel: 0.5 },
])
  test(`the wingman fills her tank, the lead ${lead}`, () => {
    callTanker();
    bringWingman(fuel);
    beginTask("fuel");
    let leastFuel = 1;
    for (let tick = 0; tick < 6 * MINUTE && wingman.task === "fuel"; tick++) {
      const away = lead === "far off" ? 6000 : 1200;
      Object.assign(player, { x: tanker.x + away, y: tanker.y + away, fuel: player.maxFuel });
      flyOneTick();
      leastFuel = Math.min(leastFuel, wingman.fuel);
    }
    assert.ok(wingman.active && leastFuel > 0);
    assert.ok(wingman.fuel > 0.99, `${wingman.fuel} of a tank`);
    assert.equal(tanker.mode, "pattern", "the player called it, and has had none");
  });

test("a closed deck is no reason to take fuel before the lead", () => {
  callTanker();
  placeCarrierPivot(OVER_THE_SEA);
  carrier.deckClosed = true;
  bringWingman(0.2);
  beginTask("fuel");
  for (let tick = 0; tick < MINUTE; tick++) {
    Object.assign(player, { x: tanker.x + 1200, y: tanker.y + 1200, fuel: player.maxFuel });
    flyOneTick();
  }
  assert.deepEqual([tanker.sabre?.phase, tanker.sabreFed], ["slot", false]);
});

test("ordered to take fuel, she calls a tanker of her own, which leaves after her", () => {
  callTanker();
  tanker.active = false;
  bringWingman(0.6);
  beginTask("wing");
  const tap = (key: string): void => {
    pressKey(key);
    releaseKey(key);
  };
  tap("q");
  for (let step = wingmanMenuItems().indexOf("FUEL"); step > 0; step--) tap("q");
  const keepOut = (fuel = 1): void => {
    Object.assign(player, { ...OVER_THE_SEA, fuel: fuel * player.maxFuel });
    flyOneTick();
  };
  for (let tick = 0; tick < 8 * MINUTE && !tanker.sabreFed; tick++) keepOut();
  assert.equal(tanker.called, false);
  for (let tick = 0; tick < 2 * MINUTE && wingman.task === "fuel"; tick++) keepOut(0.1);
  keepOut(0.1);
  assert.deepEqual([wingman.task, tanker.mode], ["join", "pattern"], "the lead may be on his way to it");
  for (let tick = 0; tick < 2 * MINUTE && tanker.mode === "pattern"; tick++) keepOut();
  assert.equal(tanker.mode, "rtb");
  assert.ok(wingman.fuel > 0.95);
});

test("beside a lead who stays on the drogue she waits for as long as he likes", () => {
  callTanker();
  const hands = new SeededRandom("stays");
  flyUpBehind(hands);
  assert.ok(refuelClumsily(hands, 3 * MINUTE) !== null);
  assert.ok(isTakingFuel());
  bringWingman(0.05);
  beginTask("fuel");
  fly(12 * 60);
  assert.ok(tanker.lock && wingman.active && wingman.fuel > 0);
  assert.equal(isTakingFuel(), false, "his tank has long been full");
  pressKey("w");
  fly(1);
  releaseKey("w");
  fly(60);
  assert.ok(wingman.fuel > 0.9, "then she has her turn");
});

test("once up it stays where it is, unless the jet gets only to a place that is nearer", () => {
  callTanker();
  const call = (milesOff: number, fuel: number): number => {
    player.x = tanker.x + milesOff * 1000;
    player.y = tanker.y;
    player.fuel = fuel * player.maxFuel;
    flyOneTick();
    const { x, y } = tanker;
    spawnTankerOnDemand();
    return Math.hypot(tanker.x - x, tanker.y - y);
  };
  assert.equal(call(40, 0.5), 0);
  assert.equal(call(6, 0.04), 0, "a new one would be farther off");
  bringWingman(0.5);
  beginTask("fuel");
  assert.equal(call(40, 0.1), 0, "she is on her way to it");
  Object.assign(wingman, { active: false });
  assert.ok(call(40, 0.1) > 20_000);
  assert.equal(call(7, 0.1), 0);
  tanker.mode = "rtb";
  assert.equal(call(6, 0.5), 0, "on its way home it turns round where it is");
  tanker.mode = "rtb";
  assert.ok(call(40, 0.5) > 20_000, "unless a new one comes up nearer");
});

function standSite({ x, y }: Readonly<Point>): void {
  const state = { health: 100, maxHealth: 100, alive: true, preDestroyed: false, detection: 0 };
  worldTargets.push(newTarget({ type: "sam", x, y, rotation: 0, id: `site-${x}`, ...state }) as WorldTarget);
}

test("with the way home barred it comes up on the way to another field, or past home", () => {
  const ship = carrierPivotWorld();
  const home = { x: ship.x - OVER_THE_SEA.x, y: ship.y - OVER_THE_SEA.y };
  for (const isOtherOpen of [false, true]) {
    callTanker();
    tanker.active = false;
    const [field] = worldAirports;
    Object.assign(field, { x: OVER_THE_SEA.x - home.x, y: OVER_THE_SEA.y - home.y });
    field.landingEnabled = isOtherOpen;
    for (const share of [0.25, 0.5, 0.75, 1])
      standSite({ x: OVER_THE_SEA.x + home.x * share, y: OVER_THE_SEA.y + home.y * share });
    spawnTankerOnDemand();
    const miles = Math.hypot(tanker.x - OVER_THE_SEA.x, tanker.y - OVER_THE_SEA.y) / 1000;
    const shipAway = Math.hypot(home.x, home.y) / 1000;
    assert.ok(isOtherOpen ? miles < 25 : miles > shipAway, `${miles} miles off, the ship ${shipAway}`);
  }
});

test("its racetrack stays out of the enemy's reach", () => {
  callTanker(90);
  const site = { x: tanker.x, y: tanker.y };
  tanker.active = false;
  standSite(site);
  spawnTankerOnDemand();
  for (let tick = 0; tick < 3 * MINUTE; tick++) {
    Object.assign(player, { ...OVER_THE_SEA, fuel: player.maxFuel });
    flyOneTick();
    assert.ok(Math.hypot(tanker.x - site.x, tanker.y - site.y) > 13_900);
  }
});
