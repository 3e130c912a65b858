/** How long the slowest of the campaign's theatres takes to make, with the highways that no player waits for. */

import type { Measures } from "../../tools/measure/budgets.js";
import { bootWithoutScreen } from "../../tools/without-screen/game-in-node.js";
import { newTheatre } from "../../tools/without-screen/theatre-digest.js";
import type { TheaterMode } from "../core/campaign/difficulty.js";
import { finishNow } from "../core/time/time-sliced-job.js";

/** Of forty seeds the one that takes each layout longest: the more mountains and rivers, the more there is to plan. */
const SLOWEST: readonly [TheaterMode, seed: string][] = [
  ["archipelago", "soak28"],
  ["bigisland", "soak7"],
  ["coast", "soak26"],
  ["inland", "soak19"],
  ["bay", "soak32"],
  ["interior", "soak22"],
];

async function slowestTheatre(): Promise<number> {
  await bootWithoutScreen();
  let slowest = 0;
  for (const [layout, seed] of SLOWEST) {
    const start = performance.now();
    const { landmass } = newTheatre(layout, seed);
    if (landmass) finishNow(landmass.highwayPlan.rest());
    slowest = Math.max(slowest, performance.now() - start);
  }
  return slowest / 1000;
}

export const measures: Measures = { theatre: slowestTheatre };
