import assert from "node:assert/strict";
import { test } from "node:test";
import { isPaused, setGameRunning } from "../../core/run-flags.js";
import { hideDialogue, holdUnseenFlight } from "./pause.js";

test("a flight that nobody sees is held, also in a full screen, of which only the keyboard's way tells", () => {
  setGameRunning(true);
  for (const [hidden, fullscreen, focus, held] of [
    [true, false, false, true],
    [false, true, false, true],
    [false, true, true, false],
    // A window beside another one stays in view.
    [false, false, false, false],
  ]) {
    Object.assign(globalThis, { matchMedia: () => ({ matches: fullscreen }) });
    Object.assign(document, { hidden, hasFocus: () => focus });
    holdUnseenFlight();
    assert.equal(isPaused, held, `${hidden} ${fullscreen} ${focus}`);
    hideDialogue();
  }
  setGameRunning(false);
});
