/** A campaign from New Game to the next sortie, without a screen: every step runs as in the game, on a clock of its own. */

import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import { beforeEach, type TestContext, test } from "node:test";
import { run, startClock } from "../../tools/without-screen/played-time.js";
import { gameState } from "../core/campaign/game-state.js";
import { player, playerCentre } from "../core/jet/player.js";
import { takeoffPoint } from "../core/jet/takeoff-point.js";
import { isGameRunning, setGameRunning } from "../core/run-flags.js";
import { pageElement } from "../core/screen/page.js";
import { carrier, carrierLocalToWorld } from "../core/ship/carrier.js";
import { updateSortieWaits } from "../core/time/sortie-waits.js";
import { worldAirports } from "../core/world/world-lists.js";
import { connectStory } from "../missions/index.js";
import { saveGame } from "../saves/save-game.js";
import { listCampaigns } from "../saves/save-store.js";
import { theaterManager } from "../theatre/index.js";
import { payloadManager } from "../weapons/index.js";
import { parsePayloadsCsv } from "../weapons/loadout/weapon-table.js";
import { initLaunch, launchSortie, prepareSortie } from "./launch/launch.js";
import { startNewGame } from "./new-game.js";
import { leadToNextMission } from "./next-mission.js";
import { resumeCampaign } from "./resume.js";
import { returnHome, updateSortieEnds } from "./sortie-ends.js";
import { startAtSector } from "./takeoff-field.js";

async function newGame(
  t: TestContext,
  seed: string,
  difficulty: "ensign" | "lieutenant" | "ace",
): Promise<void> {
  const started = startNewGame(seed, difficulty);
  await run(t, 200);
  await started;
}

function press(key: string): void {
  dispatchEvent(Object.assign(new Event("keydown", { cancelable: true }), { key, repeat: false }));
}

/** Start Sortie, the loading screen, TAKEOFF and the black lifting. */
async function takeOff(t: TestContext): Promise<void> {
  launchSortie();
  const brief = pageElement("launchBrief");
  brief.classList.remove("ready");
  for (let s = 0; s < 60 && !brief.classList.contains("ready"); s++) await run(t, 1000);
  press(" ");
  await run(t, 2500);
  assert.equal(isGameRunning, true);
}

/** Puts the jet on its deck or runway at once, with the land round it still to be built. */
function standReady(): void {
  prepareSortie();
  setGameRunning(true);
}

/** Breaks the sortie off from the pause, and lets every fade end. */
async function flyHome(t: TestContext): Promise<void> {
  returnHome();
  await run(t, 3000);
  assert.equal(isGameRunning, false);
}

/** The newest save, as a player finds it who has closed the game and opened it again. */
async function quitAndResume(t: TestContext): Promise<void> {
  const [{ saves, difficulty }] = listCampaigns();
  const resumed = resumeCampaign(structuredClone(saves[0]), difficulty);
  await run(t, 200);
  await resumed;
}

beforeEach(() => localStorage.clear());
// Nobody listens or watches: there are no files but a story without scenes.
globalThis.fetch = (async (path: string) =>
  path.startsWith("voice/scenes.csv")
    ? new Response("")
    : new Response(null, { status: 404 })) as typeof fetch;
initLaunch();
connectStory({ leadToNextMission, patchSave() {} });

/** Puts the first bomb on the jet; without the weapon table there would be none. */
function loadBombs(): void {
  const table = readFileSync(new URL("../../game/payloads.csv", import.meta.url), "utf8");
  payloadManager.setWeapons(parsePayloadsCsv(table));
  payloadManager.maxWeapon("Mk-82 Snakeye");
}

test("every difficulty leads from New Game to the ship's deck, and back there after a quit", async (t) => {
  startClock(t);
  for (const [difficulty, mode] of [
    ["ensign", "archipelago"],
    ["lieutenant", "bigisland"],
    ["ace", "coast"],
  ] as const) {
    await newGame(t, "kestrel", difficulty);
    assert.equal(pageElement("laptop").hidden, false);
    assert.equal(gameState.theaterMode, mode);
    if (difficulty === "ensign") {
      loadBombs();
      await takeOff(t);
      const { loadouts } = listCampaigns()[0].saves[0].data;
      assert.deepEqual(loadouts, payloadManager.exportLoadouts(), "a quit in flight keeps the load");
      assert.ok(player.weapons.length > 1);
    } else standReady();
    const spot = carrierLocalToWorld(carrier.deckSpot);
    assert.ok(Math.hypot(playerCentre().x - spot.x, playerCentre().y - spot.y) < 1);
    const names = theaterManager.islands.map(({ name }) => name);
    await flyHome(t);
    const load = payloadManager.exportLoadouts();
    // Of another campaign, played in between.
    payloadManager.importLoadouts({});
    await quitAndResume(t);
    assert.deepEqual(payloadManager.exportLoadouts(), load, "the campaign's own load is back");
    assert.deepEqual(
      theaterManager.islands.map(({ name }) => name),
      names,
    );
  }
});

