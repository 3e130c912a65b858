/** The game on a clock of its own, for tests of screens: every timer and frame comes in its order, and no time passes. */

import type { TestContext } from "node:test";
import { setClock } from "../../src/core/time/clock.js";

const FRAME_MS = 50;

let clock = 0;
let frames: FrameRequestCallback[] = [];

export function startClock(t: TestContext): void {
  t.mock.timers.enable({ apis: ["setTimeout", "Date"], now: 1e12 });
  setClock(() => clock);
  frames = [];
  globalThis.requestAnimationFrame = (frame) => frames.push(frame);
}

/** Lets the game run for a while: its frames, its timers, and what waits for them. */
export async function run(t: TestContext, ms: number): Promise<void> {
  for (let passed = 0; passed < ms; passed += FRAME_MS) {
    clock += FRAME_MS;
    t.mock.timers.tick(FRAME_MS);
    const due = frames;
    frames = [];
    for (const frame of due) frame(clock);
    await new Promise((resolve) => setImmediate(resolve));
  }
}
