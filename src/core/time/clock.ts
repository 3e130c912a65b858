/**
 * The game's two clocks, in milliseconds. `now` is the program's own, for screens, fades and measurement. `warTime` is
 * what a sortie waits for (reloads, alarms, calls, cooldowns): it counts the ticks flown, so it stands still while the
 * game is held and within a tick.
 */

const machineClock = (): number => performance.now();
let source = machineClock;
let flown = 0;

/** Milliseconds since some fixed moment; never goes back. */
export function now(): number {
  return source();
}

/** Replaces the program's clock, for tests and films; without an argument the machine's own comes back. */
export function setClock(next: () => number = machineClock): void {
  source = next;
}

/** Milliseconds flown since the program's start; never goes back. Whole ones, so that equal waits take equally many ticks. */
export function warTime(): number {
  return Math.round(flown);
}

/** Only the main loop lets the war go on, a tick at a time; and tests. */
export function passWarTime(ms: number): void {
  flown += ms;
}
