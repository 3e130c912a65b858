/** The first evening of a campaign, flown by the keyboard alone. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { theaterManager } from "../../src/theatre/index.js";
import { isCleared, sectorTargets } from "../../src/theatre/sector-targets.js";
import { payloadManager } from "../../src/weapons/index.js";
import { bootWithoutScreen, fly, startCampaign, startSortie } from "./game-in-node.js";
import { land, strike, takeOff } from "./strike-pilot.js";

const FIRST_WEAPON = "Mk-82 Snakeye";
/** A pilot may be shot down; the island remembers what is already destroyed. */
const MOST_SORTIES = 4;

test("an ensign clears the nearest island, lands there, and flies on from it with new weapons", async () => {
  await bootWithoutScreen();
  await startCampaign("harbour", "ensign");
  const weakest = theaterManager.islands.reduce((a, b) =>
    sectorTargets(a).length < sectorTargets(b).length ? a : b,
  );
  const [field] = weakest.airports;
  for (let sortie = 0; sortie < MOST_SORTIES && !field.landingEnabled; sortie++) {
    payloadManager.maxWeapon(FIRST_WEAPON);
    startSortie();
    takeOff();
    strike(sectorTargets(weakest), 10);
  }
  assert.equal(field.landingEnabled, true, "the cleared island's airfield is open");

  land(field);
  fly(30);
  assert.deepEqual(gameState.sectorsSecured, [weakest.name]);
  const released = [...gameState.newWeapons];
  assert.ok(released.length > 0 && !released.includes(FIRST_WEAPON));

  const [{ saves }] = listCampaigns();
  await resumeCampaign(saves[0], "ensign");
  const island = theaterManager.islands.find(({ name }) => name === weakest.name);
  assert.ok(island && island !== weakest && isCleared(island), "the island made anew is still cleared");
  payloadManager.clearAll();
  payloadManager.maxWeapon(released[0]);
  startSortie();
  assert.ok(player.weapons.includes(released[0]));
  assert.ok(
    Math.hypot(field.x - playerCentre().x, field.y - playerCentre().y) < 1500,
    "it starts from its new field",
  );
});
