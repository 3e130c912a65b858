/**
 * The desktop shell: opens the game's window, serves the game folder to it and guards the saves. It runs until the
 * window closes. The game does not know the shell; the shell reaches it by running script in the page.
 */

import { dirname } from "node:path";
import { fileURLToPath } from "node:url";
import { type Browser, startBrowser } from "./browser.js";
import { developerTools } from "./developer-tools.js";
import { findBrowser } from "./find-browser.js";
import { GAME_ADDRESS, onPageMessage, openPage, stayInGame } from "./game-page.js";
import { BOOT_ADDRESS, GAME_ORIGIN, type GameServer, startGameServer } from "./game-server.js";
import { type GameWindow, openGameWindow } from "./game-window.js";
import { captureFolder, deleteCaptures, performanceCapture } from "./performance-capture.js";
import { profileFolder } from "./profile.js";
import { takeInstance } from "./single-instance.js";
import { printPageMessages, runSmokeTest, smokeTestAskedFor } from "./smoke-test.js";
import { keepStorageCopy, readLostStorage } from "./storage-copy.js";
import { catchWindowKeys } from "./window-keys.js";

const shellFolder = dirname(fileURLToPath(import.meta.url));
const gameFolder = dirname(shellFolder);
/** The page asks for a capture with this console line: it has no other way to the shell. */
const CAPTURE_LINE = "__Q71_PERF_CAPTURE__";
/** What a smoke test sees on a machine without a screen. */
const SMOKE_VIEW = { width: 1920, height: 1080 };
const SHELL_NAME = "Vornhawk/1.0";

const NO_BROWSER =
  "The game's window is a browser of the Chromium family, and none was found. Install one, or name its program in Q71_BROWSER.";

const NO_SCREEN = "There is no screen to open the game's window on.";

const { env } = process;
const switches = new Set(process.argv.slice(2));
const smokeTest = smokeTestAskedFor(env);
const hasScreen = process.platform !== "linux" || Boolean(env.DISPLAY || env.WAYLAND_DISPLAY);
const test1080p = switches.has("--test-1080p") && !smokeTest;
const isPackaged = Boolean(env.APPIMAGE || env.PORTABLE_EXECUTABLE_DIR);
const profile = profileFolder(env);
const captures = captureFolder(profile, shellFolder, isPackaged);

async function openWindow(server: GameServer, program: string): Promise<[Browser, GameWindow]> {
  const browser = await startBrowser({
    program,
    profileFolder: profile,
    server,
    bounds: { x: 0, y: 0, width: 1280, height: 720 },
    // A smoke test also runs on a machine without a screen.
    headless: !hasScreen,
    forceScale1: test1080p,
  });
  const fullscreen = switches.has("--fullscreen") ? true : switches.has("--windowed") ? false : null;
  return [browser, await openGameWindow(browser, { profileFolder: profile, fullscreen, test1080p })];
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
    remote.send("Storage.setCookies", {
      cookies: [{ ...server.secret, url: GAME_ORIGIN, httpOnly: true, sameSite: "Strict" }],
    }),
    stayInGame(page),
    catchWindowKeys(page, (key) => {
      if (key === "fullscreen") void window.toggleFullscreen();
      else if (key === "capture") void capture();
      else void toggleTools();
    }),
  ]);
  onPageMessage(page, ({ text }) => {
    if (text === CAPTURE_LINE) void capture();
  });
  // A page that crashed starts anew, with the last save.
  page.on("Inspector.targetCrashed", () => {
    void page.send("Page.reload").then(() => window.bringForward());
  });
  // The game ends with its window, whatever other windows the browser has.
  remote.on("Target.targetDestroyed", ({ targetId }) => {
    if (targetId === browser.targetId) void browser.close();
  });
  if (smokeTest) printPageMessages(page);
  if (!hasScreen)
    await page.send("Emulation.setDeviceMetricsOverride", {
      ...SMOKE_VIEW,
      deviceScaleFactor: 1,
      mobile: false,
    });
}

async function runGame(program: string): Promise<void> {
  let window: GameWindow | null = null;
  const instance = await takeInstance(profile, () => void window?.bringForward());
  if (!instance) return;

  void deleteCaptures(captures);
  const lostStorage = readLostStorage(profile);
  const server = await startGameServer(gameFolder);
  const [browser, gameWindow] = await openWindow(server, program);
  window = gameWindow;
  for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const)
    process.on(signal, () => void browser.close());

  await preparePage(browser, window, server);
  await openPage(browser.page, BOOT_ADDRESS);
  const copy = await keepStorageCopy(browser.page, profile, lostStorage);
  await openPage(browser.page, GAME_ADDRESS);
  await browser.page.send("Page.resetNavigationHistory");
  if (smokeTest) {
    await runSmokeTest(browser.page, smokeTest).catch((error: Error) => {
      console.error(`The smoke test ended early: ${error.message}`);
      process.exitCode = 1;
    });
    await browser.close();
  }

  if (await browser.ended) copy.discard();
  window.remember();
  server.close();
  instance.release();
}

const program = findBrowser();
const obstacle = !program ? NO_BROWSER : !hasScreen && !smokeTest ? NO_SCREEN : null;
if (program && !obstacle) {
  await runGame(program);
} else {
  console.error(obstacle);
  process.exitCode = 1;
}
