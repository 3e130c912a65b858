/** The estimated order of battle: what is still alive in a sector, in words. */

import type { Island } from "../core/world/island.js";
import { COMPOUND_KINDS, kindOf, type TargetKind } from "../core/world/target-kinds.js";
import type { WorldTarget } from "../core/world/world-target.js";

type Names = TargetKind["names"];

const SHELTERED_FIGHTER: Names = ["fighter in a shelter", "fighters in shelters"];

/** A line of text for each kind, in the order in which the kinds are met. */
export function islandRemaining(island: Island): string[] {
  const counts = new Map<Names, number>();
  const count = (target: WorldTarget, names: Names = kindOf(target).names): void => {
    if (target.alive) counts.set(names, (counts.get(names) ?? 0) + 1);
  };
  for (const fighter of island.airTargets) count(fighter);
  for (const { parts } of island.structures)
    for (const { fighter, queue = [] } of parts)
      for (const waiting of [fighter, ...queue]) if (waiting) count(waiting, SHELTERED_FIGHTER);
  for (const unit of [...island.groundTargets, ...island.samSites, ...island.seaTargets]) count(unit);
  for (const compound of island.structures) {
    const { names, unplacedNames } = COMPOUND_KINDS[compound.type];
    count(compound, compound.unplaced ? (unplacedNames ?? names) : names);
  }
  return Array.from(counts, ([[one, many], n]) => `${n} ${n === 1 ? one : many}`);
}
