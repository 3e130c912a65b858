/** Which sectors the campaign has already won when their theatre is made again; those come back empty. */

import { gameState } from "../../core/campaign/game-state.js";
import { isSecured } from "../../core/campaign/mission.js";
import type { Island } from "../../core/world/island.js";
import { isCleared, islandFighters, sectorTargets } from "../sector-targets.js";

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
 * Won already, in a save from before cleared sectors were listed: nothing more was added to it then. In every other save
 * a sector comes back whole, since some of its units may have driven out of it before it fell.
 */
export function isSettled(island: Island): boolean {
  if (gameState.sectorsCleared) return false;
  return isSecured(island.name) || isCleared(island);
}

/** Whoever the save knows alive had left his sector before it was cleared, or has come back since. */
function savedAlive(): Set<string> {
  const { vehicles, fighters } = gameState;
  const drivers = Array.isArray(vehicles) ? (vehicles as ({ id?: string } | null)[]) : [];
  return new Set([...drivers.map((unit) => unit?.id ?? ""), ...Object.keys(fighters ?? {})]);
}

export function settleClearedSectors(islands: readonly Island[]): void {
  const destroyed = new Set(gameState.destroyedTargets);
  const survivors = gameState.sectorsCleared ? savedAlive() : new Set<string>();
  gameState.sectorsCleared ??= listClearedSectors(islands, destroyed);
  const won = new Set([...gameState.sectorsCleared, ...gameState.sectorsSecured]);
  for (const island of islands) {
    if (!won.has(island.name)) continue;
    // Whoever waits in a shelter goes with it.
    for (const target of [...sectorTargets(island), ...islandFighters(island)]) {
      if (!target.alive || survivors.has(target.id)) continue;
      Object.assign(target, { alive: false, health: 0, preDestroyed: true });
      destroyed.add(target.id);
    }
    for (const compound of island.structures)
      if (compound.parts.length > 0) Object.assign(compound, { alive: false, health: 0, preDestroyed: true });
  }
  gameState.destroyedTargets = [...destroyed];
}
