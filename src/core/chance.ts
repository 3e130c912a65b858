/** Unseeded chance in play. Tests can put a stream of their own in its place, so that a sortie replays exactly. */

let source: () => number = Math.random;

/** A number from 0 (included) to 1 (excluded). */
export function chance(): number {
  return source();
}

/** Replaces the source of chance; without an argument the machine's own comes back. */
export function setChance(next: () => number = Math.random): void {
  source = next;
}

/** A draw from `low` (included) to `high` (excluded). */
export function between(low: number, high: number): number {
  return low + (high - low) * source();
}
