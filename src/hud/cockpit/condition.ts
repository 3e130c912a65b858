/** What the pilot must know first: the jet's damage, its fuel's warnings, and the cautions. */

import { gameState } from "../../core/campaign/game-state.js";
import { player } from "../../core/jet/player.js";
import type { Missile, Projectile } from "../../core/sortie/projectile.js";
import { projectiles } from "../../core/world/world-lists.js";
import { DAMAGE_STAGES } from "../../flight/damage/damage.js";
import { FEW } from "../flight/mfd/mfd-display.js";
import { bingoShare, jokerShare } from "../flight/throttle-gauge.js";
import type { Alarm } from "./page.js";

export interface Caution {
  text: string;
  look: Alarm;
}

export function damageState(): Caution {
  const { health, isCrashing } = player;
  if (isCrashing || health <= 0) return { text: "ENGINE OUT", look: "red" };
  if (health <= DAMAGE_STAGES.fire) return { text: "FIRE · RTB", look: "red" };
  if (health <= DAMAGE_STAGES.black) return { text: "HEAVY DAMAGE", look: "amber" };
  if (health <= DAMAGE_STAGES.light) return { text: "LIGHT DAMAGE", look: "amber" };
  return { text: "NO DAMAGE", look: "" };
}

export const fuelShare = (): number => (player.maxFuel ? Math.max(0, player.fuel) / player.maxFuel : 1);

export function fuelAlarm(): Alarm {
  const share = fuelShare();
  if (share < bingoShare()) return "red";
  return share < jokerShare() ? "amber" : "";
}

export function stockAlarm(count: number): Alarm {
  if (count === 0) return "red";
  return count < FEW ? "amber" : "";
}

/** An enemy missile that is after the jet. */
export function isComing(shot: Projectile): shot is Missile {
  return shot.type === "missile" && shot.isEnemy === true && shot.target === player && shot.lifespan > 0;
}

/** The most urgent kind first in each pair: only one of the two is ever said. */
export function cautions(): Caution[] {
  const { health, flares, chaff } = player;
  const found: Caution[] = [];
  const add = (text: string, look: Alarm): number => found.push({ text, look });
  if (health <= DAMAGE_STAGES.fire) add("ENG FIRE", "red");
  if (health <= DAMAGE_STAGES.black) add("HYD PRESS", "amber");
  else if (health <= DAMAGE_STAGES.light) add("AIRFRAME DMG", "amber");
  const fuel = fuelAlarm();
  if (fuel) add(fuel === "red" ? "BINGO FUEL" : "FUEL LOW", fuel);
  if (flares + chaff === 0) add("CM EMPTY", "red");
  else if (Math.min(flares, chaff) < FEW) add("CM LOW", "amber");
  if (projectiles.some(isComing)) add("MISSILE", "red");
  if (gameState.wingmanDown) add("R2 DOWN", "amber");
  return found;
}
