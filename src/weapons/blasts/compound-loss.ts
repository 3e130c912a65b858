/** How compounds fall: with their last part. */

import { gameState } from "../../core/campaign/game-state.js";
import { chance } from "../../core/chance.js";
import type { CompoundPart } from "../../core/world/world-target.js";
import { explode } from "../../effects/index.js";
import { IGLOO } from "../../enemy/fire/rearm.js";
import { lightFuses } from "./igloo-fuses.js";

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

function blowIgloo(igloo: CompoundPart): void {
  explode(igloo.x, igloo.y, "large", { size: 1.6, burn: 1, loudness: 1 });
  for (let i = 0; i < 4; i++) {
    const angle = chance() * Math.PI * 2;
    const reach = 40 + chance() * 120;
    const x = igloo.x + Math.cos(angle) * reach;
    const y = igloo.y + Math.sin(angle) * reach * 0.75;
    explode(x, y, "medium", { size: 0.5 + chance() * 0.5, delay: 8 + 10 * i, burn: 0.5 });
  }
  lightFuses(igloo.compound, igloo);
}
