/** Which of the connected gamepads flies the jet: the last one on which a button was pressed. */

import { hasStoredProfile } from "./profiles.js";
import { tracePad } from "./trace.js";

let activeIndex: number | null = null;

/** Without a pad the browser is asked this seldom, in frames: each answer of it is a new list. */
const LOOK_EVERY = 60;
let hasPads = false;
let looks = 0;

/** How many buttons were down on each pad at the last look, by its index. */
const downBefore = new Map<number, number>();

/** A throttle's switch that stays on is pressed once, not all the time. */
function isPressedAnew({ index, buttons }: Gamepad): boolean {
  const down = buttons.reduce((count, { pressed }) => count + Number(pressed), 0);
  const isAnew = down > (downBefore.get(index) ?? 0);
  downBefore.set(index, down);
  return isAnew;
}

/** The pad in use now; null without one. */
export function pickPad(): Gamepad | null {
  if (!hasPads && ++looks % LOOK_EVERY !== 0) return null;
  const pads = navigator.getGamepads().filter((pad): pad is Gamepad => pad?.connected === true);
  hasPads = pads.length > 0;
  const [pressed] = pads.filter(isPressedAnew);
  if (pressed) activeIndex = pressed.index;
  const picked = pads.find((pad) => pad.index === activeIndex) ?? pads.find(hasStoredProfile) ?? pads[0];
  if (!picked) return null;
  tracePad(picked);
  return picked;
}

/** Starts listening for gamepads that come and go. */
export function listenToPads(): void {
  addEventListener("gamepadconnected", ({ gamepad: { index, id, mapping, axes, buttons } }) => {
    hasPads = true;
    console.log(
      `Gamepad ${index}: "${id}" mapping="${mapping}" axes=${axes.length} buttons=${buttons.length}`,
    );
  });
  addEventListener("gamepaddisconnected", ({ gamepad }) => {
    if (gamepad.index === activeIndex) activeIndex = null;
    downBefore.delete(gamepad.index);
  });
}
