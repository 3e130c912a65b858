/**
 * Looks at the running game without a window. The options are steps, carried out in the order given, once the page
 * has loaded:
 *
 *   node tools/run.mjs look --over city --out city.png
 *   node tools/run.mjs look --size 1920x1080 --wait 3000 --js 'hud.visible' --press Escape --out game.png
 *
 *   --over PLACE  starts a campaign, puts the jet over a place, waits until the ground is finished, and holds the game.
 *                 A place is ship, field, canyon, wall, pass, river, a sector's name, a kind of target or a part of one (city,
 *                 port, depot, radar, bunker, tank, sam, boat, igloo …), or X,Y; PLACE@SECTOR looks in that sector alone
 *   --time S      flies on from there for so many seconds of the game, and holds it again
 *   --wait MS     lets the game run
 *   --js CODE     runs an expression, or the file of that name, in the page, and prints its (awaited) value
 *   --press KEY   presses and releases a key; KEY:MS holds it that long
 *   --out FILE    writes a picture
 *
 * And what holds for all steps:
 *
 *   --size WxH    the view, 1280x720 unless given
 *   --mission N   of the campaign that `--over` starts; without it the first that has such a place
 *   --seed TEXT, --difficulty ensign|lieutenant|ace
 *   --no-build    takes the game folder as it is
 */

import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as pause } from "node:timers/promises";
import { fileURLToPath } from "node:url";
import { type Browser, startBrowser } from "../../desktop/browser/browser.js";
import { findBrowser } from "../../desktop/browser/find-browser.js";
import type { Remote } from "../../desktop/browser/remote-control.js";
import {
  evaluate,
  GAME_ADDRESS,
  openGameFolder,
  openPage,
  takePicture,
} from "../../desktop/page/game-page.js";
import { startGameServer } from "../../desktop/page/game-server.js";
import { printPageMessages } from "../../desktop/smoke-test.js";
import type { DifficultyName } from "../../src/core/campaign/difficulty.js";
import { type Flight, flyOnScript, flyOverScript, letGoScript } from "./fly-over.js";
import { startVirtualDisplay } from "./virtual-display.js";

const gameFolder = fileURLToPath(new URL("../../game", import.meta.url));

export interface GameView {
  browser: Browser;
  page: Remote;
  close(): Promise<void>;
}

/** Its message is the browser's own: a stack printed with it would only hide what keeps the browser from starting. */
export class NoBrowser extends Error {}

/** Opens the game in a browser without a window, with empty storage. */
export async function openGameView(width: number, height: number): Promise<GameView> {
  const program = findBrowser();
  if (!program) throw new Error("No browser of the Chromium family was found");
  const display = process.env.DISPLAY ? null : await startVirtualDisplay();
  if (display) process.env.DISPLAY = display.name;
  const profileFolder = mkdtempSync(join(tmpdir(), "vornhawk-look-"));
  const server = await startGameServer(gameFolder);
  const tidyUp = (): void => {
    server.close();
    if (display) {
      display.close();
      delete process.env.DISPLAY;
    }
    rmSync(profileFolder, { recursive: true, force: true, maxRetries: 10 });
  };
  const browser = await startBrowser({
    program,
    profileFolder,
    browserFolder: join(profileFolder, "browser"),
    server,
    bounds: { x: 0, y: 0, width, height },
    headless: true,
    forceScale1: true,
  }).catch(({ message }: Error) => {
    tidyUp();
    throw new NoBrowser(message);
  });
  const { page } = browser;
  await Promise.all([
    page.send("Page.enable"),
    page.send("Runtime.enable"),
    page.send("Log.enable"),
    page.send("Emulation.setDeviceMetricsOverride", { width, height, deviceScaleFactor: 1, mobile: false }),
    openGameFolder(page, server),
  ]);
  return {
    browser,
    page,
    async close() {
      await browser.close();
      tidyUp();
    },
  };
}

/** Without its old number the browser scrolls nothing for an arrow key, and Tab leads nowhere. */
const KEY_NUMBERS: Readonly<Record<string, number>> = {
  Tab: 9,
  ArrowLeft: 37,
  ArrowUp: 38,
  ArrowRight: 39,
  ArrowDown: 40,
};

