/**
 * How long a tick takes in peace, in the largest war that there can be, and among far more targets than any theatre
 * has; and the memory that it leaves to clean up in every state of flight.
 */

import { execFile } from "node:child_process";
import { fileURLToPath } from "node:url";
import { promisify } from "node:util";
import type { Measures } from "../../tools/measure/budgets.js";
import { beginFlightState, FLIGHT_STATES, type FlightStateName } from "./flight-states.fixture.js";

const run = promisify(execFile);
const TICKS = 3600;

/** How long each tick takes, ms; sorted. */
async function tickTimes(state: FlightStateName): Promise<number[]> {
  const tick = await beginFlightState(state);
  const times: number[] = [];
  for (let left = TICKS; left > 0; left--) {
    const start = performance.now();
    tick();
    times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b);
}

const medianTick = async (state: FlightStateName): Promise<number> => (await tickTimes(state))[TICKS / 2];

let war: Promise<number[]> | null = null;
async function warTick(share: number): Promise<number> {
  war ??= tickTimes("war");
  return (await war)[Math.floor(TICKS * share)];
}

/** Nothing is fired, hit or set alight here, so nothing new comes into the world. */
const QUIET: readonly FlightStateName[] = ["cruise", "afterburner", "fight", "crowd"];
const BUSY = (Object.keys(FLIGHT_STATES) as FlightStateName[]).filter((state) => !QUIET.includes(state));

async function garbageIn(state: FlightStateName): Promise<number> {
  const { stdout } = await run(process.execPath, [
    ...process.execArgv,
    fileURLToPath(new URL("../../tools/measure/flight-garbage.js", import.meta.url)),
    state,
  ]);
  return Number.parseFloat(stdout.trim().split("\n").at(-1) ?? "");
}

/** Bytes a tick in the worst of some states. */
async function mostGarbage(states: readonly FlightStateName[]): Promise<number> {
  return Math.max(...(await Promise.all(states.map(garbageIn))));
}

export const measures: Measures = {
  flightTick: () => medianTick("cruise"),
  tickMedian: () => warTick(0.5),
  tick99: () => warTick(0.99),
  crowdedTick: () => medianTick("crowd"),
  quietGarbage: () => mostGarbage(QUIET),
  busyGarbage: () => mostGarbage(BUSY),
};
