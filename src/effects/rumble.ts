/** Shakes every gamepad that can. */

/** Strong, low motor and weak, buzzing motor 0 to 1, milliseconds. A new rumble replaces the one that plays. */
export function rumble(strongMagnitude: number, weakMagnitude: number, duration: number): void {
  for (const pad of navigator.getGamepads()) {
    // A pad may refuse or go away: flying goes on without the rumble.
    pad?.vibrationActuator
      ?.playEffect("dual-rumble", { duration, strongMagnitude, weakMagnitude })
      .catch(() => {});
  }
}
