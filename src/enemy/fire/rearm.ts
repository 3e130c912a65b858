/** How an ammunition store helps the guns and launchers round it. */

import type { WorldTarget } from "../../core/world/world-target.js";

/** The part that holds a store's ammunition. */
export const IGLOO = "ammo_igloo";
/** While its ammunition lasts, an island's enemies reload in this share of the time. */
export const REARM_FAST = 0.7;

/** The factor on a gun's or launcher's reload time. */
export function rearm(target: WorldTarget): number {
  const parts = target.ammoDump?.parts;
  if (parts) for (const part of parts) if (part.alive && part.part === IGLOO) return REARM_FAST;
  return 1;
}
