/**
 * Prints what each subsystem's turn of the tick costs in one of `FLIGHT_STATES`, the dearest first. The bench runs it
 * for a fight; `npm run bench -- STATE` prints the table of another state alone.
 */

import { TURNS } from "../../src/boot/tick.js";
import {
  beginFlightState,
  FLIGHT_STATES,
  type FlightStateName,
} from "../../src/flight/flight-states.fixture.js";

/** Ticks until the program runs at its full speed; then a minute of flight is timed. */
const WARM_UP = 7200;
const TICKS = 3600;
/** Cheaper turns are counted together, µs a tick. */
const LEAST_SHOWN = 0.5;

const name = (process.argv[2] ?? "fight") as FlightStateName;
if (!(name in FLIGHT_STATES)) throw new Error(`Say one of: ${Object.keys(FLIGHT_STATES).join(", ")}`);

const costs = TURNS.map((turn) => ({ turn: turn.name, us: 0, most: 0 }));
const timed = TURNS as (typeof TURNS)[number][];
TURNS.forEach((turn, i) => {
  timed[i] = () => {
    const start = performance.now();
    turn();
    const us = 1000 * (performance.now() - start);
    costs[i].us += us / TICKS;
    costs[i].most = Math.max(costs[i].most, us);
  };
});

const tick = await beginFlightState(name);
for (let left = WARM_UP; left > 0; left--) tick();
for (const cost of costs) cost.us = cost.most = 0;
for (let left = TICKS; left > 0; left--) tick();

const row = (what: string, us: number, most?: number): void =>
  console.log(what.padEnd(56) + us.toFixed(1).padStart(10) + (most?.toFixed(0) ?? "").padStart(12));
const sum = (list: typeof costs): number => list.reduce((total, { us }) => total + us, 0);

console.log(`\n${`each turn of a tick, ${name}`.padEnd(56)}${"µs".padStart(10)}${"at most".padStart(12)}`);
const shown = costs.filter(({ us }) => us >= LEAST_SHOWN).sort((a, b) => b.us - a.us);
for (const { turn, us, most } of shown) row(turn, us, most);
row("the others", sum(costs) - sum(shown));
row("together", sum(costs));
process.exit();
