/** Calls that count an attack's way down, each once. */

import { PIXELS_PER_MILE } from "../core/constants.js";
import { banner, magic } from "./calls.js";
import type { RunningTasking } from "./tasking.js";

const WORDS: Readonly<Record<number, string>> = {
  40: "forty",
  30: "thirty",
  20: "twenty",
  10: "ten",
  5: "five",
};
const BANNER_MS = 2500;

/** The thresholds that have just been passed, miles. */
export function milesPassed({ calls }: RunningTasking, distance: number, miles: readonly number[]): number[] {
  const passed: number[] = [];
  for (const mile of miles) {
    if (distance > mile * PIXELS_PER_MILE || calls.has(`${mile} mi`)) continue;
    calls.add(`${mile} mi`);
    passed.push(mile);
  }
  return passed;
}

export function showRange(title: string, text: string): void {
  banner(title, [text], BANNER_MS);
}

export function callRange(event: string, mile: number): void {
  magic(event, { dir: WORDS[mile], maxWait: 8 });
}

/** True once for each call of a tasking. */
export function isFirst({ calls }: RunningTasking, call: string): boolean {
  if (calls.has(call)) return false;
  calls.add(call);
  return true;
}
