/**
 * Looks at the running game without a window. The options are steps, carried out in the order given, once the page
 * has loaded:
 *
 *   node tools/run.mjs look --size 1920x1080 --wait 3000 --js 'hud.visible' --press Escape --out game.png
 *
 *   --size WxH    the view, 1280x720 unless given
 *   --wait MS     lets the game run
 *   --js CODE     runs an expression, or the file of that name, in the page, and prints its (awaited) value
 *   --press KEY   presses and releases a key; KEY:MS holds it that long
 *   --out FILE    writes a picture
 *   --no-build    takes the game folder as it is
 */

import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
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
import { startVirtualDisplay } from "./virtual-display.js";

const gameFolder = fileURLToPath(new URL("../../game", import.meta.url));
const pause = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

export interface GameView {
  browser: Browser;
  page: Remote;
  close(): Promise<void>;
}

/** Opens the game in a browser without a window, with empty storage. */
export async function openGameView(width: number, height: number): Promise<GameView> {
  const program = findBrowser();
  if (!program) throw new Error("No browser of the Chromium family was found");
  const display = process.env.DISPLAY ? null : await startVirtualDisplay();
  if (display) process.env.DISPLAY = display.name;
  const profileFolder = mkdtempSync(join(tmpdir(), "vornhawk-look-"));
  const server = await startGameServer(gameFolder);
  const browser = await startBrowser({
    program,
    profileFolder,
    browserFolder: join(profileFolder, "browser"),
    server,
    bounds: { x: 0, y: 0, width, height },
    headless: true,
    forceScale1: true,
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
      server.close();
      if (display) {
        display.close();
        delete process.env.DISPLAY;
      }
      rmSync(profileFolder, { recursive: true, force: true, maxRetries: 10 });
    },
  };
}

/** Presses a key as a player would; names are those of `KeyboardEvent.key`. */
async function pressKey(page: Remote, key: string, holdMs = 50): Promise<void> {
  const text = key === "Space" ? " " : key;
  const code = /^[a-z]$/i.test(text) ? `Key${text.toUpperCase()}` : text === " " ? "Space" : text;
  const fields = { key: text, code, ...(text.length === 1 && { text }) };
  await page.send("Input.dispatchKeyEvent", { type: "keyDown", ...fields });
  await pause(holdMs);
  await page.send("Input.dispatchKeyEvent", { type: "keyUp", key: text, code });
}

/** What each option does with the running game. */
const STEPS: Readonly<Record<string, (page: Remote, value: string) => Promise<void>>> = {
  "--wait": (_page, ms) => pause(Number(ms)),
  "--out": async (page, file) => writeFileSync(file, await takePicture(page)),
  "--press"(page, value) {
    const [key, ms] = value.split(":");
    return pressKey(page, key, ms ? Number(ms) : undefined);
  },
  async "--js"(page, value) {
    const script = existsSync(value) ? readFileSync(value, "utf8") : value;
    const result = await evaluate(page, script).catch((error: Error) => error.message);
    if (result !== undefined) console.log(JSON.stringify(result, null, 1));
  },
};

export async function look(options: readonly string[]): Promise<void> {
  const steps: [name: string, value: string][] = [];
  let [width, height] = [1280, 720];
  for (let i = 0; i < options.length; i += 2) {
    const [name, value] = [options[i], options[i + 1]];
    if (!(name === "--size" || name in STEPS) || value === undefined)
      throw new Error(`Unknown or incomplete option: ${name}`);
    if (name === "--size") [width, height] = value.split("x").map(Number);
    else steps.push([name, value]);
  }

  const view = await openGameView(width, height);
  try {
    printPageMessages(view.page);
    await openPage(view.page, GAME_ADDRESS);
    for (const [name, value] of steps) await STEPS[name](view.page, value);
  } finally {
    await view.close();
  }
}
