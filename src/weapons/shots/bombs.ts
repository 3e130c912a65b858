/** Bombs on their way down. */

import { chance } from "../../core/chance.js";
import { type Point, pointAlong } from "../../core/geometry.js";
import type { Bomb } from "../../core/sortie/projectile.js";
import { addParticle } from "../../effects/index.js";
import { groundLiftAt } from "../../world/index.js";
import { openCanister } from "../blasts/cluster-bomb.js";
import { triggerImpact } from "../blasts/impact.js";
import { isCluster } from "../trigger/bomb-shots.js";

/** Behind its middle, so that the smoke never hides the bomb, world units. */
const TAIL = 22;
const SMOKE = { r: 200, g: 200, b: 200, a: 0.5 };

/** Where a falling bomb is seen: in the air, with its shadow on the ground below. */
export function bombInAir(bomb: Bomb): Point & { shadowY: number } {
  const left = bomb.lifespan / bomb.maxLifespan;
  bomb.gLift ??= groundLiftAt(bomb.targetX, bomb.targetY);
  const shadowY = bomb.y - bomb.gLift * (1 - left);
  return { x: bomb.x - bomb.dropX * left, y: shadowY - bomb.dropY * left, shadowY };
}

function trailSmoke(bomb: Bomb): void {
  const { x, y } = bombInAir(bomb);
  const tail = pointAlong({ x, y }, bomb.heading, -TAIL);
  addParticle("smoke", {
    x: tail.x,
    y: tail.y,
    size: 1 + 2 * chance(),
    lifespan: 30,
    vx: chance() - 0.5,
    vy: chance() - 0.5,
    color: SMOKE,
    shrinkRate: 0.1,
  });
}

/** One tick of a bomb; true once it is down. */
export function fallBomb(bomb: Bomb): boolean {
  const fallen = 1 - --bomb.lifespan / bomb.maxLifespan;
  const { guidedTo } = bomb;
  if (guidedTo?.alive) {
    bomb.targetX = guidedTo.x;
    bomb.targetY = guidedTo.y;
  } else bomb.guidedTo = null;
  bomb.x = bomb.startX + (bomb.targetX - bomb.startX) * fallen;
  bomb.y = bomb.startY + (bomb.targetY - bomb.startY) * fallen;
  if (!bomb.hasSplit && isCluster(bomb.name) && fallen >= 0.5) openCanister(bomb, bombInAir(bomb));
  if (bomb.lifespan > 0) {
    if (chance() < 0.5) trailSmoke(bomb);
    return false;
  }
  triggerImpact(bomb, bomb.name, { bomb });
  return true;
}
