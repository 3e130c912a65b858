/**
 * What a sortie sets for later: the return after a crash, a banner after a victory. Its waits count in ticks, so
 * they hold while the game is paused, and they go with their sortie when it is left.
 */

import { timeStep } from "../constants.js";

interface Wait {
  ticks: number;
  run: () => void;
}

let waits: Wait[] = [];

/** Runs something once this much of the sortie's time has passed. */
export function laterInSortie(ms: number, run: () => void): void {
  waits.push({ ticks: Math.round(ms / timeStep), run });
}

export function updateSortieWaits(): void {
  if (waits.length === 0) return;
  const due = waits.filter((wait) => --wait.ticks <= 0);
  if (due.length === 0) return;
  waits = waits.filter((wait) => wait.ticks > 0);
  for (const wait of due) wait.run();
}

/** A new sortie owes nothing to the last one. */
export function forgetSortieWaits(): void {
  waits = [];
}