/** Presses a key as a player would; names are those of `KeyboardEvent.key`. */
export async function pressKey(page: Remote, key: string, holdMs = 50): Promise<void> {
  const text = key === "Space" ? " " : key;
  const code = /^[a-z]$/i.test(text) ? `Key${text.toUpperCase()}` : text === " " ? "Space" : text;
  const typed = text === "Enter" ? "\r" : text;
  const fields = {
    key: text,
    code,
    windowsVirtualKeyCode: KEY_NUMBERS[text],
    ...(typed.length === 1 && { text: typed }),
  };
  await page.send("Input.dispatchKeyEvent", { type: "keyDown", ...fields });
  await pause(holdMs);
  await page.send("Input.dispatchKeyEvent", { type: "keyUp", key: text, code });
}

/**
 * A processor that draws the game has no time left for its picture: once what was asked for has been drawn, the frames
 * wait until the picture is taken.
 */
const HOLD_FRAMES = `(async () => {
  const nextFrame = () => new Promise(requestAnimationFrame);
  await nextFrame();
  await nextFrame();
  const draw = requestAnimationFrame;
  const waiting = [];
  window.requestAnimationFrame = (frame) => waiting.push(frame);
  window.drawOn = () => {
    window.requestAnimationFrame = draw;
    waiting.forEach((frame) => draw(frame));
  };
})()`;

export async function takeHeld<T>(page: Remote, take: (page: Remote) => Promise<T>): Promise<T> {
  await evaluate(page, HOLD_FRAMES);
  const picture = await take(page);
  await evaluate(page, "drawOn()");
  return picture;
}

/**
 * Nobody hears the game or sees its title: both take longer to unpack than a theatre takes to make. Each sound is a
 * second of silence: bursts are strung together from their recordings, and of nothing that would never end.
 */
export const SILENT = `
  AudioContext.prototype.decodeAudioData = async function () {
    return this.createBuffer(1, this.sampleRate, this.sampleRate);
  };
  HTMLMediaElement.prototype.play = async () => {};
`;

type Campaign = Omit<Flight, "place">;

/** What each option does with the running game. */
const STEPS: Readonly<Record<string, (page: Remote, value: string, campaign: Campaign) => Promise<void>>> = {
  async "--over"(page, place, campaign) {
    const from = performance.now();
    const where = await evaluate(page, flyOverScript({ ...campaign, place }));
    console.log(`${where}, ${((performance.now() - from) / 1000).toFixed(1)} s`);
  },
  async "--time"(page, seconds) {
    await evaluate(page, flyOnScript(Number(seconds)));
  },
  async "--wait"(page, ms) {
    await evaluate(page, letGoScript());
    await pause(Number(ms));
  },
  async "--press"(page, value) {
    await evaluate(page, letGoScript());
    const [key, ms] = value.split(":");
    await pressKey(page, key, ms ? Number(ms) : undefined);
  },
  async "--js"(page, value) {
    const script = existsSync(value) ? readFileSync(value, "utf8") : value;
    const result = await evaluate(page, script).catch((error: Error) => error.message);
    if (result !== undefined) console.log(JSON.stringify(result, null, 1));
  },
  "--out": async (page, file) => writeFileSync(file, await takeHeld(page, takePicture)),
};

export async function look(options: readonly string[]): Promise<void> {
  const steps: [name: string, value: string][] = [];
  const settings: Record<string, string> = {
    size: "1280x720",
    seed: "look",
    difficulty: "ensign",
    mission: "0",
  };
  for (let i = 0; i < options.length; i += 2) {
    const [name, value] = [options[i], options[i + 1]];
    if (value === undefined) throw new Error(`Incomplete option: ${name}`);
    if (name in STEPS) steps.push([name, value]);
    else if (name.slice(2) in settings) settings[name.slice(2)] = value;
    else throw new Error(`Unknown option: ${name}`);
  }

  const [width, height] = settings.size.split("x").map(Number);
  const campaign: Campaign = {
    seed: settings.seed,
    difficulty: settings.difficulty as DifficultyName,
    mission: Number(settings.mission),
  };
  const view = await openGameView(width, height);
  try {
    printPageMessages(view.page);
    if (steps[0]?.[0] === "--over")
      await view.page.send("Page.addScriptToEvaluateOnNewDocument", { source: SILENT });
    await openPage(view.page, GAME_ADDRESS);
    for (const [name, value] of steps) await STEPS[name](view.page, value, campaign);
  } finally {
    await view.close();
  }
}
