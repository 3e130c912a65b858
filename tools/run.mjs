/**
 * Runs one of the project's commands, which `commands.ts` describes. What is missing is installed first, so that a
 * fresh checkout needs no other step.
 */

import { spawnSync } from "node:child_process";
import { existsSync, readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";

const root = fileURLToPath(new URL("..", import.meta.url));
const MIN_NODE = 20;

/** True when every package that the lock file names for this machine is there in that version. */
function packagesInstalled() {
  if (!existsSync(`${root}node_modules/.package-lock.json`)) return false;
  const wanted = JSON.parse(readFileSync(`${root}package-lock.json`, "utf8")).packages;
  const installed = JSON.parse(readFileSync(`${root}node_modules/.package-lock.json`, "utf8")).packages;
  return Object.entries(wanted).every(
    ([path, { version, optional }]) => path === "" || optional || installed[path]?.version === version,
  );
}

function installPackages() {
  console.log("Installing packages …");
  // One line for the system's shell: on Windows nothing else can start npm.
  const { status } = spawnSync("npm ci --no-audit --no-fund", { cwd: root, stdio: "inherit", shell: true });
  if (status !== 0) {
    console.error("The packages could not be installed. Check the connection and run the command again.");
    process.exit(1);
  }
}

if (Number.parseInt(process.versions.node, 10) < MIN_NODE) {
  console.error(`Vornhawk needs Node.js ${MIN_NODE} or newer; this is ${process.version}.`);
  process.exit(1);
}
if (!packagesInstalled()) installPackages();

const { register } = await import("tsx/esm/api");
register();
const { runCommand } = await import("./commands.ts");
const [command, ...options] = process.argv.slice(2);
await runCommand(command, options);
