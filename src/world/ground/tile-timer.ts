/**
 * Asks the graphics card how long it takes over the first tiles of ground, while the screen is still black. A card that
 * could not keep up with a fast jet then draws less, before anything stutters.
 */

import { easeForSlowCard } from "../../core/screen/drawing-quality.js";
import { app } from "../../core/screen/renderer.js";

/** The first tile also pays for what the driver puts off until then; the median of some tells the truth. */
const TILES_TIMED = 9;
const NS_PER_MS = 1e6;

/** The extension's own numbers. */
interface TimerExtension {
  TIME_ELAPSED_EXT: GLenum;
  GPU_DISJOINT_EXT: GLenum;
}

const running: WebGLQuery[] = [];
const times: number[] = [];
let isDone = false;

function timerExtension(): TimerExtension | null {
  return app.renderer.gl.getExtension("EXT_disjoint_timer_query_webgl2") as TimerExtension | null;
}

/** Draws a tile, and times it if the card's pace isn't known yet. */
export function drawTimed(draw: () => void): void {
  const timer = isDone || times.length + running.length >= TILES_TIMED ? null : timerExtension();
  if (!timer) {
    draw();
    return;
  }
  const { gl } = app.renderer;
  const query = gl.createQuery();
  gl.beginQuery(timer.TIME_ELAPSED_EXT, query);
  draw();
  gl.endQuery(timer.TIME_ELAPSED_EXT);
  running.push(query);
}

/** Once a frame: takes in what the card has told meanwhile. */
export function readTileTimes(): void {
  if (isDone || running.length === 0) return;
  const { gl } = app.renderer;
  while (running.length > 0 && gl.getQueryParameter(running[0], gl.QUERY_RESULT_AVAILABLE)) {
    const query = running.shift()!;
    times.push(gl.getQueryParameter(query, gl.QUERY_RESULT) / NS_PER_MS);
    gl.deleteQuery(query);
  }
  if (times.length < TILES_TIMED) return;
  isDone = true;
  // The card's clock was set back meanwhile, as when a laptop changes its pace: the times mean nothing.
  if (gl.getParameter(timerExtension()!.GPU_DISJOINT_EXT)) return;
  easeForSlowCard(times.sort((a, b) => a - b)[TILES_TIMED >> 1]);
}
