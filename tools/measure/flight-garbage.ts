/**
 * Prints the bytes that a tick leaves to be cleared away in one of `FLIGHT_STATES`. The bench runs it for each of them,
 * always in a process of its own, for what ran before makes a difference.
 *
 *   node --import ./tools/without-screen/browser-stand-in.mjs --import tsx tools/measure/flight-garbage.ts gun
 */

import { beginFlightState, type FlightStateName } from "../../src/flight/flight-states.fixture.js";
import { garbageOf } from "./garbage.js";

/** Ticks until the program runs at its full speed. */
const WARM_UP = 13_000;

const tick = await beginFlightState(process.argv[2] as FlightStateName);
for (let left = WARM_UP; left > 0; left--) tick();
console.log(garbageOf(tick));
process.exit();
