import assert from "node:assert/strict";
import test, { afterEach, before } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { gameState } from "../../core/campaign/game-state.js";
import type { Compound, CompoundType } from "../../core/world/world-target.js";
import { newCityCompound, placeCityCompound } from "./city-compounds.js";
import { buildCompound, newCompound } from "./compound.js";

const NONE: ReadonlySet<string> = new Set();
const KEY = { name: "KEY", x: 0, y: 0 };

before(loadGameData);
afterEach(() => {
  gameState.destroyedTargets = [];
});

function build(type: CompoundType, frameIndex = 0, destroyed = NONE, zone = 4): Compound {
  const compound = newCompound(type, `KEY-${type}-1`, 10_000, 20_000, frameIndex, destroyed);
  buildCompound(compound, destroyed, zone);
  return compound;
}

test("a compound turns with its heading, parts, fronts and gate together", () => {
  const depot = build("supply_depot", 4);
  assert.equal(depot.rotDeg, 90);
  // The gate is 50 m south of an unturned depot: a quarter turn clockwise brings it west.
  assert.ok(Math.abs(depot.gate!.x - (10_000 - 50 * 5.85)) < 1e-6);
  assert.ok(Math.abs(depot.gate!.y - 20_000) < 1e-6);
  const straight = build("supply_depot", 0);
  const turned = (straight.parts[0].j - 2 + 8) % 8;
  assert.equal(depot.parts[0].j, turned);
});

test("a port's quay faces the water and stands at the shore", () => {
  // Land is everything north of y = 20,000; the beach point lies 300 units out at sea, the water to its south.
  const onLand = (_x: number, y: number): boolean => y < 20_000;
  const port = newCompound("marina", "KEY-marina-1", 10_000, 20_300, 8, NONE);
  buildCompound(port, NONE, 4, onLand, 6);
  const quayFace = port.y + 33 * 5.85;
  assert.ok(quayFace <= 20_000 - 6 * 5.85 + 1e-6 && quayFace > 20_000 - 6 * 5.85 - 11);
  assert.ok(port.gate!.y < port.y);
});

test("the save's list kills one part by its id and all of them by the compound's", () => {
  const hurt = build("supply_depot", 0, new Set(["KEY-supply_depot-1/aa_gun-2"]));
  assert.deepEqual(
    hurt.parts.filter((part) => !part.alive).map((part) => part.id),
    ["KEY-supply_depot-1/aa_gun-2"],
  );
  assert.ok(hurt.alive);
  const gone = build("supply_depot", 0, new Set(["KEY-supply_depot-1"]));
  assert.ok(!gone.alive && gone.preDestroyed && gone.parts.every((part) => part.preDestroyed));
});

test("a city's headquarters has its launcher only in the harder zones and waits for its site", () => {
  const easy = newCityCompound("city_hq", KEY, 2, NONE);
  assert.deepEqual(
    easy.parts.map((part) => part.part),
    ["hq_tower", "aa_gun"],
  );
  assert.equal(newCityCompound("city_hq", KEY, 3, NONE).parts.length, 3);
  assert.ok(easy.unplaced && easy.alive);
  assert.ok(!newCityCompound("city_hq", KEY, 3, NONE, true).alive);

  const factory = newCityCompound("drone_factory", KEY, 3, NONE);
  placeCityCompound(factory, 50_000, 60_000, 0.002);
  assert.ok(!factory.unplaced);
  assert.equal(factory.rotDeg, 225);
  assert.ok(Math.hypot(factory.gate!.x - 50_000, factory.gate!.y - 60_000) < 60 * 5.86);
});
