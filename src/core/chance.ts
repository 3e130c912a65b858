/** Unseeded chance in play. Tests can put a stream of their own in its place, so that a sortie replays exactly. */

import { SeededRandom } from "./seeded-random.js";

/** A different stream in each run. */
const dice = new SeededRandom(String(Math.random()));
let source: Pick<SeededRandom, "next"> = dice;

/** Draws made ahead and not yet handed out: the first `left`, the next one last. */
const drawn = new Float64Array(64);
let left = 0;

function drawAhead(): void {
  left = drawn.length;
  for (let i = left - 1; i >= 0; i--) drawn[i] = source.next();
}

/** The next draw's place. */
function nextDraw(): number {
  if (left === 0) drawAhead();
  return --left;
}

/**
 * A number from 0 (included) to 1 (excluded). A tick draws hundreds, and the engine makes an object of each fraction
 * that a call hands back unless it builds the call into its caller: always for a function as short as this one.
 */
export function chance(): number {
  return drawn[nextDraw()];
}

/** Replaces the source of chance; without an argument the game's own comes back. */
export function setChance(stream: Pick<SeededRandom, "next"> = dice): void {
  source = stream;
  left = 0;
}

/** A draw from `low` (included) to `high` (excluded). */
export function between(low: number, high: number): number {
  return low + (high - low) * chance();
}
