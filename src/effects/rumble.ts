/** Shakes every gamepad that can. */

/** Strong, low motor and weak, buzzing motor 0 to 1, milliseconds. A new rumble replaces the one that plays. */
export function rumble(strongMagnitude: number, weakMagnitude: number, duration: number): void {
  const pads = navigator.getGamepads();
  for (let i = 0; i < pads.length; i++) {
    // A pad may refuse or go away: flying goes on without the rumble.
    pads[i]?.vibrationActuator
      ?.playEffect("dual-rumble", { duration, strongMagnitude, weakMagnitude })
      .catch(() => {});
  }
}
