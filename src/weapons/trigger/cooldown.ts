/** How soon the next shot may go. */

import { audio } from "../../audio/index.js";
import { player } from "../../core/jet/player.js";
import { now } from "../../core/time/clock.js";
import type { WeaponFamily } from "../families.js";

/** The gun fires every third tick: counted, not timed, its rate never stutters. */
const CANNON_TICKS = 3;
/** Its sound ends when so many ticks have brought no round, whyever the burst is over. */
const SILENT_TICKS = 2 * CANNON_TICKS;
const MISSILE_MS: Readonly<Record<Exclude<WeaponFamily, "cannon">, number>> = {
  "heat-seeker": 1000,
  "radar-missile": 1000,
  strike: 1500,
  "anti-radiation": 1500,
  jagm: 1500,
  "guided-bomb": 2000,
  "free-fall-bomb": 2000,
};

let ticksSinceRound = CANNON_TICKS;

/** Each tick. */
export function advanceTrigger(): void {
  ticksSinceRound++;
  if (ticksSinceRound === SILENT_TICKS) audio.stopCannon();
}

/** True when the weapon may fire now; the wait for the next shot of any weapon then begins. */
export function mayFire(family: WeaponFamily): boolean {
  if (family === "cannon") {
    if (ticksSinceRound < CANNON_TICKS) return false;
    ticksSinceRound = 0;
  } else if (now() - player.lastFireTime < MISSILE_MS[family]) return false;
  player.lastFireTime = now();
  return true;
}
