/** What the player can do while a scene plays: bring the next line, or skip the rest. Nothing else hears the controls. */

import { pageElement } from "../../../core/screen/page.js";

interface SceneActions {
  next(): void;
  skip(): void;
}

const KEYS: Readonly<Record<string, keyof SceneActions>> = {
  Escape: "skip",
  " ": "next",
  Enter: "next",
  ArrowRight: "next",
};
/** The pad's A, B and Start. */
const BUTTONS: readonly (readonly [button: number, action: keyof SceneActions])[] = [
  [0, "next"],
  [1, "skip"],
  [9, "skip"],
];

let actions: SceneActions | null = null;
/** The pad's buttons that were down at the last look; null before the first, which only notes them. */
let downBefore: readonly boolean[] | null = null;

function pressKey(event: KeyboardEvent): void {
  event.stopImmediatePropagation();
  // Alt+F4 closes the window, as it does everywhere, and a Mac's command key leaves or hides the game.
  if (event.altKey || event.metaKey) return;
  event.preventDefault();
  const action = KEYS[event.key];
  if (action && !event.repeat) actions?.[action]();
}

function click(event: MouseEvent): void {
  actions?.[event.target === pageElement("sp-skip") ? "skip" : "next"]();
}

export function listenToPlayer(to: SceneActions): void {
  stopListening();
  actions = to;
  downBefore = null;
  addEventListener("keydown", pressKey, { capture: true });
  pageElement("scenePlayer").addEventListener("click", click);
}

export function stopListening(): void {
  actions = null;
  removeEventListener("keydown", pressKey, { capture: true });
  pageElement("scenePlayer").removeEventListener("click", click);
}

/**
 * Each frame, with the pad that everything else listens to; true while a scene plays, which takes all its buttons. A pad
 * only appears with its first press, so a look without one counts too: that press is meant for the scene.
 */
export function readScenePad(pad: Gamepad | null): boolean {
  if (!actions) return false;
  const down = pad?.buttons.map(({ pressed }) => pressed) ?? [];
  const before = downBefore;
  downBefore = down;
  if (before)
    for (const [button, action] of BUTTONS) if (down[button] && !before[button]) actions?.[action]();
  return true;
}
