/** The story as a player gets it who wins every sector: which scenes play, when, and where the last one leads. */

import assert from "node:assert/strict";
import { existsSync, readFileSync } from "node:fs";
import { beforeEach, type TestContext, test } from "node:test";
import { run, startClock } from "../../tools/without-screen/played-time.js";
import { gameState } from "../core/campaign/game-state.js";
import { pageElement } from "../core/screen/page.js";
import { connectStory, sceneThen } from "../missions/index.js";
import { readScenes } from "../missions/story/scene-table.js";
import { listCampaigns, patchLatest, saveGame } from "../saves/index.js";
import { theaterManager } from "../theatre/index.js";
import { startNewGame } from "./new-game.js";
import { leadToNextMission } from "./next-mission.js";
import { resumeCampaign } from "./resume.js";

/** The card with the new theatre's name and map stands until then. */
const NEXT_MISSION_MS = 15_000;

const table = readScenes(readFileSync("game/voice/scenes.csv", "utf8"));

function press(key: string): void {
  dispatchEvent(Object.assign(new Event("keydown", { cancelable: true }), { key, repeat: false }));
}

const isPlaying = (): boolean => pageElement("scenePlayer").classList.contains("show");

/** The words on the newest card. */
function lineShown(): string {
  const card = [...pageElement("sp-stack").children].at(-1);
  return [...(card?.children[1].children ?? [])].at(-1)?.textContent ?? "";
}

/** Waits for a scene, goes through all its lines and lets it end; gives the first line's words, or null without one. */
async function watchScene(t: TestContext, patience = 1000): Promise<string | null> {
  for (let waited = 0; waited < patience && !isPlaying(); waited += 100) await run(t, 100);
  if (!isPlaying()) return null;
  press(" ");
  const first = lineShown();
  for (let line = 0; line < 20; line++) press(" ");
  await run(t, 9000);
  return first;
}

async function securesSector(t: TestContext): Promise<string | null> {
  const open = theaterManager.islands.find(({ name }) => !gameState.sectorsSecured.includes(name))!;
  gameState.sectorsSecured.push(open.name);
  saveGame();
  pageElement("laptop").hidden = true;
  void sceneThen(() => {
    pageElement("laptop").hidden = false;
  });
  return watchScene(t);
}

/** A line as its card shows it, without the voice's pauses. */
const words = ({ text }: { text: string }): string => text.replace(/\s*\[[\d.]+s\]\s*/g, " ").trim();
const opening = (mission: number, scene: number): string =>
  words(table.missions.get(mission)!.get(scene)![0]);

beforeEach(() => localStorage.clear());
connectStory({ leadToNextMission, patchSave: (change) => patchLatest(gameState, change) });
// Only what is said: nothing draws the rooms here, so they stay plain.
globalThis.fetch = (async (path: string) => {
  const file = `game/${path.replace(/\?.*/, "")}`;
  const isThere = !path.startsWith("images/") && existsSync(file);
  return isThere ? new Response(new Uint8Array(readFileSync(file))) : new Response(null, { status: 404 });
}) as typeof fetch;

test("a campaign tells the story from its first scene to its last, each once and in its place", async (t) => {
  startClock(t);
  void startNewGame("story", "ensign");
  for (const mission of [1, 2, 3, 4]) {
    assert.equal(await watchScene(t, NEXT_MISSION_MS), opening(mission, 0));
    assert.equal(gameState.mission, mission);
    const last = Math.max(...table.missions.get(mission)!.keys());
    const sectors = theaterManager.islands.length - gameState.sectorsSecured.length;
    for (let scene = 1; scene < sectors; scene++) {
      if (scene === 2) gameState.missions = { tag: "tag_csar_failed" };
      const first = await securesSector(t);
      if (scene === 2) {
        assert.match(first ?? "", /I had the winch ready/, "what the last tasking left opens the scene");
        assert.equal(gameState.missions?.tag, undefined);
      } else assert.equal(first, scene < last ? opening(mission, scene) : null);
      assert.equal(pageElement("laptop").hidden, false);
    }
    assert.equal(await securesSector(t), opening(mission, last));
  }
  assert.equal(gameState.forecastLock, "clear", "the last scene calls it a fine day");
  // The war is over: the laptop stays open, and nothing is told twice.
  assert.equal(gameState.mission, 4);
  assert.equal(pageElement("laptop").hidden, false);
  void sceneThen(() => {});
  assert.equal(await watchScene(t), null);
});

test("whatever the last tasking left is said before the next scene begins, and never again", async (t) => {
  startClock(t);
  void startNewGame("follow-ups", "ensign");
  await watchScene(t);
  for (const [tag, line] of table.followUps) {
    gameState.missions = { tag };
    for (const first of [words(line), opening(1, 0)]) {
      gameState.scenesSeen = [];
      void sceneThen(() => {});
      await run(t, 100);
      press(" ");
      assert.equal(lineShown(), first, tag);
      press(" ");
      assert.equal(lineShown() === opening(1, 0), first !== opening(1, 0), tag);
      press("Escape");
      await run(t, 2500);
      assert.equal(isPlaying(), false);
    }
  }
});

test("a mission's end that was broken off plays again when the save is resumed, and leads on", async (t) => {
  startClock(t);
  void startNewGame("wusk110", "ensign");
  await watchScene(t);
  gameState.sectorsSecured = theaterManager.islands.map(({ name }) => name);
  saveGame();
  void sceneThen(() => assert.fail("a mission won does not lead back to the laptop"));
  await run(t, 3000);
  assert.equal(isPlaying(), true);
  const [{ saves }] = listCampaigns();
  void resumeCampaign(structuredClone(saves[0]), "ensign");
  await run(t, 1000);
  assert.equal(await watchScene(t), opening(1, 10));
  assert.equal(await watchScene(t, NEXT_MISSION_MS), opening(2, 0));
  assert.equal(gameState.mission, 2);
});

/** The game is closed and opened again, and the newest save taken up. */
async function quitAndResume(t: TestContext): Promise<string | null> {
  pageElement("scenePlayer").classList.remove("show");
  const [{ saves }] = listCampaigns();
  void resumeCampaign(structuredClone(saves[0]), "ensign");
  return watchScene(t);
}

test("a player who left before a scene, or in the story's last one, gets it when he is back, and only once", async (t) => {
  startClock(t);
  for (const [seed, mission, scene] of [
    ["wusk103", 1, 3],
    ["wusk409", 4, 9],
  ] as const) {
    void startNewGame(seed, "ensign");
    await watchScene(t);
    const open = theaterManager.islands.filter(({ name }) => !gameState.sectorsSecured.includes(name));
    gameState.sectorsSecured.push(open[0].name);
    saveGame();
    assert.equal(await quitAndResume(t), opening(mission, scene));
    assert.equal(pageElement("laptop").hidden, false);
    assert.equal(await quitAndResume(t), null);
    assert.deepEqual([gameState.mission, gameState.scenesSeen?.includes(scene)], [mission, true]);
  }
});
