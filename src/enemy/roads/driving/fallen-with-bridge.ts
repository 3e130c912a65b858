/** Whoever is on a bridge when it falls goes down with it. */

import { isLandUnit } from "../../../core/world/target-kinds.js";
import { worldTargets } from "../../../core/world/world-lists.js";
import type { BridgeTarget } from "../../../core/world/world-target.js";
import { killTarget } from "../../../weapons/index.js";

/** Beside the deck's edge, world units. */
const BESIDE = 20;

export function dropWithBridge({ ax, ay, bx, by, hw }: BridgeTarget): void {
  const dx = bx - ax;
  const dy = by - ay;
  const length = Math.hypot(dx, dy) || 1;
  // Each kill may change the list.
  const onDeck = worldTargets.filter((target) => {
    const { alive, x, y } = target;
    if (!alive || !isLandUnit(target)) return false;
    const along = ((x - ax) * dx + (y - ay) * dy) / length ** 2;
    const beside = Math.abs((x - ax) * dy - (y - ay) * dx) / length;
    return along >= 0 && along <= 1 && beside < hw + BESIDE;
  });
  onDeck.forEach(killTarget);
}
