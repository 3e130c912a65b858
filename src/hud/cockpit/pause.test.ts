import assert from "node:assert/strict";
import { test } from "node:test";
import { isPaused, setGameRunning } from "../../core/run-flags.js";
import { pageElement } from "../../core/screen/page.js";
import { setClock } from "../../core/time/clock.js";
import { showBanner } from "../banner/banner.js";
import { hideDialogue, holdFlight, holdUnseenFlight } from "./pause.js";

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

test("a message over the flight can still be read after a pause", (t) => {
  t.mock.timers.enable({ apis: ["setTimeout"] });
  let time = 0;
  setClock(() => time);
  t.after(() => setClock());
  const showsAfter = (ms: number): boolean => {
    time += ms;
    t.mock.timers.tick(ms);
    return pageElement("hudBanner").classList.contains("show");
  };
  setGameRunning(true);
  showBanner("VAMPIRE", [], 4000);
  assert.ok(showsAfter(1000));
  holdFlight();
  showsAfter(60_000);
  hideDialogue();
  assert.ok(showsAfter(2900));
  assert.ok(!showsAfter(200));
  setGameRunning(false);
});
