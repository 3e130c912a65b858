/** Every weapon of the table, fired from the cockpit at what it is made for. */

import assert from "node:assert/strict";
import { before, test } from "node:test";
import { WEAPONS } from "../../src/core/arsenal/arsenal.js";
import type { Weapon } from "../../src/core/arsenal/weapon.js";
import { PIXELS_PER_MILE } from "../../src/core/constants.js";
import { player } from "../../src/core/jet/player.js";
import { hasRadar } from "../../src/core/world/target-kinds.js";
import { worldTargets } from "../../src/core/world/world-lists.js";
import { type Compound, isPlaced, type WorldTarget } from "../../src/core/world/world-target.js";
import { bootWithoutScreen, putInFlight, startCampaign, startSortie } from "./game-in-node.js";
import { strike } from "./strike-pilot.js";

/** A jet that nothing brings down. */
const SEED = "jyv1";
const ROUNDS = 4;

before(async () => {
  await bootWithoutScreen();
  await startCampaign(SEED);
});

const PREY: Readonly<Record<Weapon["madeFor"], (target: WorldTarget) => boolean>> = {
  aircraft: ({ type }) => type === "fighter",
  radars: (target) => hasRadar(target) && !target.vehicle,
  compounds: ({ compound }) => compound === true,
  ground: ({ type }) => type === "ground",
};

for (const [name, weapon] of WEAPONS)
  test(`${name} hits`, () => {
    startSortie();
    const prey = worldTargets.find(
      (target) => target.alive && isPlaced(target) && PREY[weapon.madeFor](target),
    );
    assert.ok(prey);
    // Alone in the world, so that a hit is this weapon's.
    const parts = prey.compound === true ? (prey as Compound).parts : [];
    worldTargets.splice(0, Infinity, prey, ...parts);
    const { health } = prey;
    // Well within its reach: a fighter outruns the longest shots.
    putInFlight(prey.x, prey.y + Math.max(2, 0.25 * weapon.reachMi) * PIXELS_PER_MILE);
    const isGun = weapon.family === "cannon";
    player.weapons = isGun ? [name] : ["25MM CANNON", name];
    player.weaponQuantities = isGun ? [200] : [0, ROUNDS];
    strike([prey], 1);
    assert.ok(prey.health < health || !prey.alive, `${prey.type} ${prey.id}`);
  });
