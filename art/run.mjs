/**
 * `npm run art -- SHEET`: sets up the workshop's own Python on the first run, then makes the pictures. Sounds and voices
 * have commands of their own: `npm run art -- sound NAME`, `npm run art -- voice LINE`.
 */

import { spawnSync } from "node:child_process";
import { existsSync, readFileSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";

const here = fileURLToPath(new URL(".", import.meta.url));
const isWindows = process.platform === "win32";
/** The only one for which Blender 4.5 comes as a module. */
const PYTHON = isWindows ? ["py", "-3.11"] : ["python3.11"];
const venv = `${here}.venv`;
const python = isWindows ? `${venv}\\Scripts\\python.exe` : `${venv}/bin/python`;
const installed = `${venv}/requirements.txt`;

function run(command, args) {
  const { status, error } = spawnSync(command, args, { stdio: "inherit" });
  if (error) console.error(`${command} does not start: ${error.message}`);
  return status === 0;
}

function setUp() {
  console.log("Setting up the workshop's Python with Blender (400 MB, once) …");
  const [command, ...args] = PYTHON;
  return (
    run(command, [...args, "-m", "venv", venv]) &&
    run(python, ["-m", "pip", "install", "-q", "-r", `${here}requirements.txt`])
  );
}

/** Sounds need no Blender, but recorded instruments and a speech engine. */
function installForSounds() {
  const install = ["install", "--ignore-scripts", "--no-package-lock", "--no-audit", "--no-fund"];
  return spawnSync("npm", install, { cwd: here, stdio: "inherit", shell: isWindows }).status === 0;
}

function makeSounds(subject, options) {
  const isReady = existsSync(`${here}node_modules/.package-lock.json`) || installForSounds();
  return isReady && run(process.execPath, ["--import", "tsx", `${here}${subject}/make.ts`, ...options]);
}

const [subject, ...options] = process.argv.slice(2);
if (subject === "sound" || subject === "voice") process.exit(makeSounds(subject, options) ? 0 : 1);

const wanted = readFileSync(`${here}requirements.txt`, "utf8");
if (!existsSync(installed) || readFileSync(installed, "utf8") !== wanted) {
  if (!setUp()) {
    console.error("The workshop needs Python 3.11 (python3.11 with its venv module) and a connection.");
    process.exit(1);
  }
  writeFileSync(installed, wanted);
}
process.exit(run(python, [`${here}make.py`, ...process.argv.slice(2)]) ? 0 : 1);
