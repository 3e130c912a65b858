/** Bombs on their way down. */

import { chance } from "../../core/chance.js";
import type { Bomb } from "../../core/sortie/projectile.js";
import { addParticle } from "../../effects/index.js";
import { openCanister } from "../blasts/cluster-bomb.js";
import { triggerImpact } from "../blasts/impact.js";
import { isCluster } from "../trigger/bomb-shots.js";

const SMOKE = { r: 200, g: 200, b: 200, a: 0.5 };

function trailSmoke({ x, y }: Bomb): void {
  const smoke = addParticle(x, y, 2 + 3 * chance(), 30);
  smoke.vx = chance() - 0.5;
  smoke.vy = chance() - 0.5;
  smoke.color = SMOKE;
  smoke.shrinkRate = 0.1;
}

/** One tick of a bomb; true once it is down. */
export function fallBomb(bomb: Bomb): boolean {
  const fallen = 1 - --bomb.lifespan / bomb.maxLifespan;
  const { guidedTo } = bomb;
  if (guidedTo?.alive) {
    bomb.targetX = guidedTo.x + (bomb.aimDX ?? 0);
    bomb.targetY = guidedTo.y + (bomb.aimDY ?? 0);
  } else bomb.guidedTo = null;
  bomb.x = bomb.startX + (bomb.targetX - bomb.startX) * fallen;
  bomb.y = bomb.startY + (bomb.targetY - bomb.startY) * fallen;
  if (!bomb.hasSplit && isCluster(bomb.name) && fallen >= 0.5) openCanister(bomb);
  if (bomb.lifespan > 0) {
    if (chance() < 0.5) trailSmoke(bomb);
    return false;
  }
  triggerImpact(bomb.x, bomb.y, bomb.name, bomb);
  return true;
}
