/** Music for calm flying: it comes after a while without enemies, and goes with the first one. */

import { audio } from "../../audio/index.js";
import { player } from "../../core/jet/player.js";

/** Ticks of calm before the music: 20 seconds. */
const CRUISE_CALM_TICKS = 20 * 60;
/** Seconds that it takes to come and to go. */
const CRUISE_IN = 10;
const CRUISE_OUT = 10;
/** Seconds in which a track that still plays makes room. */
const MAKE_ROOM = 1;

let contacts = 0;
let calmTicks = 0;
let isOn = false;
let isHeld = false;

/** The warning receiver's count of hostile things, each drawn frame. */
export function setRwrContacts(count: number): void {
  contacts = count;
}

/** A side mission holds the music off from its offer to its end. */
export function setCruiseHold(on: boolean): void {
  isHeld = on;
  if (on) calmTicks = 0;
}

/** At a new sortie; the music itself is the screen's to choose. */
export function resetCruiseMusic(): void {
  contacts = 0;
  calmTicks = 0;
  isOn = false;
}

export function updateCruiseMusic(): void {
  if (contacts > 0 || isHeld || player.isCrashing || player.ejected) {
    calmTicks = 0;
    if (!isOn) return;
    isOn = false;
    audio.setMusic(null, CRUISE_OUT);
  } else if (!isOn && ++calmTicks >= CRUISE_CALM_TICKS) {
    isOn = true;
    audio.setMusic("cruise", MAKE_ROOM, CRUISE_IN);
  }
}
