/** Starts the browser as the game's window, with a profile folder of its own, and takes hold of its one page. */

import { spawn } from "node:child_process";
import { existsSync, mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Readable, Writable } from "node:stream";
import { setTimeout as pause } from "node:timers/promises";
import { BOOT_ADDRESS, type GameServer } from "../page/game-server.js";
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
  // The page opens no further windows.
  "--block-new-web-contents",
  // Else the profile grows by all that the game loads.
  "--disk-cache-size=1",
  // Some seconds after each takeoff the engine would stop the game for several frames to hand unused memory back.
  "--js-flags=--no-memory-reducer",
];

/** A browser that ends at once is started again after a pause, ms. */
const START_TRIES = 10;
const START_PAUSE = 300;

/** A browser that may not be steered opens its window and says nothing; on a busy machine it may just be slow, ms. */
const SILENCE = 60_000;
const SILENT_BROWSER =
  "The browser does not answer the game: this computer's rules may forbid it. Q71_BROWSER can name another one.";

/** The screen that a browser without a window believes in. */
const HEADLESS_SCREEN = "1920x1080";

export interface BrowserOptions {
  program: string;
  profileFolder: string;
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

/** Starts the browser and resolves once its page can be reached. */
export async function startBrowser(options: BrowserOptions): Promise<Browser> {
  for (let tries = 0; ; tries++) {
    const browser = await tryToStart(options);
    if (browser) return browser;
    if (tries === START_TRIES) throw new Error("The browser ended before its window opened");
    await pause(START_PAUSE);
  }
}

/** Null when the browser ended at once, as it does while the last session's browser still puts its things away. */
async function tryToStart(options: BrowserOptions): Promise<Browser | null> {
  const { bounds, server } = options;
  const flags = [
    ...FLAGS,
    ...machineFlags(),
    `--user-data-dir=${join(options.profileFolder, "browser")}`,
    `--proxy-server=http://127.0.0.1:${server.port}`,
    `--window-position=${bounds.x},${bounds.y}`,
    `--window-size=${bounds.width},${bounds.height}`,
    // In kiosk mode fullscreen has no notice and no close button; a normal window is still possible.
    ...(options.headless ? ["--headless=new", `--screen-info={${HEADLESS_SCREEN}}`] : ["--kiosk"]),
    ...(options.forceScale1 ? ["--force-device-scale-factor=1"] : []),
  ];
  const env = { ...process.env };
  if (process.platform === "linux") env.XDG_CONFIG_HOME = blackWindowSettings(options.profileFolder);
  const child = spawn(options.program, flags, { env, stdio: ["ignore", "ignore", "ignore", "pipe", "pipe"] });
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
