/** Styles the HUD's lock text, which fire control words and places: green and flashing, or bright and steady. */

import { now } from "../../core/time/clock.js";
import { type HUD, hud } from "../../hud/index.js";
import { hasRounds } from "../../weapons/index.js";

const NO_TARGET = "NO TARGET";
/** "NO TARGET" shows for 600 ms of every second. */
const FLASH_MS = 1000;
const SHOWN_MS = 600;

/**
 * Null equals neither state, so the first draw with a HUD sets the style; after that only a switch
 * between the two states does, and the texts are not restyled each frame.
 */
let styledFor: boolean | null = null;

function style(
  { missileTargetText, missileTargetTextGlow1, missileTargetTextGlow2 }: HUD,
  fires: boolean,
): void {
  for (const text of [missileTargetText, missileTargetTextGlow1, missileTargetTextGlow2]) {
    text.style.fontSize = fires ? 22 : 15;
    text.style.fontWeight = fires ? "bold" : "normal";
  }
  missileTargetText.style.fill = fires ? 0xffffff : 0x00ff00;
  missileTargetTextGlow1.alpha = 0.3;
  missileTargetTextGlow2.alpha = 0.55;
}

export function drawLockText(): void {
  if (!hud) return;
  const { missileTargetText, missileTargetTextGlow1, missileTargetTextGlow2 } = hud;
  const fires = missileTargetText.text !== NO_TARGET;
  if (fires !== styledFor) {
    styledFor = fires;
    style(hud, fires);
  }
  if (fires) {
    missileTargetText.alpha = 1;
    // With a round left the glows keep the visibility they came with; without one the text and
    // both glows are hidden.
    if (hasRounds()) return;
    missileTargetText.visible = false;
  } else {
    // At 2300 ms the remainder is 300 and the text shows; at 2700 it is 700 and the text is gone.
    missileTargetText.alpha = now() % FLASH_MS < SHOWN_MS ? 1 : 0;
  }
  missileTargetTextGlow1.visible = false;
  missileTargetTextGlow2.visible = false;
}
