/** Where the player's things are kept: saves, the window's place, captures. */

import { homedir } from "node:os";
import { join, resolve } from "node:path";

const FOLDER = "Kestrovar";

/** The folder that `Q71_USER_DATA` names, else one in the system's place for a program's data. */
export function profileFolder(env: NodeJS.ProcessEnv): string {
  if (env.Q71_USER_DATA) return resolve(env.Q71_USER_DATA);
  const home = homedir();
  switch (process.platform) {
    case "win32":
      return join(env.APPDATA ?? join(home, "AppData", "Roaming"), FOLDER);
    case "darwin":
      return join(home, "Library", "Application Support", FOLDER);
    default:
      return join(env.XDG_CONFIG_HOME ?? join(home, ".config"), FOLDER);
  }
}
