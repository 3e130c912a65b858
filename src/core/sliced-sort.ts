/** Sorts long lists over several frames: ten thousands of items take a whole frame at once. */

import type { WorkUnit } from "./time-sliced-job.js";

type Compare<T> = (a: T, b: T) => number;

/** Items sorted between two looks at the clock. */
const RUN = 1024;

/** The items in order, equal ones as they came: what `Array.sort` gives, in small units of work. */
export function* sortedInSlices<T>(items: readonly T[], compare: Compare<T>): Generator<WorkUnit, T[], void> {
  let runs: T[][] = [];
  for (let from = 0; from < items.length; from += RUN) {
    runs.push(items.slice(from, from + RUN).sort(compare));
    yield "go on";
  }
  while (runs.length > 1) {
    const longer: T[][] = [];
    for (let i = 0; i < runs.length; i += 2) {
      longer.push(i + 1 < runs.length ? yield* merge(runs[i], runs[i + 1], compare) : runs[i]);
    }
    runs = longer;
  }
  return runs[0] ?? [];
}

function* merge<T>(a: readonly T[], b: readonly T[], compare: Compare<T>): Generator<WorkUnit, T[], void> {
  const merged: T[] = [];
  let i = 0;
  let k = 0;
  while (i < a.length || k < b.length) {
    const isFromB = i === a.length || (k < b.length && compare(b[k], a[i]) < 0);
    merged.push(isFromB ? b[k++] : a[i++]);
    if (merged.length % RUN === 0) yield "go on";
  }
  return merged;
}
