/** Heavy work cut into frames. */

import { now } from "./clock.js";

export interface TimeSlicedJob {
  /** Works until `budgetMs` have passed, overrunning by one unit of work at most; true once finished. */
  step(budgetMs?: number): boolean;
}

/** What a unit of work says when it ends: go on while there is time, or leave the rest of the frame alone. */
export type WorkUnit = "go on" | "rest";

/** Work that yields after every unit. */
export type Work = Generator<WorkUnit, void, void>;

/** Milliseconds a step takes unless told otherwise. */
const DEFAULT_BUDGET = 4;

/** Turns work into a job. A heavy unit says "rest", so that no frame pays for two of them. */
export function slicedJob(work: Work): TimeSlicedJob {
  return {
    step(budgetMs = DEFAULT_BUDGET) {
      const end = now() + budgetMs;
      for (;;) {
        const unit = work.next();
        if (unit.done) return true;
        if (unit.value === "rest" || now() >= end) return false;
      }
    },
  };
}

/** Does all of a piece of work at once, whatever it takes. */
export function finishNow<T>(work: Generator<WorkUnit, T>): T {
  for (;;) {
    const unit = work.next();
    if (unit.done) return unit.value;
  }
}
