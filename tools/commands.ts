/** What each of the project's commands does. */

import { spawn } from "node:child_process";
import { fileURLToPath } from "node:url";
import { build } from "./build.js";
import { look } from "./look.js";

const root = fileURLToPath(new URL("..", import.meta.url));

/** Runs a program with this console; its end is this program's. */
function runProgram(program: string, args: readonly string[]): Promise<void> {
  return new Promise((resolve) => {
    const child = spawn(program, args, { cwd: root, stdio: "inherit" });
    for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const)
      process.on(signal, () => child.kill(signal));
    child.once("exit", (code) => {
      process.exitCode = code ?? 1;
      resolve();
    });
  });
}

export async function runCommand(command: string | undefined, options: readonly string[]): Promise<void> {
  switch (command) {
    case "start":
      await build();
      return runProgram(process.execPath, ["game/desktop/main.js", ...options]);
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
