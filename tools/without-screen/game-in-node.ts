/**
 * The whole game without a screen: the real tables, sheets, theatre and tick, thousands of times faster than real
 * time. For scripted flights in tests, for measurements and for the soak. Needs `browser-stand-in.mjs`.
 */

import { readFileSync } from "node:fs";
import { Texture, TextureSource } from "pixi.js";
import { loadAllAssets } from "../../src/assets/load-all-assets.js";
import { runTicks } from "../../src/boot/main-loop.js";
import { startNewGame } from "../../src/campaign/index.js";
import { prepareSortie } from "../../src/campaign/launch/launch.js";
import type { DifficultyName } from "../../src/core/campaign/difficulty.js";
import { loadBalance } from "../../src/core/campaign/unit-health.js";
import { setChance } from "../../src/core/chance.js";
import { JET_FLIGHT_SCALE, timeStep } from "../../src/core/constants.js";
import { player } from "../../src/core/jet/player.js";
import type { AssetFiles } from "../../src/core/pictures/asset-files.js";
import { setGameRunning } from "../../src/core/run-flags.js";
import { initBaseSprites, setupLayers } from "../../src/core/screen/layers.js";
import { pageElement } from "../../src/core/screen/page.js";
import { app } from "../../src/core/screen/renderer.js";
import { SeededRandom } from "../../src/core/seeded-random.js";
import { setClock } from "../../src/core/time/clock.js";
import { setupFxLayers } from "../../src/effects/index.js";
import { listenToKeys } from "../../src/input/keyboard.js";
import { payloadManager } from "../../src/weapons/index.js";
import { pictureSize } from "../game-folder/picture-files.js";
import { airborne } from "../window/fly-over.js";

const GAME = new URL("../../game/", import.meta.url);
const readGameFile = (path: string): Buffer => readFileSync(new URL(path.replace(/\?.*$/, ""), GAME));
/** Nobody watches: the campaign goes on without its scenes. */
const isStory = (path: string): boolean => path.startsWith("voice/scenes.csv");

/** The shipped files, where a picture is only as large as its header says. */
const shippedFiles: AssetFiles = {
  address: (path) => path,
  async picture(path) {
    const { width, height } = pictureSize(readGameFile(path));
    const resolution = path.includes("@2x") ? 2 : 1;
    return new Texture({
      source: new TextureSource({ width: width / resolution, height: height / resolution }),
    });
  },
  data: async (path) => JSON.parse(readGameFile(path).toString("utf8")),
};

/** The game's clock goes with its ticks, so that every wait in the game is as long as it is for a player. */
const clock = { ms: 0 };
export const gameTime = (): number => clock.ms;
let booted: Promise<void> | null = null;

/** Everything that the boot does but drawing, once a process. */
export function bootWithoutScreen(): Promise<void> {
  booted ??= boot();
  return booted;
}

async function boot(): Promise<void> {
  setClock(gameTime);
  Object.assign(globalThis, {
    fetch: async (path: string) => new Response(isStory(path) ? "" : new Uint8Array(readGameFile(path))),
    requestAnimationFrame: (callback: (time: number) => void) =>
      setImmediate(() => callback(performance.now())),
  });
  Object.assign(app.screen, { width: 1920, height: 1080 });
  setupLayers();
  setupFxLayers();
  initBaseSprites();
  listenToKeys();
  await Promise.all([loadAllAssets(shippedFiles), payloadManager.loadPayloads(), loadBalance()]);
}

/** One for each kind of theatre. */
export const CAMPAIGNS: readonly (readonly [seed: string, difficulty: DifficultyName])[] = [
  ["soak", "ensign"],
  ["soak", "lieutenant"],
  ["soak", "ace"],
  ["m2-soak", "ace"],
  ["m3-soak", "ace"],
  ["m4-soak", "ace"],
];

/** The same seed gives the same theatre and, with the same hands on the stick, the same flights. */
export async function startCampaign(seed: string, difficulty: DifficultyName = "ensign"): Promise<void> {
  setChance(new SeededRandom(`${seed}-chance`));
  pageElement("theatreWait").hidden = true;
  await startNewGame(seed, difficulty);
}

/** Puts the jet on its deck or runway with the game running. */
export function startSortie(): void {
  prepareSortie();
  setGameRunning(true);
}

/** Puts the jet in the air over a point, at military power. */
export function putInFlight(x: number, y: number, heading = 0): void {
  Object.assign(player, airborne(player, heading, JET_FLIGHT_SCALE), { x, y });
}

/** Flies on for some seconds of game time. */
export function fly(seconds: number): void {
  for (let tick = Math.round(seconds * 60); tick > 0; tick--) flyOneTick();
}

export function flyOneTick(): void {
  clock.ms += timeStep;
  runTicks(timeStep);
}

/** The player's hands; keys are named as `KeyboardEvent.key` names them. */
export function pressKey(key: string): void {
  dispatchEvent(Object.assign(new Event("keydown"), { key, repeat: false }));
}
export function releaseKey(key: string): void {
  dispatchEvent(Object.assign(new Event("keyup"), { key }));
}
