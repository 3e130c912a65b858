/** The words that meet a landed jet; an airfield's landing ends with the tower's. */

import { say } from "../../audio/index.js";

/** After the touchdown, ms: the tower's words, and when nobody waits for them any longer. */
const TOWER_SPEAKS = 2000;
const TOWER_IS_DONE = 15_000;

let towerCall: Promise<void> = Promise.resolve();

export function daverWelcome(): void {
  say("welcome", { speaker: "daver", force: true });
}

/** Both run by the wall clock: a landing's end stops the sortie's own. */
export function towerWelcome(): void {
  towerCall = new Promise((resolve) => {
    setTimeout(() => say("landed", { speaker: "tower", force: true, onEnd: resolve }), TOWER_SPEAKS);
    setTimeout(resolve, TOWER_IS_DONE);
  });
}

/** Ends once the tower's welcome has been heard. */
export function towerDone(): Promise<void> {
  return towerCall;
}
