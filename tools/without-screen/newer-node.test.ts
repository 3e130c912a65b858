/** Newer versions of Node have a `navigator` of their own, without what the game asks of one. */

import assert from "node:assert/strict";
import { test } from "node:test";
import { pathToFileURL } from "node:url";

test("a flight without a screen starts where Node has a navigator of its own", async () => {
  const ownNavigator = { userAgent: "Node.js/22", language: "en-US", hardwareConcurrency: 8 };
  Object.defineProperty(globalThis, "navigator", { get: () => ownNavigator, configurable: true });
  // It came with this process already; now it finds what it finds there. The game's modules load only after that.
  await import(`${pathToFileURL("tools/without-screen/browser-stand-in.mjs")}?again`);
  const { bootWithoutScreen, fly, startCampaign, startSortie } = await import("./game-in-node.js");
  const { player } = await import("../../src/core/jet/player.js");
  const { takeOff } = await import("./strike-pilot.js");
  await bootWithoutScreen();
  await startCampaign("soak");
  startSortie();
  takeOff();
  const { y } = player;
  fly(1);
  assert.notEqual(player.y, y);
});
