/** A wait that can be held where it is: for what a player reads or hears, while he can't see it. */

import { now } from "./clock.js";

export interface Countdown {
  /** What its end brings; null while it counts to nothing. */
  end: (() => void) | null;
  /** Milliseconds that were left when it last went on, and when that was. */
  left: number;
  since: number;
  isHeld: boolean;
  timer?: ReturnType<typeof setTimeout>;
}

export function newCountdown(): Countdown {
  return { end: null, left: 0, since: 0, isHeld: false };
}

function goOn(countdown: Countdown): void {
  countdown.since = now();
  countdown.timer = setTimeout(() => {
    const { end } = countdown;
    countdown.end = null;
    end?.();
  }, countdown.left);
}

/** Counts anew, in place of what it counted to before; if it is held, once it is let go. */
export function countDown(countdown: Countdown, ms: number, end: () => void): void {
  stopCounting(countdown);
  Object.assign(countdown, { left: ms, end });
  if (!countdown.isHeld) goOn(countdown);
}

export function stopCounting(countdown: Countdown): void {
  clearTimeout(countdown.timer);
  countdown.end = null;
}

/** Milliseconds until its end. */
export function countLeft({ end, left, since, isHeld }: Countdown): number {
  if (!end) return 0;
  return isHeld ? left : Math.max(0, left - (now() - since));
}

/** Holds it, or lets it go on. */
export function holdCount(countdown: Countdown, isHeld: boolean): void {
  if (isHeld === countdown.isHeld) return;
  countdown.left = countLeft(countdown);
  countdown.isHeld = isHeld;
  clearTimeout(countdown.timer);
  if (!isHeld && countdown.end) goOn(countdown);
}
