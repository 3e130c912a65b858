/** An island's or a sector's enemies: what has to be destroyed for it to count as cleared. */

import type { Island } from "../core/world/island.js";
import { kindOf } from "../core/world/target-kinds.js";
import type { EnemyFighter, WorldTarget } from "../core/world/world-target.js";

/** Its units, its compounds' parts and the fighter at each shelter's door. */
export function sectorTargets(island: Island): WorldTarget[] {
  const targets: WorldTarget[] = [
    ...island.groundTargets,
    ...island.samSites,
    ...island.seaTargets,
    ...island.airTargets,
  ];
  for (const { parts } of island.structures)
    for (const part of parts) {
      targets.push(part);
      if (part.fighter) targets.push(part.fighter);
    }
  return targets;
}

/**
 * Somebody or something of a sector still holds out: its airfields stay closed. Fighters that wait in a shelter go with
 * their shelter.
 */
export function holdsOut(island: Island): boolean {
  const { groundTargets, samSites, seaTargets, airTargets, structures } = island;
  const holds = (target: WorldTarget): boolean => target.alive && kindOf(target).holdsSector;
  return [groundTargets, samSites, seaTargets, airTargets, structures].some((list) => list.some(holds));
}

/** It has enemies, and they are all dead. */
export function isCleared(island: Island): boolean {
  const targets = sectorTargets(island);
  return targets.length > 0 && targets.every((target) => !target.alive);
}

/** Every fighter of an island: in the air, at a shelter's door and in the line behind it. */
export function islandFighters(island: Island): EnemyFighter[] {
  const fighters = [...island.airTargets];
  for (const { parts } of island.structures)
    for (const part of parts) {
      if (part.fighter) fighters.push(part.fighter);
      if (part.queue) fighters.push(...part.queue);
    }
  return fighters;
}
