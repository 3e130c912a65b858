/** Waits for screens and scenes, by the window's own time. What a sortie waits for counts in ticks: `sortie-waits.ts`. */

import { isPaused } from "../run-flags.js";

export function wait(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}

/** How often a wait that a pause holds looks whether there is one, ms. */
const HOLD_CHECK = 100;

/** The same, but a pause holds it: for the radio, whose last words may outlast their sortie. */
export async function waitInPlay(ms: number): Promise<void> {
  for (let left = ms; left > 0; ) {
    const step = Math.min(left, HOLD_CHECK);
    await wait(step);
    if (!isPaused) left -= step;
  }
}

/** Resolves as the next frame begins. */
export function nextFrame(): Promise<void> {
  return new Promise((resolve) => requestAnimationFrame(() => resolve()));
}
