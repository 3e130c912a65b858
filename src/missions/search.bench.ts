/** The longest that a tick works at finding a side mission's place. */

import type { Measures } from "../../tools/measure/budgets.js";
import { bootWithoutScreen, startCampaign } from "../../tools/without-screen/game-in-node.js";
import { begin, front } from "../../tools/without-screen/taskings.js";
import { setChance } from "../core/chance.js";
import { SeededRandom } from "../core/seeded-random.js";
import { KINDS } from "./kinds/kinds.js";
import { leaveWorld } from "./mission-units.js";
import type { TaskingKind } from "./tasking.js";

/** The same search is made so often, and each step's best time counts: what the machine does meanwhile is no search. */
const REPEATS = 6;
const SEARCHES = 4;

/** One search on a given chance, ms for each of its steps. */
function timeSteps(kind: TaskingKind, seed: string): number[] {
  setChance(new SeededRandom(seed));
  const search = kind.place(true);
  const steps: number[] = [];
  for (;;) {
    const start = performance.now();
    const { done, value } = search.next();
    steps.push(performance.now() - start);
    if (!done) continue;
    if (value) {
      kind.ended?.(value, null);
      leaveWorld(value.units);
    }
    return steps;
  }
}

async function longestStep(): Promise<number> {
  await bootWithoutScreen();
  await startCampaign("jyv406");
  begin("AGM-179 JAGM", front);
  let longest = 0;
  // A column that has been sent over a bridge changes the search for the next one.
  for (const kind of KINDS.filter(({ hasEnemysOwn }) => !hasEnemysOwn))
    for (let search = 0; search < SEARCHES; search++) {
      // The first one may sort the roads besides.
      timeSteps(kind, `search ${search}`);
      const runs = Array.from({ length: REPEATS }, () => timeSteps(kind, `search ${search}`));
      const best = runs[0].map((_, step) => Math.min(...runs.map((steps) => steps[step] ?? Infinity)));
      longest = Math.max(longest, ...best);
    }
  setChance();
  return longest;
}

export const measures: Measures = { taskingStep: longestStep };
