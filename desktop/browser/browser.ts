/** Starts the browser as the game's window, with a profile folder of its own, and takes hold of its one page. */

import { spawn } from "node:child_process";
import { existsSync, mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Readable, Writable } from "node:stream";
import { setTimeout as pause } from "node:timers/promises";
import { BOOT_ADDRESS, GAME_HOST, type GameServer } from "../page/game-server.js";
import { type BrowserRemote, connectRemote, type Remote } from "./remote-control.js";

const FLAGS = [
  "--remote-debugging-pipe",
  `--app=${BOOT_ADDRESS}`,
  // The game's address lies on this machine, which a proxy is not asked for unless told to.
  "--proxy-bypass-list=<-loopback>",
  // Sound needs no click first, and nothing slows down behind another window.
  "--autoplay-policy=no-user-gesture-required",
  "--disable-background-timer-throttling",
  "--disable-backgrounding-occluded-windows",
  "--disable-renderer-backgrounding",
  // The browser shows nothing of its own and keeps to itself.
  "--no-first-run",
  "--no-default-browser-check",
  "--hide-crash-restore-bubble",
  "--noerrdialogs",
  "--password-store=basic",
  "--disable-background-networking",
  "--disable-component-update",
  "--disable-sync",
  "--disable-default-apps",
  "--disable-pinch",
  "--overscroll-history-navigation=0",
  "--class=Vornhawk",
  "--disable-features=Translate,MediaRouter,CalculateNativeWinOcclusion,HardwareMediaKeyHandling",
  // After a reset of the graphics card the page starts anew, and must be let at it again.
  "--disable-domain-blocking-for-3d-apis",
  // A laptop with two cards draws with the strong one.
  "--force_high_performance_gpu",
  // One maker's browser starts anew as another process, which the shell could not reach.
  "--edge-skip-compat-layer-relaunch",
  "--do-not-de-elevate",
  // The page opens no further windows.
  "--block-new-web-contents",
  // Else the profile grows by all that the game loads.
  "--disk-cache-size=1",
  // Some seconds after each takeoff the engine would stop the game for several frames to hand unused memory back.
  "--js-flags=--no-memory-reducer",
];

/** A browser that ends at once is started again after a pause, ms. */
const START_TRIES = 10;
const START_PAUSE = 500;
/** One maker's kiosk mode is a private session, and some of its versions crash in one: the later tries do without. */
const KIOSK_TRIES = 5;

/**
 * A browser that may not be steered, or that handed over to a process of its own, asks for the game's first page and
 * says nothing to the shell. One that may answers first: it has so long from then on, or from its start, ms.
 */
const SILENCE_AFTER_ASKING = 8_000;
const SILENCE = 60_000;
const SILENT_BROWSER =
  "The browser opens, but does not answer the game: this computer's rules may forbid it, or the browser runs with an administrator's rights. Start the game as an ordinary user, or name another browser in Q71_BROWSER.";

/** Each try may have opened a window that only its own page can close: so long the shell waits for the last of them, ms. */
const WINDOWS_PATIENCE = 10_000;
const LOOK_EVERY = 50;

/** The screen that a browser without a window believes in. */
const HEADLESS_SCREEN = "1920x1080";

export interface BrowserOptions {
  program: string;
  profileFolder: string;
  /** The browser's own part of the profile. */
  browserFolder: string;
  server: GameServer;
  /** Outer bounds, screen px. */
  bounds: { x: number; y: number; width: number; height: number };
  /** Without a window, for pictures and tests. */
  headless: boolean;
  /** One layout px is one screen px, whatever the display says. */
  forceScale1: boolean;
}

export interface Browser {
  remote: BrowserRemote;
  page: Remote;
  targetId: string;
  /** Resolves once the browser has ended, whoever ended it: true when it could put everything away first. */
  ended: Promise<boolean>;
  hasGone(): boolean;
  /** Closes the browser; everything that the page stored is on the disk afterwards. */
  close(): Promise<void>;
}

/** Before the page draws, the bare window of a Linux desktop is light grey; this makes it black. */
function blackWindowSettings(profileFolder: string): string {
  const settings = join(profileFolder, "desktop-settings");
  for (const version of ["gtk-3.0", "gtk-4.0"]) {
    mkdirSync(join(settings, version), { recursive: true });
    writeFileSync(join(settings, version, "gtk.css"), "window,.background{background:#000}");
  }
  return settings;
}

/** What the browser must be told about this machine. */
function machineFlags(): string[] {
  if (process.platform !== "linux") return [];
  const flags: string[] = [];
  // Containers run as root, where the browser's own sandbox cannot start.
  if (process.getuid?.() === 0) flags.push("--no-sandbox");
  // Without a graphics card the processor draws: through the desktop's own library, else the browser's.
  if (!existsSync("/dev/dri") && !existsSync("/dev/nvidia0")) {
    const hasScreen = process.env.DISPLAY || process.env.WAYLAND_DISPLAY;
    flags.push(`--use-angle=${hasScreen ? "gl" : "swiftshader"}`);
    flags.push("--ignore-gpu-blocklist", "--enable-unsafe-swiftshader");
    // The first land of a sortie may keep a busy processor for longer than the browser would wait.
    flags.push("--disable-gpu-watchdog");
  }
  return flags;
}

