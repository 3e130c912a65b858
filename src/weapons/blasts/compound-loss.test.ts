/*
 * Checks how compounds fall, running the real building, chain and blast code over loaded game
 * data. The first two tests mark a part dead and call partDestroyed themselves, so killTarget and
 * its wider effects come in just where a fuse burns down; the third goes through hurtTargets.
 * Fuses, target list and destroyed ids are module state that outlives a single test.
 */
import assert from "node:assert/strict";
import test, { afterEach, before } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { gameState } from "../../core/campaign/game-state.js";
import { COMPOUND_UPM } from "../../core/constants.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { Compound, CompoundType } from "../../core/world/world-target.js";
import { buildCompound, newCompound } from "../../enemy/compounds/compound.js";
import { rearm } from "../../enemy/fire/rearm.js";
import { hurtTargets } from "./blast-damage.js";
import { partDestroyed } from "./compound-loss.js";
import { updateIglooChains } from "./igloo-chains.js";

before(loadGameData);
afterEach(() => {
  gameState.destroyedTargets = [];
});

function build(type: CompoundType): Compound {
  const compound = newCompound(type, `KEY-${type}-1`, 10_000, 20_000, 0, new Set());
  buildCompound(compound, new Set(), 4);
  return compound;
}

/**
 * The flag goes first because partDestroyed looks for parts still alive: otherwise the last one
 * would keep its compound standing.
 */
function destroy(compound: Compound, index: number): void {
  compound.parts[index].alive = false;
  partDestroyed(compound.parts[index]);
}

test("an igloo takes the one beside it along, and the enemy reloads fast until all are gone", () => {
  const store = build("ammo_storage");
  const gun = { ...store.parts[0], ammoDump: store };
  const igloos = store.parts.filter((part) => part.part === "ammo_igloo");
  destroy(store, store.parts.indexOf(igloos[0]));
  // The shortest fuse is 42 ticks, so after 41 the neighbour must still stand. The longest is 42 +
  // 30 = 72, so by tick 81 it has gone.
  for (let tick = 0; tick < 41; tick++) updateIglooChains();
  assert.ok(igloos[1].alive);
  for (let tick = 0; tick < 40; tick++) updateIglooChains();
  assert.deepEqual(
    igloos.map((igloo) => igloo.alive),
    [false, false, true, true],
  );
  assert.equal(rearm(gun), 0.7);
  for (const igloo of igloos) igloo.alive = false;
  assert.equal(rearm(gun), 1);
});

test("a compound falls with its last part and is recorded once", () => {
  const station = build("radar_station");
  station.parts.forEach((_, i) => {
    assert.ok(station.alive);
    destroy(station, i);
  });
  // The station is already dead, so partDestroyed returns at once and adds no second record.
  destroy(station, 0);
  assert.ok(!station.alive);
  assert.deepEqual(gameState.destroyedTargets, ["KEY-radar_station-1"]);
});

test("a bomb through the roof brings the whole building down, and that one alone", () => {
  const depot = build("supply_depot");
  worldTargets.push(...depot.parts);
  const warehouse = depot.parts.find((part) => part.part === "warehouse")!;
  const others = depot.parts.filter((part) => part !== warehouse).map((part) => [part, part.health] as const);
  // Into its far corner: 20 of its 21 metres from the middle, along its front.
  const x = warehouse.x + 20 * COMPOUND_UPM * Math.cos(warehouse.front);
  const y = warehouse.y + 20 * COMPOUND_UPM * Math.sin(warehouse.front);
  const damage = warehouse.health;
  hurtTargets({ x, y, radius: 90, damage });
  assert.ok(warehouse.alive, "a blast outside its walls is weaker there");
  // Inside the walls the distance counts as 0, so the full damage lands, and that equals the
  // warehouse's health before either blast.
  hurtTargets({ x, y, radius: 90, damage, breaksIn: true });
  assert.ok(!warehouse.alive);
  // Parts nearer than 90 units may be hurt too, so just those beyond are compared.
  for (const [part, health] of others)
    if (Math.hypot(part.x - x, part.y - y) >= 90) assert.equal(part.health, health, part.id);
  worldTargets.length = 0;
});
