/**
 * Measures the game against its budgets. A `*.bench.ts` beside the code it measures exports `measures`: for each
 * budget that it can speak for, a function that gives the measured number in the budget's unit.
 *
 *   export const measures: Measures = { theatre: () => longestGeneration() };
 */

import { execFile } from "node:child_process";
import { fileURLToPath, pathToFileURL } from "node:url";
import { promisify } from "node:util";
import { BUDGETS, type BudgetName, type Measures } from "./budgets.js";

const run = promisify(execFile);
/** Before a budget's name: measures that one alone, and prints the bare number. */
const ONE = "--one";

/** Room for young memory, MB: else a second that leaves much is cleared away before it is counted. */
const ROOM = ["--min-semi-space-size=64", "--max-semi-space-size=64"];

/** In a process of its own. */
async function measureApart(name: BudgetName, file: string): Promise<number> {
  const { stdout } = await run(process.execPath, [
    ...process.execArgv,
    ...ROOM,
    fileURLToPath(import.meta.url),
    ONE,
    name,
    file,
  ]);
  return Number.parseFloat(stdout.trim().split("\n").at(-1) ?? "");
}

const row = (what: string, budget: string, measured: string): void =>
  console.log(what.padEnd(56) + budget.padStart(10) + measured.padStart(12));
/** So many are measured at once of those that come out the same on a busy machine. */
const LANES = 3;

/** Prints the budgets of these names, or all of them. */
async function printBudgets(names: readonly string[], files: readonly string[]): Promise<void> {
  const measures: Measures = {};
  for (const file of files) {
    const own: Measures = (await import(pathToFileURL(file).href)).measures;
    // In a process of its own: what ran before makes a difference to what is left.
    for (const name of Object.keys(own) as BudgetName[])
      measures[name] = BUDGETS[name].unit === "B" ? () => measureApart(name, file) : own[name];
  }
  row("", "budget", "measured");
  const print = async (name: BudgetName): Promise<void> => {
    const { what, limit, unit } = BUDGETS[name];
    const measured = await measures[name]?.();
    if (measured !== undefined && measured > limit) process.exitCode = 1;
    row(what, `${limit} ${unit}`, measured === undefined ? "not yet" : `${measured.toFixed(2)} ${unit}`);
  };
  const wanted = (Object.keys(BUDGETS) as BudgetName[]).filter(
    (name) => names.length === 0 || names.includes(name),
  );
  for (const name of wanted) if (BUDGETS[name].unit !== "B") await print(name);
  const counted = wanted.filter((name) => BUDGETS[name].unit === "B");
  const lane = async (): Promise<void> => {
    for (let name = counted.shift(); name; name = counted.shift()) await print(name);
  };
  await Promise.all(Array.from({ length: LANES }, lane));
}

const options = process.argv.slice(2);
if (options[0] === ONE) {
  const [, name, file] = options;
  const { measures } = (await import(pathToFileURL(file).href)) as { measures: Measures };
  console.log(await measures[name as BudgetName]?.());
} else {
  const files = options.filter((option) => option.endsWith(".bench.js"));
  await printBudgets(
    options.filter((option) => !files.includes(option)),
    files,
  );
}
process.exit();
