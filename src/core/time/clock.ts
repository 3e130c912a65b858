/** The one monotonic clock, in milliseconds, for cooldowns, waits, fades and banners. Tests can set it. */

const machineClock = (): number => performance.now();
let source = machineClock;

/** Milliseconds since some fixed moment; never goes back. */
export function now(): number {
  return source();
}

/** Replaces the clock; without an argument the machine's own comes back. */
export function setClock(next: () => number = machineClock): void {
  source = next;
}
