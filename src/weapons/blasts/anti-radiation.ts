/** An anti-radiation missile blinds a warship and destroys any other radar or launcher. */

import { radarHitOn } from "../../core/world/target-kinds.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { killTarget } from "./kill.js";

const SHIP_DAMAGE = 150;

/** True when the hit is dealt with; false for a target without a radar. */
export function harmHit(target: WorldTarget): boolean {
  const hit = radarHitOn(target);
  if (hit === "blinds") {
    target.samDown = true;
    target.health = Math.max(1, target.health - SHIP_DAMAGE);
  } else if (hit === "kills" && target.alive) killTarget(target);
  return hit !== null;
}
