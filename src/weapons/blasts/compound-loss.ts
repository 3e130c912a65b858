/** How compounds fall: with their last part. */

import { gameState } from "../../core/campaign/game-state.js";
import type { CompoundPart } from "../../core/world/world-target.js";
import { IGLOO } from "../../enemy/fire/rearm.js";
import { blowIgloo } from "./igloo-chains.js";

/** What a part's loss does to its compound. The part is already marked dead. */
export function partDestroyed(part: CompoundPart): void {
  const { compound } = part;
  if (!compound.alive) return;
  if (part.part === IGLOO) blowIgloo(part);
  if (compound.parts.some((other) => other.alive)) return;
  compound.alive = false;
  compound.health = 0;
  if (!gameState.destroyedTargets.includes(compound.id)) gameState.destroyedTargets.push(compound.id);
}
