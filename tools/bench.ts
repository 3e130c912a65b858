/**
 * Measures the game against its budgets. A `*.bench.ts` beside the code it measures exports `measures`: for each
 * budget that it can speak for, a function that gives the measured number in the budget's unit.
 *
 *   export const measures: Measures = { theatre: () => longestGeneration() };
 */

import { pathToFileURL } from "node:url";

interface Budget {
  what: string;
  limit: number;
  unit: "ms" | "s" | "B" | "KB" | "GB";
}

/** For 8 cores and no graphics card. */
const BUDGETS = {
  flightTick: { what: "one tick of a flight in peace, median", limit: 0.3, unit: "ms" },
  tickMedian: { what: "one tick of a full fight, median", limit: 1.5, unit: "ms" },
  tick99: { what: "one tick of a full fight, 99th percentile", limit: 4, unit: "ms" },
  crowdedTick: { what: "one tick of 2,500 targets and 100 rounds, median", limit: 1.5, unit: "ms" },
  quietGarbage: { what: "garbage that a tick leaves while nothing happens", limit: 8, unit: "B" },
  busyGarbage: { what: "in the worst of a jet's troubles, deeds and blasts", limit: 100, unit: "B" },
  scene: { what: "a frame's scene, 16,000 trees, 99th percentile", limit: 2, unit: "ms" },
  sceneGarbage: { what: "garbage that it leaves", limit: 100, unit: "B" },
  crowdedGarbage: { what: "in a fight, a canyon, on approach, displays and all", limit: 150, unit: "B" },
  hud: { what: "the HUD in one frame, every enemy detected", limit: 1.5, unit: "ms" },
  hudGarbage: { what: "garbage that it leaves", limit: 50, unit: "B" },
  puffs: { what: "5,000 puffs of smoke, moved and drawn", limit: 2, unit: "ms" },
  puffGarbage: { what: "garbage that they leave in a frame", limit: 16, unit: "B" },
  theatre: { what: "a theatre, the slowest layout", limit: 1.5, unit: "s" },
  firstTheatre: { what: "a session's first, from Start campaign to its map", limit: 1.5, unit: "s" },
  groundGarbage: { what: "garbage for each point of ground that is raised", limit: 20, unit: "B" },
  terrainPiece: { what: "a mainland's largest piece with houses and trees", limit: 1.5, unit: "s" },
  terrainStep: { what: "the longest step of building it", limit: 1, unit: "ms" },
  groundMemory: { what: "memory for the ground over a mainland", limit: 0.6, unit: "GB" },
  startClip: { what: "from the program's start to the title's clip", limit: 2, unit: "s" },
  deckLaunch: { what: "from Start Sortie to TAKEOFF, on the ship", limit: 5, unit: "s" },
  fieldLaunch: { what: "from Start Sortie to TAKEOFF, on the mainland", limit: 12, unit: "s" },
  map: { what: "the campaign map drawn anew, all sectors secured", limit: 8, unit: "ms" },
  save: { what: "a save, store full", limit: 10, unit: "ms" },
  memory: { what: "memory in flight over a mainland", limit: 1.2, unit: "GB" },
  groundFrame: { what: "a frame's work on the ground ahead, 99th percentile", limit: 3, unit: "ms" },
} as const satisfies Record<string, Budget>;

export type BudgetName = keyof typeof BUDGETS;
export type Measures = Partial<Record<BudgetName, () => number | Promise<number>>>;

const measures: Measures = {};
for (const file of process.argv.slice(2))
  Object.assign(measures, (await import(pathToFileURL(file).href)).measures);

const row = (what: string, budget: string, measured: string): void =>
  console.log(what.padEnd(56) + budget.padStart(10) + measured.padStart(12));
row("", "budget", "measured");
for (const [name, { what, limit, unit }] of Object.entries(BUDGETS)) {
  const measured = await measures[name as BudgetName]?.();
  const isOver = measured !== undefined && measured > limit;
  if (isOver) process.exitCode = 1;
  row(what, `${limit} ${unit}`, measured === undefined ? "not yet" : `${measured.toFixed(2)} ${unit}`);
}
process.exit();
