/** Reads from disk what the boot fetches before a theatre can be made: for tests and simulations in Node. */

import { readFileSync } from "node:fs";
import { readBalance } from "../../src/core/campaign/unit-health.js";
import { initCompoundSprites } from "../../src/core/pictures/compound-sprites.js";

function gameFile(path: string): string {
  return readFileSync(new URL(`../../game/${path}`, import.meta.url), "utf8");
}

export function loadGameData(): void {
  readBalance(gameFile("balance.csv"));
  initCompoundSprites([], JSON.parse(gameFile("sprites/compound-data.json")));
}
