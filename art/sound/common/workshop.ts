/** What the commands for sounds and voices share: their options, and where files go. */

import { copyFileSync, mkdirSync } from "node:fs";
import { dirname, join, relative } from "node:path";
import { fileURLToPath } from "node:url";

const workshop = fileURLToPath(new URL("../../", import.meta.url));
export const GAME_FOLDER = join(workshop, "../game");
/** Where everything goes; git ignores it. */
export const OUT_FOLDER = process.env.ART_OUT ?? join(workshop, "out");
const OUT = join(OUT_FOLDER, "game");

export interface Order {
  names: string[];
  /** The finished files go into the game's folder. */
  keeps: boolean;
}

/** Without names, or with one that nobody knows, it lists all of them and gives null. */
export function readOrder(options: readonly string[], all: readonly string[]): Order | null {
  const names = options.filter((option) => option !== "--keep");
  const unknown = names.find((name) => name !== "all" && !all.includes(name));
  if (names.length === 0 || unknown) {
    if (unknown) console.error(`There is no ${unknown}. These can be made, or "all":`);
    console.log(all.join(" "));
    return null;
  }
  return { names: names.includes("all") ? [...all] : names, keeps: names.length < options.length };
}

/** The path of a finished file: it lies under `out/game` as it does in the game's own folder. */
export function finished(name: string): string {
  const file = join(OUT, name);
  mkdirSync(dirname(file), { recursive: true });
  return file;
}

export function keep(files: readonly string[]): void {
  for (const file of files) copyFileSync(file, join(GAME_FOLDER, relative(OUT, file)));
}
