/**
 * Builds the game folder: compiles every module one to one, copies the two renderer libraries and joins the
 * page. Several builds may run side by side: each works in a folder of its own, and a file of the game folder
 * changes only when its content does, in one step.
 */

import { execFile } from "node:child_process";
import { cp, mkdir, readdir, readFile, rename, rm, stat, symlink, writeFile } from "node:fs/promises";
import { dirname, join, sep } from "node:path";
import { setTimeout as pause } from "node:timers/promises";
import { fileURLToPath } from "node:url";
import { promisify } from "node:util";
import { parsePayloadsCsv } from "../../src/weapons/loadout/weapon-table.js";
import { joinPage } from "./page.js";

const run = promisify(execFile);
const root = fileURLToPath(new URL("../..", import.meta.url));
const game = join(root, "game");

/** What the page loads of the renderer libraries: from a package, to a folder under `desktop/vendor`. */
const LIBRARIES = [
  ["pixi.js/dist/pixi.min.mjs", "pixi/pixi.min.mjs"],
  ["three/build/three.module.js", "three/three.module.js"],
  ["three/build/three.core.js", "three/three.core.js"],
  ["three/examples/jsm/loaders/GLTFLoader.js", "three/addons/loaders/GLTFLoader.js"],
  ["three/examples/jsm/utils/BufferGeometryUtils.js", "three/addons/utils/BufferGeometryUtils.js"],
  ["three/examples/jsm/utils/SkeletonUtils.js", "three/addons/utils/SkeletonUtils.js"],
  ["three/examples/jsm/environments/RoomEnvironment.js", "three/addons/environments/RoomEnvironment.js"],
] as const;

/** Performance captures lie here, under the shell's folder. */
const KEPT = "dist/";

/** A virus scanner may hold a file for a moment after it was written: so often it is asked again, each time later. */
const PATIENCE = { recursive: true, force: true, maxRetries: 10 } as const;
const RENAME_PAUSE = 50;

async function replace(from: string, to: string): Promise<void> {
  for (let tries = 1; ; tries++) {
    try {
      return await rename(from, to);
    } catch (error) {
      if (tries > PATIENCE.maxRetries) throw error;
      await pause(tries * RENAME_PAUSE);
    }
  }
}

/**
 * Every file below a folder, as paths relative to it. Each is asked what it is: in a folder that Windows keeps in step
 * with a cloud, as it does the desktop, a listing calls all of them links.
 */
async function filesIn(folder: string): Promise<string[]> {
  const paths = await readdir(folder, { recursive: true }).catch(() => []);
  const stats = await Promise.all(paths.map((path) => stat(join(folder, path)).catch(() => null)));
  return paths.filter((_path, i) => stats[i]?.isFile()).map((path) => path.split(sep).join("/"));
}

/**
 * Compiles into `out`. Types are not checked here (`npm run check` does that), so that one half-written module
 * holds nobody up; a module that does not even parse keeps its last good version. Returns those modules.
 */
async function compile(out: string, project = "tsconfig.build.json"): Promise<string[]> {
  const compiler = fileURLToPath(import.meta.resolve("typescript/package.json"));
  const { stdout } = await run(
    process.execPath,
    [join(dirname(compiler), "bin", "tsc"), "-p", project, "--outDir", out, "--pretty", "false"],
    { cwd: root },
  ).catch((failure: { stdout: string; message: string }) => {
    if (!failure.stdout) throw new Error(failure.message);
    return failure;
  });
  const errors = stdout.split("\n").filter((line) => line.includes("error TS"));
  for (const error of errors) console.error(error);
  return [...new Set(errors.map((error) => error.slice(0, error.indexOf("("))))];
}

/** Takes over what differs, each file in one step, and removes what no longer exists. */
async function takeOver(from: string, to: string, broken: ReadonlySet<string>): Promise<void> {
  const fresh = await filesIn(from);
  const stale = new Set(await filesIn(to));
  for (const path of fresh) {
    stale.delete(path);
    if (broken.has(path.replace(/\.js(\.map)?$/, ""))) continue;
    const content = await readFile(join(from, path));
    const target = join(to, path);
    const present = await readFile(target).catch(() => null);
    if (present?.equals(content)) continue;
    await mkdir(dirname(target), { recursive: true });
    await replace(join(from, path), target);
  }
  for (const path of stale) if (!path.startsWith(KEPT)) await rm(join(to, path), PATIENCE);
}

/** The build's number and commit, which the main menu shows; a "+" marks changes not yet committed. */
async function buildLabel(): Promise<string | null> {
  const git = async (...args: string[]): Promise<string> =>
    (await run("git", args, { cwd: root })).stdout.trim();
  try {
    const [count, commit, changes] = await Promise.all([
      git("rev-list", "--count", "HEAD"),
      git("rev-parse", "--short", "HEAD"),
      git("status", "--porcelain", "--untracked-files=no"),
    ]);
    return JSON.stringify({ build: Number(count), commit: changes ? `${commit}+` : commit });
  } catch {
    return null; // Not a checkout: the menu says "DEV".
  }
}

/** The game asks for an optional sound only when this list has it: a file in vain leaves an error in the browser's log. */
async function soundFiles(): Promise<string[]> {
  return (await readdir(join(game, "audio"))).filter((file) => file.endsWith(".mp3")).sort();
}

/** Compiles everything with its tests into a folder of its own; the caller removes it. */
export async function buildTests(): Promise<string> {
  const folder = join(root, "build", `tests-${process.pid}`);
  await compile(folder, "tsconfig.tests.json");
  // The tests find the game folder where their sources do.
  await symlink(game, join(folder, "game"), "junction");
  return folder;
}

export async function build(): Promise<void> {
  const work = join(root, "build", String(process.pid));
  const modules = join(work, "modules");
  const pieces = join(work, "game");
  await mkdir(pieces, { recursive: true });
  try {
    const [broken, label] = await Promise.all([
      compile(modules),
      buildLabel(),
      ...LIBRARIES.map(([from, to]) =>
        cp(join(root, "node_modules", from), join(modules, "desktop", "vendor", to), { recursive: true }),
      ),
    ]);
    await cp(join(root, "desktop", "icon.png"), join(modules, "desktop", "icon.png"));

    const brokenIn = (folder: string): ReadonlySet<string> =>
      new Set(
        broken
          .filter((path) => path.startsWith(`${folder}/`))
          .map((path) => path.slice(folder.length + 1).replace(/\.ts$/, "")),
      );
    await takeOver(join(modules, "src"), join(game, "src"), brokenIn("src"));
    await takeOver(join(modules, "desktop"), join(game, "desktop"), brokenIn("desktop"));

    const scripts = (await filesIn(join(game, "src"))).filter((path) => path.endsWith(".js")).sort();
    // With one broken row the game would not start: better no build.
    parsePayloadsCsv(await readFile(join(game, "payloads.csv"), "utf8"));
    const page = await joinPage(join(root, "src"), scripts);
    const files = {
      "index.html": page.markup,
      "style.css": page.style,
      "build.json": label,
      "sounds.json": JSON.stringify(await soundFiles()),
    };
    for (const [name, content] of Object.entries(files)) {
      if (content === null) continue;
      await writeFile(join(pieces, name), content);
      await replace(join(pieces, name), join(game, name));
    }
  } finally {
    await rm(work, PATIENCE);
  }
}
