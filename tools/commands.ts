/** What each of the project's commands does. */

import { build } from "./build.js";
import { look } from "./look.js";

export async function runCommand(command: string | undefined, options: readonly string[]): Promise<void> {
  switch (command) {
    case "build":
      return build();
    case "look":
      if (!options.includes("--no-build")) await build();
      return look(options.filter((option) => option !== "--no-build"));
    default:
      console.error("Say one of: start, test, build, bench, soak, look");
      process.exitCode = 2;
  }
}
