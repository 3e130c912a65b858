/** Which sectors the campaign has already won when their theatre is made again; those come back empty. */

import { gameState } from "../../core/campaign/game-state.js";
import type { Island } from "../../core/world/island.js";
import { isCleared, sectorTargets } from "../sector-targets.js";

/** A save from before cleared sectors were listed counts one as cleared at this share of its targets. */
const CLEARED_SHARE = 0.6;

function listClearedSectors(islands: readonly Island[], destroyed: ReadonlySet<string>): string[] {
  if (destroyed.size === 0) return [];
  const isMostlyGone = (island: Island): boolean => {
    const targets = sectorTargets(island);
    const gone = targets.filter((target) => destroyed.has(target.id)).length;
    return targets.length > 0 && gone >= CLEARED_SHARE * targets.length;
  };
  return islands.filter(isMostlyGone).map((island) => island.name);
}

/**
 * Won already: nothing more is added. What stands on the island so far says nothing: with all of that destroyed, the
 * city's headquarters or the difficulty's extra units may still hold out. Only old saves, without a list, go by it.
 */
export function isSettled(island: Island): boolean {
  const { sectorsCleared, sectorsSecured } = gameState;
  if (sectorsSecured.includes(island.name)) return true;
  return sectorsCleared ? sectorsCleared.includes(island.name) : isCleared(island);
}

export function settleClearedSectors(islands: readonly Island[]): void {
  const destroyed = new Set(gameState.destroyedTargets);
  gameState.sectorsCleared ??= listClearedSectors(islands, destroyed);
  const won = new Set([...gameState.sectorsCleared, ...gameState.sectorsSecured]);
  for (const island of islands) {
    if (!won.has(island.name)) continue;
    for (const target of sectorTargets(island)) {
      if (!target.alive) continue;
      Object.assign(target, { alive: false, health: 0, preDestroyed: true });
      destroyed.add(target.id);
    }
    for (const compound of island.structures)
      if (compound.parts.length > 0) Object.assign(compound, { alive: false, health: 0, preDestroyed: true });
  }
  gameState.destroyedTargets = [...destroyed];
}