test("the next sortie starts on the field that the player has chosen, also after a quit", async (t) => {
  startClock(t);
  await newGame(t, "wusk103", "ensign");
  assert.equal(gameState.sectorsSecured.length, 2);
  const sector = theaterManager.islands.find(({ name }) => name === gameState.sectorsSecured[0])!;
  const open = theaterManager.islands.find(({ name }) => !gameState.sectorsSecured.includes(name))!;
  assert.equal(startAtSector(open), false);
  assert.equal(startAtSector(sector), true);
  const id = takeoffPoint.airportId;
  await quitAndResume(t);
  standReady();
  assert.equal(player.isLandingAtAirport, true);
  assert.equal(player.airportTarget?.id, id);
  assert.equal(player.heading, worldAirports.find((field) => field.id === id)?.heading);
  // Lost far out: whatever is saved at the laptop, the next sortie starts on the same field.
  player.x += 50_000;
  await flyHome(t);
  saveGame();
  assert.equal(takeoffPoint.airportId, id);
  assert.equal(listCampaigns()[0].saves[0].data.landedLocation.airportId, id);
});

test("on Ace a lost jet deletes the campaign that was flown, and only that one", async (t) => {
  startClock(t);
  await newGame(t, "other", "lieutenant");
  await newGame(t, "doomed", "ace");
  standReady();
  player.isCrashing = true;
  player.alpha = 0;
  for (let tick = 0; tick < 100; tick++) {
    updateSortieEnds();
    updateSortieWaits();
  }
  assert.deepEqual(
    listCampaigns().map(({ seed }) => seed),
    ["other"],
  );
  // Whatever ends the sortie now, nothing of the campaign comes back.
  returnHome();
  await run(t, 6000);
  assert.equal(listCampaigns().length, 1);
});

test("a mission won leads to the next, also for a player who left before it began", async (t) => {
  startClock(t);
  await newGame(t, "wusk111", "ensign");
  const won = structuredClone(listCampaigns()[0].saves[0]);
  assert.equal(won.data.mission, 1);
  for (const start of [() => Promise.resolve(), () => resumeCampaign(won, "ensign")]) {
    const started = start();
    await run(t, 16_000);
    await started;
    assert.equal(gameState.mission, 2);
    assert.equal(gameState.theaterMode, "inland");
    assert.deepEqual(gameState.sectorsSecured, []);
    assert.ok(gameState.newWeapons.includes("25MM CANNON"));
    assert.equal(pageElement("missionCard").hidden, true);
    assert.equal(pageElement("laptop").hidden, false);
  }
  assert.deepEqual(
    listCampaigns().map(({ mode }) => mode),
    ["inland", "archipelago"],
  );
  // Once the next mission is being played, the won one leads to where it stands.
  const [{ name }] = theaterManager.islands.filter((island) => island.name);
  gameState.sectorsSecured.push(name);
  saveGame();
  const resumed = resumeCampaign(won, "ensign");
  await run(t, 200);
  await resumed;
  assert.deepEqual([gameState.mission, gameState.sectorsSecured], [2, [name]]);
});

test("the next mission releases the weapons of its rank, however small the theatre that was won", async (t) => {
  startClock(t);
  loadBombs();
  await newGame(t, "wusk105", "ensign");
  const { islands } = theaterManager;
  const held = islands.filter(({ name }) => gameState.sectorsSecured.includes(name));
  islands.splice(0, Infinity, ...held);
  const isReleased = (): boolean => payloadManager.weapon("GBU-31 JDAM")!.unlocked;
  assert.equal(isReleased(), false);
  assert.equal(leadToNextMission(), true);
  await run(t, 16_000);
  assert.equal(gameState.mission, 2);
  assert.equal(isReleased(), true);
});
