/** All ships and boats afloat: whoever steers looks at these few, and not at every target of the theatre. */

import { kindOf } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { Vessel } from "../../core/world/world-target.js";

export const hulls: Vessel[] = [];
/** Ticks since the program's start: hulls look at the coast by turns. */
export const seaTick = { count: 0 };

/** Ticks after which the list is made anew, and how many targets there were when it was. */
const LIST_EVERY = 30;
let listed = 0;

/** Once a tick, before any hull moves. */
export function vesselsTick(): void {
  seaTick.count++;
  if (seaTick.count % LIST_EVERY !== 0 && worldTargets.length === listed) return;
  listed = worldTargets.length;
  let afloat = 0;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (target.alive && kindOf(target).body === "hull") hulls[afloat++] = target as Vessel;
  }
  hulls.length = afloat;
}
