/** Finds the browser that shows the game's window: any of the Chromium family that the player has. */

import { accessSync, closeSync, constants, openSync, readSync, statSync } from "node:fs";
import { posix, win32 } from "node:path";

const WINDOWS_BROWSERS = [
  "Google\\Chrome\\Application\\chrome.exe",
  "Microsoft\\Edge\\Application\\msedge.exe",
  "BraveSoftware\\Brave-Browser\\Application\\brave.exe",
  "Chromium\\Application\\chrome.exe",
];
const MAC_BROWSERS = ["Google Chrome", "Microsoft Edge", "Brave Browser", "Chromium"];
const LINUX_BROWSERS = [
  "google-chrome-stable",
  "google-chrome",
  "chromium",
  "chromium-browser",
  "microsoft-edge",
  "brave-browser",
  "brave",
];

function canRun(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return statSync(file).isFile();
  } catch {
    return false;
  }
}

/** Where the browsers' programs lie on this system, the best first. */
export function usualPlaces(platform: NodeJS.Platform, env: NodeJS.ProcessEnv): string[] {
  const folders = (...names: (string | undefined)[]): string[] => names.filter((name) => name !== undefined);
  switch (platform) {
    case "win32":
      return folders(env.ProgramFiles, env["ProgramFiles(x86)"], env.LOCALAPPDATA).flatMap((folder) =>
        WINDOWS_BROWSERS.map((browser) => win32.join(folder, browser)),
      );
    case "darwin":
      return folders("/Applications", env.HOME && posix.join(env.HOME, "Applications")).flatMap((folder) =>
        MAC_BROWSERS.map((name) => posix.join(folder, `${name}.app`, "Contents", "MacOS", name)),
      );
    default:
      return LINUX_BROWSERS.flatMap((name) =>
        (env.PATH ?? "").split(":").map((folder) => posix.join(folder, name)),
      );
  }
}

/** The browser's program file; `Q71_BROWSER` names one of the player's choice. Null when there is none. */
export function findBrowser(): string | null {
  const chosen = process.env.Q71_BROWSER;
  return [...(chosen ? [chosen] : []), ...usualPlaces(process.platform, process.env)].find(canRun) ?? null;
}

/** So much of a starting script names the program that it starts, bytes. */
const SCRIPT_HEAD = 4096;

/** The name of the snap that a program belongs to, also when a script of the system starts it; null for any other. */
export function snapName(program: string): string | null {
  const inSnap = /^\/snap\/(?:bin\/)?([\w-]+)/;
  const byPath = inSnap.exec(program);
  if (byPath) return byPath[1];
  const head = Buffer.alloc(SCRIPT_HEAD);
  try {
    const file = openSync(program, "r");
    readSync(file, head);
    closeSync(file);
  } catch {
    return null;
  }
  const text = head.toString("latin1");
  return text.startsWith("#!") ? (/\/snap\/bin\/([\w-]+)/.exec(text)?.[1] ?? null) : null;
}