/**
 * The environment for the browser. Under the plainest of locales a Linux browser cannot spell a folder with an umlaut,
 * and keeps nothing that the page stores.
 */
export function browserEnvironment(
  env: NodeJS.ProcessEnv,
  platform: NodeJS.Platform,
  settingsFolder: string,
): NodeJS.ProcessEnv {
  if (platform !== "linux") return env;
  const locale = env.LC_ALL || env.LC_CTYPE || env.LANG || "C";
  const isPlain = locale === "C" || locale === "POSIX";
  return { ...env, XDG_CONFIG_HOME: settingsFolder, ...(isPlain && { LC_ALL: "C.UTF-8" }) };
}

async function letWindowsCome({ bootPages }: GameServer, count: number): Promise<void> {
  const until = Date.now() + WINDOWS_PATIENCE;
  while (bootPages() < count && Date.now() < until) await pause(LOOK_EVERY);
}

/** Starts the browser and resolves once its page can be reached. */
export async function startBrowser(options: BrowserOptions): Promise<Browser> {
  const { server } = options;
  const wasAsked = server.asked.then(() => "asked" as const);
  for (let tries = 1; tries <= START_TRIES; tries++) {
    const browser = await tryToStart(options, tries);
    if (browser) return browser;
    if ((await Promise.race([wasAsked, pause(START_PAUSE)])) !== "asked") continue;
    // Somebody shows the page, out of reach: another try would only open another window.
    await letWindowsCome(server, tries);
    throw new Error(SILENT_BROWSER);
  }
  throw new Error("The browser ended before its window opened");
}

/**
 * In kiosk mode fullscreen has no notice and no close button; a normal window is still possible. Without it a bar over
 * the game would warn of the rules for its address, unless the browser takes itself for a test's.
 */
const windowMode = (tries: number): string => (tries <= KIOSK_TRIES ? "--kiosk" : "--test-type");

/**
 * Null when the browser ended at once, as it does while the last session's browser still puts its things away. On the
 * last try it may say on the console what keeps it from starting.
 */
async function tryToStart(options: BrowserOptions, tries: number): Promise<Browser | null> {
  const { bounds, server } = options;
  const flags = [
    ...FLAGS,
    ...machineFlags(),
    `--user-data-dir=${options.browserFolder}`,
    `--proxy-server=http://127.0.0.1:${server.port}`,
    // Where a company's rules set another proxy, the game's address leads here without one.
    `--host-resolver-rules=MAP ${GAME_HOST} 127.0.0.1:${server.port}`,
    `--window-position=${bounds.x},${bounds.y}`,
    `--window-size=${bounds.width},${bounds.height}`,
    ...(options.headless ? ["--headless=new", `--screen-info={${HEADLESS_SCREEN}}`] : [windowMode(tries)]),
    ...(options.forceScale1 ? ["--force-device-scale-factor=1"] : []),
  ];
  const settings = process.platform === "linux" ? blackWindowSettings(options.profileFolder) : "";
  const env = browserEnvironment(process.env, process.platform, settings);
  const words = tries === START_TRIES ? "inherit" : "ignore";
  const child = spawn(options.program, flags, { env, stdio: ["ignore", "ignore", words, "pipe", "pipe"] });
  const ended = new Promise<boolean>((resolve) => {
    child.once("exit", (code) => resolve(code === 0));
    child.once("error", () => resolve(false));
  });
  const remote = connectRemote(child.stdio[3] as Writable, child.stdio[4] as Readable);
  let hasGone = false;
  child.stdio[4]?.once("close", () => {
    hasGone = true;
  });
  const attached = await Promise.race([
    attachToPage(remote).catch(() => null),
    ended.then(() => null),
    server.asked.then(() => pause(SILENCE_AFTER_ASKING, "silent" as const, { ref: false })),
    pause(SILENCE, "silent" as const, { ref: false }),
  ]);
  if (attached === "silent") {
    child.kill();
    throw new Error(SILENT_BROWSER);
  }
  if (!attached) return null;

  return {
    remote,
    ...attached,
    ended,
    hasGone: () => hasGone,
    async close() {
      await remote.send("Browser.close").catch(() => undefined);
      await ended;
    },
  };
}

/** Waits for the window's page and opens a wire to it. */
async function attachToPage(remote: BrowserRemote): Promise<{ page: Remote; targetId: string }> {
  const found = new Promise<string>((resolve) => {
    const look = (target: { type: string; targetId: string; url: string }): void => {
      if (target.type === "page" && target.url.startsWith(BOOT_ADDRESS)) resolve(target.targetId);
    };
    remote.on("Target.targetCreated", ({ targetInfo }) => look(targetInfo));
    remote.on("Target.targetInfoChanged", ({ targetInfo }) => look(targetInfo));
  });
  await remote.send("Target.setDiscoverTargets", { discover: true });
  const targetId = await found;
  const { sessionId } = await remote.send("Target.attachToTarget", { targetId, flatten: true });
  return { page: remote.page(sessionId), targetId };
}
