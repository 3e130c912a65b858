/** How long the slowest of the campaign's theatres takes to make. */

import type { Measures } from "../../tools/bench.js";
import { bootWithoutScreen, startCampaign } from "../../tools/game-in-node.js";
import { gameState } from "../core/game-state.js";
import type { DifficultyName } from "../core/weapon-constants.js";
import { theaterManager } from "./index.js";

/** One campaign for each layout of the land. */
const CAMPAIGNS: readonly [seed: string, difficulty: DifficultyName][] = [
  ["budget", "ensign"],
  ["budget", "lieutenant"],
  ["budget", "ace"],
  ["m2-budget", "ensign"],
  ["m3-budget", "ensign"],
  ["m4-budget", "ensign"],
];

async function slowestTheatre(): Promise<number> {
  await bootWithoutScreen();
  let slowest = 0;
  for (const [seed, difficulty] of CAMPAIGNS) {
    await startCampaign(seed, difficulty);
    const start = performance.now();
    theaterManager.generateTheater(gameState.seed as string);
    slowest = Math.max(slowest, performance.now() - start);
  }
  return slowest / 1000;
}

export const measures: Measures = { theatre: slowestTheatre };
