/** An anti-radiation missile blinds a warship and destroys any other radar or launcher. */

import type { CompoundPart, WorldTarget } from "../../core/world/world-target.js";
import { killTarget } from "./kill.js";

const SHIP_DAMAGE = 150;

/** True when the hit is dealt with; false for a target without a radar. */
export function harmHit(target: WorldTarget): boolean {
  if (target.type === "ship") {
    target.samDown = true;
    target.health = Math.max(1, target.health - SHIP_DAMAGE);
    return true;
  }
  const role = target.type === "part" ? (target as CompoundPart).role : null;
  if (target.type !== "sam" && role !== "radar" && role !== "sam") return false;
  if (target.alive) killTarget(target);
  return true;
}
