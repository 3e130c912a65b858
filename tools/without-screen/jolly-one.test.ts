/** Jolly One's flights: the wingman's rescue over sorties and saves, and the cover flight for a survivor. */

import assert from "node:assert/strict";
import { before, beforeEach, test } from "node:test";
import { resumeCampaign } from "../../src/campaign/index.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import type { Point } from "../../src/core/geometry.js";
import { player } from "../../src/core/jet/player.js";
import { carrier, carrierLocalToWorld } from "../../src/core/ship/carrier.js";
import { wingman } from "../../src/core/sortie/wingman.js";
import { worldAirports } from "../../src/core/world/world-lists.js";
import {
  coverJollyAbort,
  coverJollyClear,
  coverJollyFree,
  coverJollyInfo,
  coverJollyNewSortie,
  coverJollyStart,
  jollyInAir,
  jollySave,
  wingmanStatus,
} from "../../src/friendly/index.js";
import { saveProgress } from "../../src/saves/index.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { bootWithoutScreen, flyOneTick, startCampaign, startSortie } from "./game-in-node.js";
import { tap } from "./hands.js";
import { type HeardCall, listenIn } from "./listen-in.js";
import { takeOff } from "./strike-pilot.js";

let heard: HeardCall[] = [];
before(async () => {
  await bootWithoutScreen();
  heard = await listenIn();
});

beforeEach(async () => {
  await startCampaign("harbour", "ensign");
  startSortie();
  heard.length = 0;
});

const spotOnDeck = (): Point => carrierLocalToWorld(carrier.jollySpot);
const phase = (): string | undefined => jollyInAir()?.phase;
const calls = (): string[] => heard.filter(({ key }) => /jolly|rescued/.test(key)).map(({ key }) => key);

/** The jet waits on deck meanwhile. */
function waitUntil(isSo: () => boolean, minutes = 15): void {
  for (let tick = 0; tick < minutes * 3600 && !isSo(); tick++) {
    player.fuel = player.maxFuel;
    flyOneTick();
  }
  assert.ok(isSo(), `still ${phase()} after ${minutes} minutes`);
}

test("he brings her home to the ship, and she flies with the next takeoff", () => {
  const { x, y } = spotOnDeck();
  gameState.wingmanDown = { x: x + 9000, y: y + 2000 };
  wingman.pending = false;
  wingman.down = true;
  flyOneTick();
  assert.equal(phase(), "lift");
  waitUntil(() => phase() === "hover");
  assert.equal(wingmanStatus().status, "DOWN · HOISTING");
  waitUntil(() => !jollyInAir());
  assert.deepEqual([gameState.wingmanDown, wingman.down], [null, false]);
  assert.deepEqual(calls(), [
    "jolly:inbound",
    "jolly:smoke",
    "jolly:hover",
    "jolly:pickup",
    "sabre:rescued",
    "jolly:two_home",
  ]);
  assert.deepEqual(
    (jollySave()!.parked as [string, unknown][]).map(([key]) => key),
    ["ship"],
  );
  startSortie();
  takeOff();
  waitUntil(() => wingman.active, 1);
});

test("brought to an airfield, she is accounted for there, and no jet of hers stands on it", () => {
  const [field] = worldAirports;
  field.landingEnabled = true;
  gameState.wingmanDown = { x: field.x + 5000, y: field.y };
  Object.assign(wingman, { pending: false, parked: null, down: true });
  waitUntil(() => wingman.landed);
  for (let tick = 0; tick < 600; tick++) flyOneTick();
  tap("q");
  flyOneTick();
  assert.equal(heard.at(-1)?.key, "tower:two_parked");
  assert.equal(wingman.parked, null);
});

test("a save keeps him in the air; one that makes no sense lets him set out afresh", async () => {
  const { x, y } = spotOnDeck();
  gameState.wingmanDown = { x: x + 5000, y };
  waitUntil(() => phase() === "back");
  for (let tick = 0; tick < 200; tick++) flyOneTick();
  const { x: savedX, y: savedY } = jollyInAir()!;
  saveProgress();
  const [save] = listCampaigns()[0].saves;
  const { rescue } = save.data.jolly as { rescue: object };
  const resume = (changed: object): Promise<void> =>
    resumeCampaign(
      { ...save, data: { ...save.data, jolly: { parked: [], rescue: { ...rescue, ...changed } } } },
      "ensign",
    );
  await resume({});
  startSortie();
  flyOneTick();
  assert.equal(phase(), "back");
  assert.ok(Math.hypot(jollyInAir()!.x - savedX, jollyInAir()!.y - savedY) < 5, "where he was");

  for (const nonsense of [
    { x: null },
    { phase: "asleep" },
    { t: -1 },
    { alt: 7 },
    { home: null },
    { base: 3 },
  ]) {
    await resume(nonsense);
    startSortie();
    flyOneTick();
    assert.equal(phase(), "lift", JSON.stringify(nonsense));
  }
  waitUntil(() => !jollyInAir());
  assert.equal(gameState.wingmanDown, null);
});

test("he covers a survivor: holds off until he is cleared, reports the pickup and flies home", () => {
  const [field] = worldAirports;
  field.landingEnabled = true;
  const survivor = { x: field.x + 8000, y: field.y };
  let pickups = 0;
  const start = (): { base: string; dist: number } =>
    coverJollyStart(survivor.x, survivor.y, () => {
      pickups++;
    });
  const { base, dist } = start();
  assert.equal(base, field.name);
  assert.ok(Math.abs(dist - 8000) < 1500);
  assert.equal(coverJollyFree(), false);
  waitUntil(() => phase() === "hold");
  for (let tick = 0; tick < 4000; tick++) {
    flyOneTick();
    const off = coverJollyInfo()!.dist;
    assert.ok(off > 1600 && off < 4400, `${off} from the survivor`);
  }
  coverJollyClear();
  waitUntil(() => pickups === 1);
  assert.ok(coverJollyInfo()!.dist < 10, "right over him");
  waitUntil(coverJollyFree);
  assert.equal(pickups, 1);

  start();
  coverJollyAbort();
  assert.equal(coverJollyFree(), true, "called off before he has left the ground");
  start();
  waitUntil(() => phase() === "out");
  coverJollyAbort();
  assert.equal(phase(), "back");
  coverJollyNewSortie();
  assert.equal(coverJollyFree(), true);
  assert.deepEqual(
    (jollySave()!.parked as [string, { heading: number }][]).map(([key, { heading }]) => [key, heading]),
    [[`ap:${field.id}`, field.heading]],
  );
});
