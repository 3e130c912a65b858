/** Her shots at the ground that have yet to show what they did: she owns up to those that did nothing. */

import type { Projectile } from "../../core/sortie/projectile.js";
import { warTime } from "../../core/time/clock.js";
import { projectiles } from "../../core/world/world-lists.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { tell } from "./radio.js";

/** From the shot's end to the verdict, ms: the blast and a cluster's bomblets come first. */
const SETTLED = 1500;

interface Shot {
  shot: Projectile;
  target: WorldTarget;
  /** The target's health at the launch. */
  health: number;
  /** When the shot was gone, ms; null while it flies. */
  goneAt: number | null;
}

let shots: Shot[] = [];

export function forgetShots(): void {
  shots = [];
}

export function awaitVerdict(shot: Projectile, target: WorldTarget): void {
  shots.push({ shot, target, health: target.health, goneAt: null });
}

/** Each tick. */
export function judgeShots(): void {
  for (let i = shots.length - 1; i >= 0; i--) {
    const { shot, target, health, goneAt } = shots[i];
    if (goneAt === null) {
      if (!projectiles.includes(shot)) shots[i].goneAt = warTime();
      continue;
    }
    if (warTime() - goneAt <= SETTLED) continue;
    shots.splice(i, 1);
    if (target.alive && target.health >= health - 1) tell("bda_miss", { cooldown: 8 });
  }
}
