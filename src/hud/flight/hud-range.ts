/** How far the navigation map and the warning receiver look: one button of keyboard and gamepad steps through it. */

import { audio } from "../../audio/index.js";

/** Factors on the displays' 10 miles. */
export const RANGES = [2, 1, 0.5] as const;

let step = 0;

export function hudRangeFactor(): number {
  return RANGES[step];
}

export function cycleHudRange(): void {
  step = (step + 1) % RANGES.length;
  audio.playOneShot("switch", 0.6);
}
