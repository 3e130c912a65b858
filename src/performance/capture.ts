/**
 * Performance captures, seen from the game. The shell takes them: it asks the page for the moment, takes a picture,
 * waits until the frames after the moment have been recorded, and writes the page's report beside the picture.
 */

import { gameState } from "../core/campaign/game-state.js";
import { isPaused } from "../core/run-flags.js";
import { inDesktopShell } from "../core/screen/desktop-shell.js";
import { makeElement } from "../core/screen/page.js";
import { app, canvas } from "../core/screen/renderer.js";
import { now } from "../core/time/clock.js";
import { padTraceDump } from "../input/index.js";
import { framesBetween, lastFrameTime } from "./frame-record.js";
import { type CaptureMark, frameReport } from "./frame-report.js";

const BEFORE_MARK = 10_000;
const AFTER_MARK = 3000;
const NOTICE_MS = 3000;
/** The shell reads the page's console lines; this one asks for a capture. */
const REQUEST_LINE = "__Q71_PERF_CAPTURE__";

/** Only the game's own window can take captures. */
export function perfRequest(): void {
  if (inDesktopShell) console.log(REQUEST_LINE);
}

/** The moment of a capture. A paused game's last frame is uncovered for the picture. */
function perfMark(): CaptureMark {
  const last = lastFrameTime();
  if (!isPaused || last === null) return { t: now(), paused: false };
  // The pause took the HUD and the jet out of the picture beyond its canopy.
  app.render();
  document.body.classList.add("perf-shot");
  return { t: last + 1, paused: true };
}

function perfShotDone(): void {
  document.body.classList.remove("perf-shot");
}

function perfDump(mark: CaptureMark): string {
  const report = frameReport(framesBetween(mark.t - BEFORE_MARK, mark.t + AFTER_MARK), mark, {
    takenAt: new Date().toISOString(),
    seed: gameState.seed,
    mission: gameState.mission,
    screen: [innerWidth, innerHeight],
    pixelRatio: devicePixelRatio,
    canvas: [canvas.width, canvas.height],
  });
  const controllerTrace = padTraceDump(mark.t);
  return controllerTrace ? `${report}\n${controllerTrace}\n` : report;
}

function perfSaved(name: string): void {
  const notice = makeElement("div", "perf-notice", `PERF CAPTURE SAVED  ${name}`);
  document.getElementById("gameFrame")?.append(notice);
  setTimeout(() => notice.remove(), NOTICE_MS);
}

/** The shell finds these by name. */
export function publishCaptureHooks(): void {
  Object.assign(globalThis, { perfMark, perfShotDone, perfDump, perfSaved });
}
