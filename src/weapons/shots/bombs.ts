/** Bombs on their way down. */

import { chance } from "../../core/chance.js";
import type { Bomb } from "../../core/sortie/projectile.js";
import { addParticle } from "../../effects/index.js";
import { groundLiftAt } from "../../world/index.js";
import { openCanister } from "../blasts/cluster-bomb.js";
import { triggerImpact } from "../blasts/impact.js";
import { isCluster } from "../trigger/bomb-shots.js";

/** Behind its middle, so that the smoke never hides the bomb, world units. */
const TAIL = 22;
const SMOKE = { r: 200, g: 200, b: 200, a: 0.5 };

/** The falling bomb as it is seen: in the air, and its shadow on the ground below. */
const drawn = { x: 0, y: 0, shadowY: 0 };

/** Every call fills the same record. */
export function bombInAir(bomb: Bomb): Readonly<typeof drawn> {
  const left = bomb.lifespan / bomb.maxLifespan;
  bomb.gLift ??= groundLiftAt(bomb.targetX, bomb.targetY);
  drawn.shadowY = bomb.y - bomb.gLift * (1 - left);
  drawn.x = bomb.x - bomb.dropX * left;
  drawn.y = drawn.shadowY - bomb.dropY * left;
  return drawn;
}

function trailSmoke(bomb: Bomb): void {
  const { x, y } = bombInAir(bomb);
  const heading = (bomb.heading * Math.PI) / 180;
  const tailX = x - Math.sin(heading) * TAIL;
  const tailY = y + Math.cos(heading) * TAIL;
  addParticle("smoke", {
    x: tailX,
    y: tailY,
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
