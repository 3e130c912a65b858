/** Her voice on the radio. She always answers; what she tells unasked waits for a quiet moment or stays unsaid. */

import { say } from "../../audio/index.js";
import type { SayOptions } from "../../audio/sound-records.js";
import { warTime } from "../../core/time/clock.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";

/** After anything that she says, routine news waits so long, ms. */
const ROOM = 7000;
/** News as urgent as this is told at once. */
const URGENT = 2;

let spokeAt = Number.NEGATIVE_INFINITY;

function speak(event: string, options: SayOptions): boolean {
  const line = say(event, options);
  if (line) spokeAt = warTime();
  return line !== null;
}

/** An answer, or what the lead must hear: it doesn't wait behind anybody's routine. */
export function answer(event: string, options: SayOptions = {}): void {
  speak(event, { priority: URGENT, ...options, force: true });
}

/** She has been quiet for long enough, ms, to tell something. */
export function hasRoom(quiet = ROOM): boolean {
  return warTime() - spokeAt >= quiet;
}

/** News: never in the words of the last minute, and unless it is urgent not on the heels of her last call. */
export function tell(event: string, options: SayOptions = {}): boolean {
  const isUrgent = (options.priority ?? 1) >= URGENT;
  return (isUrgent || hasRoom()) && speak(event, { ...options, fresh: true });
}

/** What is due in a moment is said only if it is then still true. */
export function answerLater(
  ms: number,
  event: string,
  isTrue: () => boolean,
  options: SayOptions = {},
): void {
  laterInSortie(ms, () => {
    if (isTrue()) answer(event, options);
  });
}
