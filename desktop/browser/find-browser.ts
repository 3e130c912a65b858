/** Finds the browser that shows the game's window: any of the Chromium family that the player has. */

import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";

const WINDOWS_BROWSERS = [
  "Google\\Chrome\\Application\\chrome.exe",
  "Microsoft\\Edge\\Application\\msedge.exe",
  "Chromium\\Application\\chrome.exe",
];
const MAC_BROWSERS = ["Google Chrome", "Microsoft Edge", "Chromium"];
const LINUX_BROWSERS = [
  "google-chrome-stable",
  "google-chrome",
  "chromium",
  "chromium-browser",
  "microsoft-edge",
];

function canRun(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function usualPlaces(): string[] {
  const { env } = process;
  const folders = (...names: (string | undefined)[]): string[] => names.filter((name) => name !== undefined);
  switch (process.platform) {
    case "win32":
      return folders(env.ProgramFiles, env["ProgramFiles(x86)"], env.LOCALAPPDATA).flatMap((folder) =>
        WINDOWS_BROWSERS.map((browser) => join(folder, browser)),
      );
    case "darwin":
      return folders("/Applications", env.HOME && join(env.HOME, "Applications")).flatMap((folder) =>
        MAC_BROWSERS.map((name) => join(folder, `${name}.app`, "Contents", "MacOS", name)),
      );
    default:
      return LINUX_BROWSERS.flatMap((name) =>
        (env.PATH ?? "").split(delimiter).map((folder) => join(folder, name)),
      );
  }
}

/** The browser's program file; `Q71_BROWSER` names one of the player's choice. Null when there is none. */
export function findBrowser(): string | null {
  const chosen = process.env.Q71_BROWSER;
  return [...(chosen ? [chosen] : []), ...usualPlaces()].find(canRun) ?? null;
}
