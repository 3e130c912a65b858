/** How soon a shooter's next shot may go. */

import { audio } from "../../audio/index.js";
import { now } from "../../core/time/clock.js";
import type { WeaponFamily } from "../families.js";
import type { Shooter } from "../shooter.js";
import { playerShooter } from "../shooters.js";

/** The gun fires every third tick: counted, not timed, its rate never stutters. */
const CANNON_TICKS = 3;
/** The player's gun falls silent when so many ticks have brought no round, whyever the burst is over. */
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

let tick = 0;

/** Each tick. */
export function advanceTrigger(): void {
  tick++;
  if (tick - playerShooter.lastRoundTick === SILENT_TICKS) audio.stopCannon();
}

export function isWaiting({ lastRoundTick, lastFireTime }: Shooter, family: WeaponFamily): boolean {
  if (family === "cannon") return tick - lastRoundTick < CANNON_TICKS;
  return now() - lastFireTime < MISSILE_MS[family];
}

/** One wait for all weapons: a bomb right after a burst waits for its own time from the last round. */
export function startWait(shooter: Shooter, family: WeaponFamily): void {
  shooter.lastFireTime = now();
  if (family === "cannon") shooter.lastRoundTick = tick;
}
