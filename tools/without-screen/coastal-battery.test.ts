/** A coastal battery fires at the ship: the missile can be shot down, or it closes the deck until the next launch. */

import assert from "node:assert/strict";
import { before, test } from "node:test";
import { setChance } from "../../src/core/chance.js";
import { PIXELS_PER_MILE } from "../../src/core/constants.js";
import { pointAlong } from "../../src/core/geometry.js";
import { player } from "../../src/core/jet/player.js";
import { carrier, carrierPivotWorld, placeCarrierPivot } from "../../src/core/ship/carrier.js";
import { worldAirports, worldTargets } from "../../src/core/world/world-lists.js";
import type { LowDrone } from "../../src/core/world/world-target.js";
import { ASM_RANGE } from "../../src/enemy/coast/batteries.js";
import { theaterManager } from "../../src/theatre/index.js";
import { insideShore } from "../../src/world/index.js";
import { bootWithoutScreen, fly, putInFlight, startCampaign, startSortie } from "./game-in-node.js";
import { type HeardCall, listenIn } from "./listen-in.js";
import { strike } from "./strike-pilot.js";

/** A jet that nothing brings down. */
const SEED = "jyv1";
const AWAY = 10 * PIXELS_PER_MILE;
/** Where the jet comes up behind a missile, world units. */
const BEHIND = 2500;

const missiles = (): LowDrone[] =>
  worldTargets.filter(({ type, alive }) => type === "drone" && alive) as LowDrone[];

/** The ship lies off a battery, the jet flies over her, and the first missile is on its way. */
function waitForMissile(): LowDrone {
  startSortie();
  const battery = theaterManager.islands
    .flatMap(({ structures }) => structures)
    .find(({ type, alive }) => type === "coastal_battery" && alive)!;
  const spots = Array.from({ length: 16 }, (_, i) => ({
    x: battery.x + AWAY * Math.cos((i * Math.PI) / 8),
    y: battery.y + AWAY * Math.sin((i * Math.PI) / 8),
  }));
  // Relocated and without room for a holding pattern she stays where she is.
  Object.assign(carrier, { relocated: true, hold: null, route: null, holdFailed: 0 });
  placeCarrierPivot(spots.find(({ x, y }) => !insideShore(x, y))!);
  const ship = carrierPivotWorld();
  putInFlight(ship.x, ship.y);
  fly(7);
  assert.equal(missiles().length, 0, "the battery needs a moment");
  fly(2);
  const [missile] = missiles();
  assert.ok(missile);
  return missile;
}

let heard: HeardCall[] = [];
before(async () => {
  await bootWithoutScreen();
  heard = await listenIn();
  await startCampaign(SEED);
});

for (const weapon of ["25MM CANNON", "AIM-9X Sidewinder"])
  test(`the missile is shot down with the ${weapon}`, () => {
    const missile = waitForMissile();
    const isGun = weapon === "25MM CANNON";
    player.weapons = isGun ? [weapon] : ["25MM CANNON", weapon];
    player.weaponQuantities = isGun ? [200] : [0, 4];
    // Well away from its battery, which the rounds would hit as well.
    fly(20);
    const { x, y, heading } = missile;
    const course = (heading * Math.PI) / 180;
    putInFlight(x - BEHIND * Math.sin(course), y + BEHIND * Math.cos(course), heading);
    strike([missile], 0.5);
    assert.equal(missile.alive, false);
    assert.equal(carrier.deckClosed, false);
    const ship = carrierPivotWorld();
    assert.ok(Math.hypot(missile.x - ship.x, missile.y - ship.y) > PIXELS_PER_MILE, "not by the ship's guns");
  });

test("one missile is in the air at a time, though the ship leaves the battery's reach for a moment", () => {
  const { heading } = waitForMissile();
  const inAir = missiles().length;
  const ship = carrierPivotWorld();
  placeCarrierPivot(pointAlong(ship, heading, ASM_RANGE));
  fly(1);
  placeCarrierPivot(ship);
  fly(10);
  assert.equal(missiles().length, inAir);
});

test("a missile that gets through closes the deck, and the next launch opens it", () => {
  waitForMissile();
  for (const field of worldAirports) field.landingEnabled = false;
  heard.length = 0;
  // The ship's guns stop one in two, but not this one.
  setChance({ next: () => 0.9 });
  for (let i = 0; i < 10; i++) {
    putInFlight(carrierPivotWorld().x, carrierPivotWorld().y);
    player.fuel = 0.12 * player.maxFuel;
    fly(6);
  }
  assert.equal(carrier.deckClosed, true);
  const fuelCalls = heard.filter(({ key }) => key === "magic:fuel").map(({ words }) => words);
  assert.equal(fuelCalls.length, 2, "a pilot who was sent home hears at once that he can't land there");
  assert.match(fuelCalls[0], /home/);
  assert.match(fuelCalls[1], /Tanker/);
  fly(3);
  assert.equal(missiles().length, 0, "nobody fires at her any more");
  startSortie();
  assert.equal(carrier.deckClosed, false);
});
