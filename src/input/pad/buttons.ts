/** Which of the gamepad's buttons are held, and which were pressed just now. */

import { PAD_ACTIONS, type PadAction } from "./actions.js";
import { bindValue } from "./binding.js";
import { pickPad } from "./pads.js";
import { type ProfileInUse, profileFor } from "./profiles.js";

/** From this value on a control counts as pressed. */
export const PRESSED = 0.5;

const BUTTON_ACTIONS = PAD_ACTIONS.filter(({ kind }) => kind === "button").map(({ key }) => key);
/** Held in the last frame, and pressed anew in this one. */
export const held = new Set<PadAction>();
export const pressedNow = new Set<PadAction>();

export function readButtons(pad: Gamepad, { bind, alt }: ProfileInUse): void {
  pressedNow.clear();
  for (const action of BUTTON_ACTIONS) {
    const isPressed = bindValue(pad, bind[action]) > PRESSED || bindValue(pad, alt[action]) > PRESSED;
    if (isPressed && !held.has(action)) pressedNow.add(action);
    if (isPressed) held.add(action);
    else held.delete(action);
  }
}

/** The buttons held now do not act: they closed the setup screen. */
export function settlePad(): void {
  held.clear();
  const pad = pickPad();
  if (pad) readButtons(pad, profileFor(pad));
  pressedNow.clear();
}
