/** Steps of the campaign that others already call and nobody has built yet. Each does what lets the game go on. */

import type { Island } from "../island.js";
import { setDialogueActive, setPaused } from "../run-flags.js";

// The campaign.
export function startNewGame(): void {}
/** After the end scene of missions 1 to 3. */
export function nextMission(): void {}

// Saves: with the takeoff point after a landing, without it after any other end.
export function saveGame(): void {}
export function saveProgress(): void {}

// The sortie.
/** The laptop's Start Sortie. */
export function launchSortie(): void {}
/** Makes a secured sector's airfield the next takeoff point; false when it cannot be. */
export function startAtSector(_island: Island | null): boolean {
  return false;
}
/** A crash is over: back to the laptop, or on Ace to the menu. */
export function crashReturn(): void {}
/** The pause's return to ship or base. */
export function returnHome(): void {}
/** Far out of the area: the same takeoff again. */
export function boundaryRelaunch(): void {}

// The pause.
export function showDialogue(_title: string, _message: string): void {
  setDialogueActive(true);
  setPaused(true);
}
export function hideDialogue(): void {
  setDialogueActive(false);
  setPaused(false);
}
