/** The game's window is a browser that the player has. Where there is none, this installs one or says how. */

import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { findBrowser } from "../../desktop/browser/find-browser.js";

/** What a player types, by platform. */
const INSTALL_COMMANDS: Readonly<Record<string, string>> = {
  win32: "winget install Google.Chrome",
  darwin: "open https://www.google.com/chrome",
  linux: "sudo apt update && sudo apt install chromium",
};

/** True once there is a browser. */
export function installBrowser(): boolean {
  if (findBrowser()) return true;
  if (process.getuid?.() === 0 && existsSync("/usr/bin/apt-get")) {
    console.log("Installing a browser for the game's window …");
    spawnSync("apt-get", ["update", "-qq"], { stdio: "inherit" });
    spawnSync("apt-get", ["install", "-y", "-qq", "--no-install-recommends", "chromium"], {
      stdio: "inherit",
    });
    if (findBrowser()) return true;
  }
  console.error("The game's window needs Chrome, Chromium or Edge, and none was found. Install one with:");
  console.error(`\n  ${INSTALL_COMMANDS[process.platform] ?? INSTALL_COMMANDS.linux}\n`);
  return false;
}
