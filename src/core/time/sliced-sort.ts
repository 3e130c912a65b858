/** Sorts long lists over several frames: ten thousands of items take a whole frame at once. */

import type { Work } from "./time-sliced-job.js";

/** Items moved between two looks at the clock. */
const ITEMS_PER_UNIT = 1024;

/**
 * Puts numbers that stand for things into the order of their things' scores, the highest first, equal ones as they came.
 * `score_i` is read at each number; `work` is as long as `order`.
 */
export function* sortByScore(order: Int32Array, score_i: Float64Array, work: Int32Array): Work {
  const { length } = order;
  let from = order;
  let to = work;
  for (let run = 1; run < length; run *= 2) {
    for (let start = 0; start < length; start += 2 * run) {
      const middle = Math.min(length, start + run);
      const end = Math.min(length, middle + run);
      let a = start;
      let b = middle;
      for (let i = start; i < end; i++) {
        const isFromB = a === middle || (b < end && score_i[from[b]] > score_i[from[a]]);
        to[i] = isFromB ? from[b++] : from[a++];
        if (i % ITEMS_PER_UNIT === 0) yield "go on";
      }
    }
    [from, to] = [to, from];
  }
  if (from !== order) order.set(from);
}
