/** Counts the memory that code leaves to be cleared away. It leaves less once it has run for a while: warm up well. */

/** Runs to a second: a tick or a frame each. */
const SECOND = 60;
const SECONDS = 30;
/** At least this much is cleared away at a time, bytes; a look at the memory now and then costs a few less than thought. */
const LEAST_COLLECTED = 100_000;

const heapUsed = (): number => process.memoryUsage().heapUsed;

/** What one look at the memory itself leaves there. */
function costOfLooking(): number {
  const before = heapUsed();
  return heapUsed() - before;
}

/**
 * Bytes that a run leaves: the median of half a minute's seconds, and infinite when memory has to be cleared away in every
 * other one of them.
 */
export function garbageOf(run: () => void): number {
  return medianOf((cost) => {
    const before = heapUsed();
    for (let i = 0; i < SECOND; i++) run();
    return heapUsed() - before - cost;
  });
}

/** The same for a run that needs something done before each time: what that leaves doesn't count. */
export function garbageAfter(ahead: () => void, run: () => void): number {
  return medianOf((cost) => {
    let grown = 0;
    for (let i = 0; i < SECOND; i++) {
      ahead();
      const before = heapUsed();
      run();
      grown += heapUsed() - before - cost;
    }
    return grown;
  });
}

/** `bytesOf` gives what a second's runs left, told what a look at the memory costs. */
function medianOf(bytesOf: (cost: number) => number): number {
  const left = new Float64Array(SECONDS);
  for (let second = 0; second < SECONDS; second++) {
    const grown = bytesOf(costOfLooking());
    left[second] = grown < -LEAST_COLLECTED ? Infinity : Math.max(0, grown / SECOND);
  }
  return left.sort()[SECONDS / 2];
}
