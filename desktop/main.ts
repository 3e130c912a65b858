/**
 * The desktop shell: opens the game's window, serves the game folder to it and guards the saves. It runs until the
 * window closes. The game does not know the shell; the shell reaches it by running script in the page.
 */

import { dirname } from "node:path";
import { fileURLToPath } from "node:url";
import { type Browser, startBrowser } from "./browser/browser.js";
import { developerTools } from "./browser/developer-tools.js";
import { findBrowser } from "./browser/find-browser.js";
import type { Remote } from "./browser/remote-control.js";
import {
  evaluate,
  GAME_ADDRESS,
  onPageMessage,
  openGameFolder,
  openPage,
  stayInGame,
} from "./page/game-page.js";
import { BOOT_ADDRESS, type GameServer, startGameServer } from "./page/game-server.js";
import { captureFolder, deleteCaptures, performanceCapture } from "./performance-capture.js";
import { browserFolder, profileFolder } from "./profile/profile.js";
import { takeInstance } from "./profile/single-instance.js";
import { isDiskFull, readStorageCopy, type StorageCopy } from "./profile/storage-copy.js";
import { keepStorage, type StorageKeeper } from "./profile/storage-keeper.js";
import { printPageMessages, runSmokeTest, smokeTestAskedFor } from "./smoke-test.js";
import { type GameWindow, openGameWindow } from "./window/game-window.js";
import { catchWindowKeys } from "./window/window-keys.js";
import { readWindowState } from "./window/window-state.js";

const shellFolder = dirname(fileURLToPath(import.meta.url));
const gameFolder = dirname(shellFolder);
/** The page asks for a capture with this console line: it has no other way to the shell. */
const CAPTURE_LINE = "__Q71_PERF_CAPTURE__";
/** What a smoke test sees on a machine without a screen. */
const SMOKE_VIEW = { width: 1920, height: 1080 };
/** Where the window opens before it is put in its place, screen px. */
const FIRST_BOUNDS = { x: 0, y: 0, width: 1280, height: 720 };
const PLAYER_IS_HERE = 'Object.defineProperty(Navigator.prototype, "webdriver", { get: () => false })';
const SHELL_NAME = "Vornhawk/1.0";

const NO_BROWSER =
  "The game's window is a browser of the Chromium family, and none was found. Install one, or name its program in Q71_BROWSER.";
const NO_SCREEN =
  "There is no screen to open the game's window on. `npm run look -- --out title.png` takes a picture without one.";

const { env } = process;
const switches = new Set(process.argv.slice(2));
const smokeTest = smokeTestAskedFor(env);
const hasScreen = process.platform !== "linux" || Boolean(env.DISPLAY || env.WAYLAND_DISPLAY);
const test1080p = switches.has("--test-1080p") && !smokeTest;
const isPackaged = Boolean(env.APPIMAGE || env.PORTABLE_EXECUTABLE_DIR);
const profile = profileFolder(env);
const captures = captureFolder(profile, shellFolder, isPackaged);
/** After one start with an administrator's rights, for example. */
const FOREIGN_PROFILE = `The saves lie in ${profile}, which belongs to another user. Make the folder yours and start again.`;

async function openWindow(server: GameServer, program: string): Promise<[Browser, GameWindow]> {
  const browser = await startBrowser({
    program,
    profileFolder: profile,
    browserFolder: browserFolder(program, profile),
    server,
    // The full screen opens on the display where the window was last.
    bounds: (!test1080p && readWindowState(profile)?.bounds) || FIRST_BOUNDS,
    // A smoke test also runs on a machine without a screen.
    headless: !hasScreen,
    forceScale1: test1080p,
  });
  const fullscreen = switches.has("--fullscreen") ? true : switches.has("--windowed") ? false : null;
  return [browser, await openGameWindow(browser, { profileFolder: profile, fullscreen, test1080p })];
}

/** For what a key or a second start asks: the window may close before it is done. */
function attempt(work: Promise<unknown>): void {
  work.catch((error: Error) => console.error(error.message));
}

