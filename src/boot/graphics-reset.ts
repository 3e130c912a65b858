/**
 * A driver that resets, or a computer that wakes up, can take everything from the graphics card. The land's pictures are
 * kept nowhere else, so the game then starts anew. The sortie ends as from the pause, with everything it achieved saved.
 */

import { returnHomeAtOnce } from "../campaign/index.js";
import { isGameRunning } from "../core/run-flags.js";
import { canvas } from "../core/screen/renderer.js";
import { wait } from "../core/time/waits.js";
import { showNotice } from "../hud/index.js";

/** Tells the next start of the page why it came. */
const RESET_KEY = "graphicsReset";
/** The card is mostly back by now; a start without it would say that the game cannot draw, ms. */
const LONGEST_WAIT = 5000;

async function startAnew(): Promise<void> {
  const isBack = new Promise((done) => canvas.addEventListener("webglcontextrestored", done, { once: true }));
  if (isGameRunning) returnHomeAtOnce();
  showNotice("The graphics card was reset. The game starts again in a moment.");
  sessionStorage.setItem(RESET_KEY, "");
  await Promise.race([isBack, wait(LONGEST_WAIT)]);
  location.reload();
}

/** Once at boot. */
export function watchGraphicsCard(): void {
  canvas.addEventListener("webglcontextlost", startAnew, { once: true });
}

/** Says why the title is up again, to a player who was somewhere else. */
export function explainReset(): void {
  if (sessionStorage.getItem(RESET_KEY) === null) return;
  sessionStorage.removeItem(RESET_KEY);
  showNotice(
    "The graphics card was reset, so the game had to start again. Your campaigns are under Load Game.",
  );
}
