/** Which units count for the balancing passes, and how one is taken out of an island again. */

import { addToList } from "../../core/keyed-lists.js";
import type { Island } from "../../core/world/island.js";
import { isSamTruck } from "../../core/world/target-kinds.js";
import type { Compound, CompoundPart, CompoundType, LandUnit } from "../../core/world/world-target.js";
import { settleCompound } from "../../enemy/index.js";
import { islandFighters } from "../sector-targets.js";

/** The compounds that balancing may remove, the first to go first. */
const SPARE: readonly CompoundType[] = ["marina", "supply_depot", "command_post"];
/** Their launchers and radars always stay. */
export const FIXED: ReadonlySet<CompoundType> = new Set(["radar_station", "airfield_sam", "coastal_battery"]);

/** The difficulty's extra units are neither counted nor taken out on mission 1's islands. */
export function isExtra(unit: { id: string }): boolean {
  return unit.id.includes("-x");
}

export function isPlacedSamTruck(unit: LandUnit): boolean {
  return isSamTruck(unit) && !unit.replacement;
}

/** A tank or a vehicle that generation placed. */
export function isGroundUnit(unit: LandUnit): boolean {
  return !isSamTruck(unit) && !unit.replacement;
}

/** Lists of units by kind, in the order in which the kinds first appear. */
export function groupByKind(units: readonly LandUnit[]): LandUnit[][] {
  const groups = new Map<string, LandUnit[]>();
  for (const unit of units) addToList(groups, unit.vehicle ?? "tank", unit);
  return [...groups.values()];
}

/** The compounds that may go, the first to go first: by kind, the last placed of each kind before the others. */
export function spareCompounds(
  island: Island,
  kept: ReadonlySet<Compound | undefined> = new Set(),
): Compound[] {
  return SPARE.flatMap((type) =>
    island.structures
      .filter((compound) => compound.type === type && !compound.base && !kept.has(compound))
      .reverse(),
  );
}

/** The longest list; of equally long ones the first. */
export function longest<T>(lists: readonly T[][]): T[] {
  return lists.reduce((best, list) => (list.length > best.length ? list : best));
}

export function without<T>(list: readonly T[], gone: ReadonlySet<T>): T[] {
  return list.filter((item) => !gone.has(item));
}

/** Takes compounds off an island; a radar station among them no longer alerts its fighters. */
export function removeCompounds(island: Island, gone: ReadonlySet<Compound>): void {
  island.structures = without(island.structures, gone);
  for (const fighter of islandFighters(island))
    if (fighter.station && gone.has(fighter.station)) fighter.station = null;
}

/** Takes some of a compound's parts out; it stands while any other does. */
export function removeParts(compound: Compound, gone: (part: CompoundPart) => boolean): void {
  compound.parts = compound.parts.filter((part) => !gone(part));
  settleCompound(compound);
}
