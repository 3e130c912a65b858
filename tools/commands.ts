/** What each of the project's commands does. */

import { type ChildProcess, spawn } from "node:child_process";
import { existsSync } from "node:fs";
import { readdir, rm } from "node:fs/promises";
import { join, relative } from "node:path";
import { fileURLToPath } from "node:url";
import { build, buildTests } from "./game-folder/build.js";
import { BUDGETS } from "./measure/budgets.js";
import { listen } from "./sound/listen.js";
import { installBrowser } from "./window/install-browser.js";
import { look, NoBrowser } from "./window/look.js";
import { startVirtualDisplay } from "./window/virtual-display.js";
import { takeWikiPictures } from "./window/wiki/take-pictures.js";

const root = fileURLToPath(new URL("..", import.meta.url));
/** The few browser globals that the game touches in Node, and the sources run as they are. */
const STAND_IN = "--import=./tools/without-screen/browser-stand-in.mjs";
const NODE_OPTIONS = [STAND_IN, "--import=tsx"];

/** On Windows the console tells every program in it, and passing a signal on would end this one before it has tidied up. */
function passOn(child: ChildProcess, signal: NodeJS.Signals): void {
  if (process.platform !== "win32") child.kill(signal);
}

/** Runs a package's own program, wherever the system keeps its commands. */
function runPackage(name: string, program: string, args: readonly string[]): Promise<boolean> {
  return run(process.execPath, [join(root, "node_modules", name, program), ...args]);
}

/** Runs a program with this console; false when it failed. */
function run(program: string, args: readonly string[]): Promise<boolean> {
  return new Promise((resolve) => {
    const child = spawn(program, args, { cwd: root, stdio: "inherit" });
    for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const)
      process.on(signal, () => passOn(child, signal));
    child.once("exit", (code) => resolve(code === 0));
  });
}

/**
 * A flight's test may leave the game waiting for its next frame or key, which would keep its process for ever. Older
 * runners don't know the word for it; the others lose the last results unless these are written at once.
 */
function endWithTests(): string[] {
  const [major, minor] = process.versions.node.split(".").map(Number);
  const isKnown = major > 22 || (major === 22 && minor >= 1) || (major === 20 && minor >= 14);
  const writeAtOnce = encodeURIComponent("process.stdout._handle?.setBlocking?.(true)");
  return isKnown ? ["--test-force-exit", `--import=data:text/javascript,${writeAtOnce}`] : [];
}

/** The project's own files of one kind, such as ".test.ts". */
async function sources(ending: string): Promise<string[]> {
  const folders = ["src", "desktop", "tools"];
  const files = await Promise.all(
    folders.map(async (folder) =>
      (await readdir(join(root, folder), { recursive: true })).map((file) => join(folder, file)),
    ),
  );
  return files
    .flat()
    .filter((file) => file.endsWith(ending))
    .sort();
}

/** What the system says where nothing may be written, or no more. */
const UNWRITABLE: ReadonlySet<string | undefined> = new Set(["EACCES", "EPERM", "EROFS", "ENOSPC"]);
const SHELL = "game/desktop/main.js";

/** Where a player may not write, as after one start with an administrator's rights, the game that is built is played. */
async function start(options: readonly string[]): Promise<boolean> {
  try {
    await build();
  } catch (error) {
    if (!UNWRITABLE.has((error as NodeJS.ErrnoException).code)) throw error;
    if (!existsSync(join(root, SHELL)) || !existsSync(join(root, "game/index.html"))) {
      console.error(`The game can't be built, since nothing can be written to ${root}`);
      return false;
    }
  }
  return run(process.execPath, [SHELL, ...options]);
}

/** Formats, lint rules and types. */
async function check(): Promise<boolean> {
  const tidy = await runPackage("@biomejs/biome", "bin/biome", ["check", "."]);
  const typed = await runPackage("typescript", "bin/tsc", ["--noEmit"]);
  return tidy && typed;
}

/** Rules and flights in Node, and the built game in a real browser. */
async function test(files: readonly string[]): Promise<boolean> {
  await build();
  const checked = files.length > 0 || (await check());
  // The browser draws through a screen, also where there is none.
  const display = process.platform === "linux" && !process.env.DISPLAY ? await startVirtualDisplay() : null;
  if (display) process.env.DISPLAY = display.name;
  // Compiled once, and not by each test anew.
  const compiled = await buildTests();
  // Newer runners read names as patterns, so those of this folder's own path stay out of them.
  const tests = (files.length > 0 ? files : await sources(".test.ts")).map((file) =>
    relative(root, join(compiled, file.replace(/\.ts$/, ".js"))),
  );
  const passed = await run(process.execPath, [
    STAND_IN,
    "--enable-source-maps",
    "--test",
    ...endWithTests(),
    ...tests,
  ]);
  await rm(compiled, { recursive: true, maxRetries: 10 });
  display?.close();
  return checked && passed;
}

/**
 * Prints every budget beside what is measured now, and what each turn of the tick costs. The names of budgets ask for
 * these alone, that of a flight's state for its turns. Measured is what the game's own compiler makes: run as they are,
 * the sources name each inner function anew whenever it is made.
 */
async function bench(names: readonly string[]): Promise<boolean> {
  await build();
  const compiled = await buildTests();
  const inCompiled = (file: string): string => join(compiled, file.replace(/\.ts$/, ".js"));
  const measure = (tool: string, args: readonly string[]): Promise<boolean> =>
    run(process.execPath, [STAND_IN, inCompiled(tool), ...args]);
  const budgets = names.filter((name) => name in BUDGETS);
  const isState = names.length > budgets.length;
  const files = (await sources(".bench.ts")).map(inCompiled);
  const isWithin = isState || (await measure("tools/measure/bench.ts", [...budgets, ...files]));
  const isPrinted =
    budgets.length > 0 || (await measure("tools/measure/turn-costs.ts", [names[0] ?? "fight"]));
  await rm(compiled, { recursive: true, maxRetries: 10 });
  return isPrinted && isWithin;
}

/** Flies sortie after sortie; `npm run soak -- 60` for an hour of game time. */
function soak(options: readonly string[]): Promise<boolean> {
  return run(process.execPath, [...NODE_OPTIONS, "--expose-gc", "tools/without-screen/soak.ts", ...options]);
}

type Command = (options: readonly string[]) => Promise<boolean>;

/** A command that opens the game's window, or looks into it: where there is no browser, it says how to get one. */
const inBrowser =
  (command: Command): Command =>
  async (options) =>
    installBrowser() &&
    command(options).catch((error: Error) => {
      if (!(error instanceof NoBrowser)) throw error;
      console.error(error.message);
      return false;
    });

const COMMANDS: Readonly<Record<string, Command>> = {
  start: inBrowser(start),
  test: inBrowser(test),
  check,
  bench: inBrowser(bench),
  soak,
  build: async () => {
    await build();
    return true;
  },
  look: inBrowser(async (options) => {
    if (!options.includes("--no-build")) await build();
    await look(options.filter((option) => option !== "--no-build"));
    return true;
  }),
  "wiki-pictures": inBrowser(async (keys) => {
    await build();
    await takeWikiPictures(keys);
    return process.exitCode !== 1;
  }),
  listen: inBrowser(async ([folder = "build/listen"]) => {
    await build();
    return listen(folder);
  }),
};

export async function runCommand(name = "", options: readonly string[] = []): Promise<void> {
  const command = COMMANDS[name];
  if (!command) console.error(`Say one of: ${Object.keys(COMMANDS).join(", ")}`);
  process.exitCode = (await command?.(options)) ? 0 : 1;
}
