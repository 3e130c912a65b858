/** Which of the connected gamepads flies the jet and steers the menus: the one that was touched last. */

import { hasStoredProfile } from "./profiles.js";
import { tracePad } from "./trace.js";

let activeIndex: number | null = null;

/** Further than any worn stick rests from its middle. */
const PUSHED = 0.5;
/** How many buttons and sticks were moved on each pad at the last look, by its index. */
const movedBefore = new Map<number, number>();

/**
 * A throttle's switch that stays on is touched once, not all the time. What the levers of a pad without the standard
 * layout read says nothing: some rest at their ends.
 */
function isTouchedAnew({ index, mapping, buttons, axes }: Gamepad): boolean {
  let moved = buttons.reduce((count, { pressed }) => count + Number(pressed), 0);
  if (mapping === "standard") for (const axis of axes) moved += Number(Math.abs(axis) > PUSHED);
  const isAnew = moved > (movedBefore.get(index) ?? 0);
  movedBefore.set(index, moved);
  return isAnew;
}

/** The pad in use now; null without one. */
export function pickPad(): Gamepad | null {
  const pads = navigator.getGamepads().filter((pad): pad is Gamepad => pad?.connected === true);
  const [touched] = pads.filter(isTouchedAnew);
  if (touched) activeIndex = touched.index;
  const picked = pads.find((pad) => pad.index === activeIndex) ?? pads.find(hasStoredProfile) ?? pads[0];
  if (!picked) return null;
  tracePad(picked);
  return picked;
}

/** Starts listening for gamepads that come and go. */
export function listenToPads(): void {
  addEventListener("gamepadconnected", ({ gamepad: { index, id, mapping, axes, buttons } }) => {
    console.log(
      `Gamepad ${index}: "${id}" mapping="${mapping}" axes=${axes.length} buttons=${buttons.length}`,
    );
  });
  addEventListener("gamepaddisconnected", ({ gamepad }) => {
    if (gamepad.index === activeIndex) activeIndex = null;
    movedBefore.delete(gamepad.index);
  });
}
