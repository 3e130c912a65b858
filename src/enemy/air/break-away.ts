/** How a fighter shakes off a missile: away from it on the afterburner, weaving from side to side. */

import { between, chance } from "../../core/chance.js";
import { AIR_TURN_K, speedTurnK } from "../../core/constants.js";
import { bearingTo, headingDiff, type Point, turnTowards } from "../../core/geometry.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { projectiles } from "../../core/world/world-lists.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { flyingSpeed } from "./speeds.js";

/** It turns this much harder than on patrol, and flies this far off straight away from the missile, degrees. */
const EVADE_HARD = 2.2;
const EVADE_OFF = 70;
/** Ticks on a side: at least, and up to so many more; the first is shorter. */
const WEAVE = { least: 48, more: 36 } as const;
const FIRST_WEAVE = { least: 30, more: 25 } as const;
/** It has come round to its side when it is this near to that heading, degrees. */
const ON_SIDE = 10;

/** The first of our missiles that comes for it. */
export function missileAfter(fighter: EnemyFighter): Missile | null {
  for (let i = 0; i < projectiles.length; i++) {
    const shot = projectiles[i];
    if (shot.type === "missile" && !shot.isEnemy && shot.target === fighter) return shot;
  }
  return null;
}

const ticksOnSide = ({ least, more }: typeof WEAVE | typeof FIRST_WEAVE): number =>
  Math.floor(between(least, least + more));

/** One tick of the turn away. It changes sides only once it has come round: who wavered on the way would meet the missile. */
export function breakAway(fighter: EnemyFighter, missile: Readonly<Point>): void {
  fighter.evade ??= { side: chance() < 0.5 ? 1 : -1, flip: ticksOnSide(FIRST_WEAVE) };
  const { evade } = fighter;
  const away = bearingTo(missile, fighter);
  const isOnSide = headingDiff(fighter.heading, away + EVADE_OFF * evade.side) < ON_SIDE;
  if (isOnSide && --evade.flip <= 0) {
    evade.side = evade.side === 1 ? -1 : 1;
    evade.flip = ticksOnSide(WEAVE);
  }
  const rate = EVADE_HARD * AIR_TURN_K * speedTurnK(flyingSpeed(fighter));
  turnTowards(fighter, away + EVADE_OFF * evade.side, rate);
}
