/** Where the player's things are kept: saves, the window's place, captures. */

import { createHash } from "node:crypto";
import { homedir } from "node:os";
import { join, resolve } from "node:path";
import { snapName } from "../browser/find-browser.js";

const FOLDER = "Kestrovar";

/** The folder that `Q71_USER_DATA` names, else one in the system's place for a program's data. */
export function profileFolder(env: NodeJS.ProcessEnv, platform = process.platform): string {
  if (env.Q71_USER_DATA) return resolve(env.Q71_USER_DATA);
  const home = homedir();
  switch (platform) {
    case "win32":
      return join(env.APPDATA ?? join(home, "AppData", "Roaming"), FOLDER);
    case "darwin":
      return join(home, "Library", "Application Support", FOLDER);
    default:
      return join(env.XDG_CONFIG_HOME ?? join(home, ".config"), FOLDER);
  }
}

/**
 * The browser's own part of the profile. A snap may write neither to hidden folders nor to another program's, only to
 * its own: there the folder bears the profile's name and a mark of its path.
 */
export function browserFolder(program: string, profile: string): string {
  const snap = snapName(program);
  if (!snap) return join(profile, "browser");
  const mark = createHash("sha256").update(profile).digest("hex").slice(0, 8);
  return join(homedir(), "snap", snap, "common", `${FOLDER}-${mark}`);
}
