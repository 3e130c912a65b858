/** How soon a shooter's next shot may go. */

import { audio } from "../../audio/index.js";
import type { Weapon } from "../../core/arsenal/weapon.js";
import { warTime } from "../../core/time/clock.js";
import type { Shooter } from "../shooter.js";
import { playerShooter } from "../shooters.js";

/** The gun fires every third tick: counted, not timed, its rate never stutters. */
const CANNON_TICKS = 3;
/** The player's gun falls silent when so many ticks have brought no round, whyever the burst is over. */
const SILENT_TICKS = 2 * CANNON_TICKS;
const BOMB_MS = 2000;
const MISSILE_MS = 1500;
const AIR_MISSILE_MS = 1000;

function waitMs({ family, madeFor }: Weapon): number {
  if (family !== "missile") return BOMB_MS;
  return madeFor === "aircraft" ? AIR_MISSILE_MS : MISSILE_MS;
}

let tick = 0;

/** Each tick. */
export function advanceTrigger(): void {
  tick++;
  if (tick - playerShooter.lastRoundTick === SILENT_TICKS) audio.stopCannon();
}

export function isWaiting({ lastRoundTick, lastFireTime }: Shooter, weapon: Weapon): boolean {
  if (weapon.family === "cannon") return tick - lastRoundTick < CANNON_TICKS;
  return warTime() - lastFireTime < waitMs(weapon);
}

/** One wait for all weapons: a bomb right after a burst waits for its own time from the last round. */
export function startWait(shooter: Shooter, weapon: Weapon): void {
  shooter.lastFireTime = warTime();
  if (weapon.family === "cannon") shooter.lastRoundTick = tick;
}
