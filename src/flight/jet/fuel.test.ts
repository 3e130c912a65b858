import assert from "node:assert/strict";
import { test } from "node:test";
import { makeAirport } from "../../core/airfields/airport-geometry.js";
import { player } from "../../core/jet/player.js";
import { carrier } from "../../core/ship/carrier.js";
import { worldAirports } from "../../core/world/world-lists.js";
import { flySeconds, newSortie, putInFlight } from "../test-pilot.fixture.js";
import { bingoFuel } from "./fuel.js";

test("the way home leads to the nearest place that takes the jet, not over an enemy field", () => {
  newSortie();
  putInFlight({ x: 100_000, y: 100_000 }, 0);
  const toShip = bingoFuel(player);
  const field = makeAirport("Enemy", 101_000, 100_000);
  worldAirports.push(field);
  assert.equal(bingoFuel(player), toShip);
  field.landingEnabled = true;
  const toField = bingoFuel(player);
  assert.ok(toField < toShip / 2);
  carrier.deckClosed = true;
  assert.equal(bingoFuel(player), toField);
  field.landingEnabled = false;
  assert.equal(bingoFuel(player), Infinity);
});

test("the throttle decides what a minute burns", () => {
  const burned = (throttle: object): number => {
    newSortie();
    putInFlight({ x: 100_000, y: 100_000 }, 0);
    Object.assign(player, throttle);
    const { fuel } = player;
    flySeconds(60);
    return fuel - player.fuel;
  };
  const military = burned({});
  assert.ok(burned({ isAirBraking: true, airBrakeIntensity: 1 }) < military / 2);
  assert.ok(burned({ isAfterburning: true }) > 2 * military);
});