/** Makes the page the game's own: its name signed, its keys caught, its ways out shut. */
async function preparePage(browser: Browser, window: GameWindow, server: GameServer): Promise<void> {
  const { page, remote } = browser;
  const toggleTools = developerTools(browser, server);
  const capture = performanceCapture(page, captures);
  const { userAgent } = await remote.send("Browser.getVersion");
  await Promise.all([
    page.send("Page.enable"),
    page.send("Runtime.enable"),
    page.send("Log.enable"),
    page.send("Emulation.setUserAgentOverride", { userAgent: `${userAgent} ${SHELL_NAME}` }),
    openGameFolder(page, server),
    stayInGame(page),
    catchWindowKeys(page, (key) => {
      if (key === "fullscreen") attempt(window.toggleFullscreen());
      else if (key === "capture") attempt(capture());
      else attempt(toggleTools());
    }),
  ]);
  onPageMessage(page, ({ text }) => {
    if (text === CAPTURE_LINE) attempt(capture());
  });
  // A page that crashed starts anew, with the last save.
  page.on("Inspector.targetCrashed", () => {
    attempt(page.send("Page.reload").then(() => window.bringForward()));
  });
  // The game ends with its window, whatever other windows the browser has.
  remote.on("Target.targetDestroyed", ({ targetId }) => {
    if (targetId === browser.targetId) void browser.close();
  });
  if (smokeTest) printPageMessages(page);
  // The browser tells the page that a program drives it; but a player sits in front of this one.
  else await page.send("Page.addScriptToEvaluateOnNewDocument", { source: PLAYER_IS_HERE });
  if (!hasScreen)
    await page.send("Emulation.setDeviceMetricsOverride", {
      ...SMOKE_VIEW,
      deviceScaleFactor: 1,
      mobile: false,
    });
}

/** Whoever plays on with his saves in danger must know it. */
function tellSavingFailed(page: Remote, error: NodeJS.ErrnoException): void {
  console.error(`The saves could not be written: ${error.message}`);
  attempt(evaluate(page, `globalThis.savingFailed?.(${isDiskFull(error)})`));
}

/** Leads the window from the black page into the game, and from then on keeps its saves. */
async function showGame(
  browser: Browser,
  window: GameWindow,
  server: GameServer,
  copy: StorageCopy | null,
): Promise<StorageKeeper> {
  const { page } = browser;
  await preparePage(browser, window, server);
  await openPage(page, BOOT_ADDRESS);
  const keeper = await keepStorage(page, profile, copy, (error) => tellSavingFailed(page, error));
  await openPage(page, GAME_ADDRESS);
  await page.send("Page.resetNavigationHistory");
  return keeper;
}

async function runGame(program: string): Promise<void> {
  let window: GameWindow | null = null;
  let keeper: StorageKeeper | null = null;
  const instance = await takeInstance(profile, () => window && attempt(window.bringForward())).catch(
    (error: NodeJS.ErrnoException) => {
      throw error.code === "EACCES" ? new Error(FOREIGN_PROFILE) : error;
    },
  );
  if (!instance) return;

  void deleteCaptures(captures);
  const copy = readStorageCopy(profile, browserFolder(program, profile));
  const server = await startGameServer(gameFolder);
  const [browser, gameWindow] = await openWindow(server, program);
  window = gameWindow;
  for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const)
    process.on(signal, () => void browser.close());

  const play = async (): Promise<void> => {
    keeper = await showGame(browser, gameWindow, server, copy);
    if (!smokeTest) return;
    await runSmokeTest(browser.page, smokeTest);
    await browser.close();
  };
  const played = play().catch((error: Error) => {
    // Closing the window while the game starts is no failure, but a smoke test then has no picture.
    if (smokeTest || !browser.hasGone()) {
      console.error(error.message);
      process.exitCode = 1;
    }
    return browser.close();
  });
  await Promise.race([played, browser.ended]);
  await browser.ended;
  await (keeper as StorageKeeper | null)?.finish();
  window.remember();
  server.close();
  instance.release();
}

const program = findBrowser();
const obstacle = !program ? NO_BROWSER : !hasScreen && !smokeTest ? NO_SCREEN : null;
if (program && !obstacle) {
  await runGame(program).catch((error: Error) => {
    console.error(error.message);
    process.exitCode = 1;
  });
  process.exit(); // A smoke test may still be waiting for a browser that was closed.
} else {
  console.error(obstacle);
  process.exitCode = 1;
}
