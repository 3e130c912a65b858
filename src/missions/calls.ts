/**
 * What side missions say and show. What is to come later waits while the game is paused, and dies with the next offer.
 * Whoever has lost his jet hears and reads nothing more of them: a tasking goes on to its end without him.
 */

import { say } from "../audio/index.js";
import type { SayOptions } from "../audio/sound-records.js";
import { isJetLost } from "../core/jet/player.js";
import { isWingmanUp } from "../core/sortie/wingman.js";
import { laterInSortie } from "../core/time/sortie-waits.js";
import { showBanner } from "../hud/index.js";

let epoch = 0;

/** A new offer makes whatever an older one had still to say pointless. */
export function silenceOlder(): void {
  epoch++;
}

export function later(ms: number, run: () => void): void {
  const begun = epoch;
  laterInSortie(ms, () => {
    if (begun === epoch) run();
  });
}

export function banner(title: string, lines: readonly string[], ms: number): void {
  if (!isJetLost()) showBanner(title, lines, ms);
}

function call(event: string, options: SayOptions): void {
  if (!isJetLost()) say(event, { force: true, ...options });
}

export const magic = (event: string, options: SayOptions = {}): void =>
  call(event, { speaker: "magic", ...options });

/** `maxWait`: so many seconds for the radio to be free. */
export const speak = (speaker: string, event: string, maxWait: number, options: SayOptions = {}): void =>
  call(event, { speaker, maxWait, ...options });

/** The wingman, while she is up. */
export function sabre(event: string, maxWait: number): void {
  if (isWingmanUp()) speak("sabre", event, maxWait);
}

const COUNTS = ["", "one", "two", "three"];

/** So many are left. */
export function callRemaining(left: number): void {
  const dir = COUNTS[left];
  if (dir) magic("msn_remaining", { dir });
}
