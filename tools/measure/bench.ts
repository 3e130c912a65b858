/**
 * Measures the game against its budgets. A `*.bench.ts` beside the code it measures exports `measures`: for each
 * budget that it can speak for, a function that gives the measured number in the budget's unit.
 *
 *   export const measures: Measures = { theatre: () => longestGeneration() };
 */

import { execFile } from "node:child_process";
import { pathToFileURL } from "node:url";
import { promisify } from "node:util";

interface Budget {
  what: string;
  limit: number;
  unit: "ms" | "s" | "B" | "KB" | "GB";
}

/** Bytes. The collector clears what a minute of such ticks and frames leaves in less than a millisecond. */
const TICK_GARBAGE = 4096;
const FRAME_GARBAGE = 8192;

/** For 8 cores and no graphics card. */
const BUDGETS = {
  flightTick: { what: "one tick of a flight in peace, median", limit: 0.3, unit: "ms" },
  tickMedian: { what: "one tick of the largest war, median", limit: 1.5, unit: "ms" },
  tick99: { what: "one tick of the largest war, 99th percentile", limit: 4, unit: "ms" },
  crowdedTick: { what: "one tick of 2,500 targets and 100 rounds, median", limit: 1.5, unit: "ms" },
  quietGarbage: { what: "garbage that a tick leaves while nothing happens", limit: TICK_GARBAGE, unit: "B" },
  busyGarbage: { what: "in the worst of a jet's troubles, deeds and blasts", limit: TICK_GARBAGE, unit: "B" },
  scene: { what: "a frame's scene, 16,000 trees, 99th percentile", limit: 2, unit: "ms" },
  sceneGarbage: { what: "garbage that it leaves", limit: FRAME_GARBAGE, unit: "B" },
  fightGarbage: { what: "over a fight, with displays and all", limit: FRAME_GARBAGE, unit: "B" },
  canyonGarbage: { what: "below a canyon's bridge", limit: FRAME_GARBAGE, unit: "B" },
  approachGarbage: { what: "on the approach to a runway", limit: FRAME_GARBAGE, unit: "B" },
  hud: { what: "the HUD in one frame, every enemy detected", limit: 1.5, unit: "ms" },
  hudGarbage: { what: "garbage that it leaves", limit: FRAME_GARBAGE, unit: "B" },
  puffs: { what: "5,000 puffs of smoke, moved and drawn", limit: 2, unit: "ms" },
  puffGarbage: { what: "garbage that they leave in a frame", limit: FRAME_GARBAGE, unit: "B" },
  theatre: { what: "a theatre, the slowest layout", limit: 1.5, unit: "s" },
  firstTheatre: {
    what: "a session's first, from Start campaign to its opening scene",
    limit: 1.5,
    unit: "s",
  },
  groundGarbage: { what: "garbage for each point of ground that is raised", limit: 20, unit: "B" },
  terrainPiece: { what: "a mainland's largest piece with houses and trees", limit: 1.5, unit: "s" },
  terrainStep: { what: "the longest step of building it", limit: 1, unit: "ms" },
  groundMemory: { what: "memory for the ground over a mainland", limit: 0.6, unit: "GB" },
  startClip: { what: "from the program's start to the title's clip", limit: 2, unit: "s" },
  deckLaunch: { what: "from Start Sortie to TAKEOFF, on the ship", limit: 5, unit: "s" },
  fieldLaunch: { what: "from Start Sortie to TAKEOFF, on the mainland", limit: 12, unit: "s" },
  map: { what: "the campaign map drawn anew, all sectors secured", limit: 8, unit: "ms" },
  taskingStep: { what: "the longest step of a side mission's search for its place", limit: 2, unit: "ms" },
  save: { what: "a save, store full", limit: 10, unit: "ms" },
  memory: { what: "memory in flight over a mainland", limit: 1.2, unit: "GB" },
  groundFrame: { what: "a frame's work on the ground ahead, 99th percentile", limit: 3, unit: "ms" },
} as const satisfies Record<string, Budget>;

export type BudgetName = keyof typeof BUDGETS;
export type Measures = Partial<Record<BudgetName, () => number | Promise<number>>>;

const run = promisify(execFile);
/** Before a budget's name: measures that one alone, and prints the bare number. */
const ONE = "--one";

/** In a process of its own. */
async function measureApart(name: BudgetName, file: string): Promise<number> {
  const { stdout } = await run(process.execPath, [
    ...process.execArgv,
    "tools/measure/bench.ts",
    ONE,
    name,
    file,
  ]);
  return Number.parseFloat(stdout.trim().split("\n").at(-1) ?? "");
}

const row = (what: string, budget: string, measured: string): void =>
  console.log(what.padEnd(56) + budget.padStart(10) + measured.padStart(12));
async function printAll(files: readonly string[]): Promise<void> {
  const measures: Measures = {};
  for (const file of files) {
    const own: Measures = (await import(pathToFileURL(file).href)).measures;
    // The engine compiles a function by all that it has done before, and so leaves other garbage after other work.
    for (const name of Object.keys(own) as BudgetName[])
      measures[name] = BUDGETS[name].unit === "B" ? () => measureApart(name, file) : own[name];
  }
  row("", "budget", "measured");
  for (const [name, { what, limit, unit }] of Object.entries(BUDGETS)) {
    const measured = await measures[name as BudgetName]?.();
    const isOver = measured !== undefined && measured > limit;
    if (isOver) process.exitCode = 1;
    row(what, `${limit} ${unit}`, measured === undefined ? "not yet" : `${measured.toFixed(2)} ${unit}`);
  }
}

const options = process.argv.slice(2);
if (options[0] === ONE) {
  const [, name, file] = options;
  const { measures } = (await import(pathToFileURL(file).href)) as { measures: Measures };
  console.log(await measures[name as BudgetName]?.());
} else await printAll(options);
process.exit();
