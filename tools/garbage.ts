/**
 * Counts what code leaves on the heap, to the byte. What the engine has not compiled for good yet makes an object for
 * every number that it works with, so a rare function needs minutes of play before it leaves nothing: warm up well.
 */

const STRETCH = 60;
const STRETCHES = 30;

const heapUsed = (): number => process.memoryUsage().heapUsed;

/** What one look at the heap itself leaves there. */
function costOfLooking(): number {
  const before = heapUsed();
  return heapUsed() - before;
}

/** Bytes that a run leaves: the median of half a minute's seconds, since in some of them the collector runs. */
export function garbageOf(run: () => void): number {
  const left = new Float64Array(STRETCHES);
  for (let stretch = 0; stretch < STRETCHES; stretch++) {
    const cost = costOfLooking();
    const before = heapUsed();
    for (let i = 0; i < STRETCH; i++) run();
    left[stretch] = (heapUsed() - before - cost) / STRETCH;
  }
  return left.sort()[STRETCHES / 2];
}
