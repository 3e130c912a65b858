/** The words that meet a landed jet; an airfield's landing ends with the tower's. */

import { say } from "../../audio/index.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";

/** After the touchdown, ms: the tower's words, while the jet still rolls, and when nobody waits for them any longer. */
const TOWER_SPEAKS = 2000;
const TOWER_IS_DONE = 15_000;

let towerCall: Promise<void> = Promise.resolve();

export function daverWelcome(): void {
  say("welcome", { speaker: "daver", force: true });
}

export function towerWelcome(): void {
  towerCall = new Promise((resolve) => {
    laterInSortie(TOWER_SPEAKS, () => say("landed", { speaker: "tower", force: true, onEnd: resolve }));
    // By the wall clock: a landing's end stops the sortie's own.
    setTimeout(resolve, TOWER_IS_DONE);
  });
}

/** Ends once the tower's welcome has been heard. */
export function towerDone(): Promise<void> {
  return towerCall;
}
