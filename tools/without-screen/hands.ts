/** The hands of a pilot without a screen: keys that he holds for as long as he wants something, or only taps. */

import { pressKey, releaseKey } from "./game-in-node.js";

const held = new Set<string>();

/** Presses a key or lets it go, unless it is so already. */
export function hold(key: string, isDown: boolean): void {
  if (held.has(key) === isDown) return;
  if (isDown) held.add(key);
  else held.delete(key);
  (isDown ? pressKey : releaseKey)(key);
}

export function tap(key: string): void {
  pressKey(key);
  releaseKey(key);
}

export function letGo(): void {
  for (const key of [...held]) hold(key, false);
}
