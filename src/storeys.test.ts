import assert from "node:assert/strict";
import { existsSync, readdirSync, readFileSync } from "node:fs";
import { dirname, join, normalize } from "node:path/posix";
import { test } from "node:test";

/** The folders of each storey, from the ground up. What is on none of the first two stands above them. */
const STOREYS: readonly (readonly string[])[] = [
  ["core", "audio", "landscape", "terrain", "world", "effects"],
  ["friendly", "missions", "hud", "enemy", "theatre", "flight", "weapons", "ship"],
];

const storeyOf = (folder: string): number => {
  const storey = STOREYS.findIndex((folders) => folders.includes(folder));
  return storey < 0 ? STOREYS.length : storey;
};

/** Tests and measurements set up whole flights, so they may call everything. */
const isGame = (file: string): boolean => /(?<!\.(test|bench|soak|fixture))\.ts$/.test(file);
const files = readdirSync("src", { recursive: true, encoding: "utf8" })
  .map((file) => file.replaceAll("\\", "/"))
  .filter(isGame);

const textOf = (file: string): string => readFileSync(join("src", file), "utf8");
const folderOf = (file: string): string => file.split("/")[0];

interface Taken {
  by: string;
  /** The file that it is taken from, and the names taken, types left out. */
  from: string;
  names: string[];
}

/** What a file takes from the game's other folders. */
function takenBy(file: string): Taken[] {
  const imports = textOf(file).matchAll(
    /\b(?:import|export) (type )?(?:(?:\{([^}]*)\}|\* as \w+|\*) from )?"(\.[^"]+)\.js"/g,
  );
  return [...imports]
    .map(([, isType, names = "", path]) => ({
      by: file,
      from: `${normalize(join(dirname(file), path))}.ts`,
      names: isType ? [] : (names.match(/[\w ]+/g) ?? []).map((name) => name.trim()).filter(Boolean),
    }))
    .filter(({ from }) => from.includes("/") && folderOf(from) !== folderOf(file));
}
const taken = files.flatMap(takenBy);

test("no folder calls one on a storey above its own", () => {
  const upwards = taken.filter(({ by, from }) => storeyOf(folderOf(from)) > storeyOf(folderOf(by)));
  assert.deepEqual(upwards, []);
  assert.ok(taken.length > 1000, "the game's files were read");
});

test("a folder's functions are called through its door", () => {
  const hasDoor = (file: string): boolean => existsSync(join("src", folderOf(file), "index.ts"));
  const past = taken
    .filter(({ from }) => !from.endsWith("/index.ts") && hasDoor(from))
    .flatMap(({ by, from, names }) => {
      const text = textOf(from);
      return names
        .filter((name) => new RegExp(`export (async )?function\\*? ${name}\\b`).test(text))
        .map((name) => `${by} takes ${name} from ${from}`);
    });
  assert.deepEqual(past, []);
});
