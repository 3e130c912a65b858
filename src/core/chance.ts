/** Unseeded chance in play. Tests can put a stream of their own in its place, so that a sortie replays exactly. */

import { SeededRandom } from "./seeded-random.js";

/** A different stream in each run. */
const dice = new SeededRandom(String(Math.random()));
let source: Pick<SeededRandom, "next"> = dice;

/** A number from 0 (included) to 1 (excluded). */
export function chance(): number {
  return source.next();
}

/** Replaces the source of chance; without an argument the game's own comes back. */
export function setChance(stream: Pick<SeededRandom, "next"> = dice): void {
  source = stream;
}

/** A draw from `low` (included) to `high` (excluded). */
export function between(low: number, high: number): number {
  return low + (high - low) * chance();
}
