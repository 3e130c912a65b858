/**
 * Counts what code leaves on the heap, to the byte. What the engine has not compiled for good yet makes an object for
 * every number that it works with, so a rare function needs minutes of play before it leaves nothing: warm up well.
 */

/** Runs to a second: a tick or a frame each. */
const SECOND = 60;
const SECONDS = 30;

const heapUsed = (): number => process.memoryUsage().heapUsed;

/** What one look at the heap itself leaves there. */
function costOfLooking(): number {
  const before = heapUsed();
  return heapUsed() - before;
}

/**
 * Bytes that a run leaves. Of half a minute's seconds the median, as the engine now and then compiles something anew;
 * infinite when the collector has to go through the heap in every other second.
 */
export function garbageOf(run: () => void): number {
  const left = new Float64Array(SECONDS);
  for (let second = 0; second < SECONDS; second++) {
    const cost = costOfLooking();
    const before = heapUsed();
    for (let i = 0; i < SECOND; i++) run();
    const grown = heapUsed() - before - cost;
    left[second] = grown < 0 ? Infinity : grown / SECOND;
  }
  return left.sort()[SECONDS / 2];
}
