/** Keeps the display awake for as long as a sortie runs: a pad's sticks and buttons alone don't. */

import { isGameRunning } from "../core/run-flags.js";

let lock: WakeLockSentinel | null = null;
let mayAsk = true;

async function ask(): Promise<void> {
  mayAsk = false;
  try {
    lock = await navigator.wakeLock.request("screen");
    // The browser takes it back while the window is minimised.
    lock.addEventListener("release", () => {
      lock = null;
    });
    mayAsk = true;
  } catch {
    // Refused, as on a laptop that saves its battery: asked no more, the display keeps its own rules.
  }
}

/** Once a frame. */
export function updateWakeLock(): void {
  if (isGameRunning === (lock !== null) || !mayAsk) return;
  if (lock) void lock.release();
  else if (document.visibilityState === "visible") void ask();
}
