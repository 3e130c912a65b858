/** Keeps what is sent to the graphics card at its own pace: a card that still draws holds up whoever sends it more. */

import { app } from "../../core/screen/renderer.js";
import { now } from "../../core/time/clock.js";

/** A card that is always late gets its ground too: after so long it is asked no longer, ms. */
const PATIENCE = 60;

/** Something was sent, and the card has not told yet that it is done with it. */
let isAwaited = false;
/** The card passes it after the frame in which something was sent. */
let mark: WebGLSync | null = null;
let sentAt = 0;

function placeMark(): void {
  // After a long frame the wait may be over, or the next one begun.
  if (!isAwaited || mark) return;
  const { gl } = app.renderer;
  mark = gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0);
  gl.flush();
}

/** Call it with everything that is sent. */
export function markSent(): void {
  if (isAwaited) return;
  isAwaited = true;
  sentAt = now();
  // The frame at hand is still to be drawn.
  setTimeout(placeMark);
}

/** Once a frame: true when the card has taken in what was sent last, and drawn that frame. */
export function isCardReady(): boolean {
  if (!isAwaited) return true;
  const { gl } = app.renderer;
  const isPassed = mark !== null && gl.getSyncParameter(mark, gl.SYNC_STATUS) === gl.SIGNALED;
  if (!isPassed && now() - sentAt < PATIENCE) return false;
  gl.deleteSync(mark);
  mark = null;
  isAwaited = false;
  return true;
}
