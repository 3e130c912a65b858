/*
 * Checks that the selectors find every weapon in the table except the cannon, so a weapon added
 * there but missing from their lists fails here.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { WEAPONS } from "../../core/arsenal/arsenal.js";
import { wingman } from "../../core/sortie/wingman.js";
import { newTarget } from "../../core/world/new-target.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { airMissiles, arm, groundWeapon } from "./arms.js";

test("each weapon is used by a wingman who carries it alone", () => {
  // Being neither "tst" nor heavyOnly, this target lets unguided bombs through as well.
  const tank: WorldTarget = newTarget({
    id: "tank",
    type: "ground",
    x: 0,
    y: 0,
    health: 100,
    maxHealth: 100,
    alive: true,
    preDestroyed: false,
    detection: 0,
  });
  for (const [name, { family, madeFor }] of WEAPONS) {
    if (family === "cannon") continue;
    // Replacing the whole loadout leaves no earlier weapon to be picked first.
    wingman.weapons = { [name]: 1 };
    const found = {
      aircraft: airMissiles()[0],
      radars: arm(),
      ground: groundWeapon(tank),
      compounds: groundWeapon(tank),
    };
    assert.equal(found[madeFor], name);
  }
});
