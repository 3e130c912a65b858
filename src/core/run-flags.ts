/** The flags of the running program. Read them directly; only their setters change them. */

import { turnBetween } from "./geometry.js";

/** A sortie flies. */
export let isGameRunning = false;
export function setGameRunning(value: boolean): void {
  isGameRunning = value;
  // A new sortie begins in a world of its own.
  if (value) hasLanded = false;
}

/** The jet has landed and is saved: until the screen is black the world goes on round it, but nobody fights. */
export let hasLanded = false;
export function setLanded(value: boolean): void {
  hasLanded = value;
}

/** The game is held. */
export let isPaused = false;
export function setPaused(value: boolean): void {
  isPaused = value;
}

/** The pause dialogue is up. */
export let dialogueActive = false;
export function setDialogueActive(value: boolean): void {
  dialogueActive = value;
}

/** Where the drawn frame lies between the last two physics ticks, 0 to 1. */
export let interpolationAlpha = 0;
export function setInterpolationAlpha(value: number): void {
  interpolationAlpha = value;
}

/** From the last tick's value to this one's, as far as the frame lies between them. */
export function betweenTicks(before: number, after: number): number {
  return before + (after - before) * interpolationAlpha;
}

/** The same for a heading, the short way round: a little below 0 or above 360 degrees where that crosses north. */
export function headingBetweenTicks(before: number, after: number): number {
  return before + turnBetween(before, after) * interpolationAlpha;
}
