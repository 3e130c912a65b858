/** Makes mission 1 easier than its islands' first numbers: fewer units, and radar threats that grow northwards. */

import type { Island } from "../../core/world/island.js";
import { hasRadar, isLauncher } from "../../core/world/target-kinds.js";
import type { Compound, CompoundPart, CompoundType, Vessel } from "../../core/world/world-target.js";
import {
  FIXED,
  groupByKind,
  isExtra,
  isGroundUnit,
  isPlacedSamTruck,
  longest,
  removeCompounds,
  removeParts,
  spareCompounds,
  without,
} from "./removal.js";

/** Share of an island's ground units that stay, by zone, and a further share of ground units and vessels. */
const GROUND_KEEP: Readonly<Record<number, number>> = { 1: 0.9, 2: 0.8, 3: 0.7, 4: 0.6 };
const FEWER = 0.75;
/** A compound may take at most this much more than what was to go with it. */
const SPARE_SLACK = 1.3;

/** Halves go up, also where the shares' product falls a hair short of one. */
function roundShare(value: number): number {
  return Math.round(value + 1e-9);
}

/** All but the first ones of a list. */
function surplus<T>(list: readonly T[], share: number): T[] {
  return list.slice(roundShare(list.length * share));
}

/** Thins out one island while it is being made. */
export function easeMission1(island: Island, zone: number): void {
  const units = island.groundTargets.filter((unit) => isGroundUnit(unit) && !isExtra(unit));
  const keep = (GROUND_KEEP[zone] ?? 1) * FEWER;
  const goneUnits = new Set(groupByKind(units).flatMap((group) => surplus(group, keep)));
  island.groundTargets = without(island.groundTargets, goneUnits);

  const vessels = island.seaTargets.filter((vessel) => !isExtra(vessel));
  const ofType = (type: Vessel["type"]): Vessel[] => vessels.filter((vessel) => vessel.type === type);
  const goneVessels = new Set([...surplus(ofType("boat"), FEWER), ...surplus(ofType("ship"), FEWER)]);
  island.seaTargets = without(island.seaTargets, goneVessels);

  removeSpareCompounds(island);
}

/** A quarter of the island's compound parts go, as whole compounds. */
function removeSpareCompounds(island: Island): void {
  const parts = island.structures.reduce((sum, compound) => sum + compound.parts.length, 0);
  const wanted = roundShare(parts * (1 - FEWER));
  const gone = new Set<Compound>();
  let goneParts = 0;
  for (const compound of spareCompounds(island)) {
    if (goneParts >= wanted || goneParts + compound.parts.length > SPARE_SLACK * wanted) continue;
    gone.add(compound);
    goneParts += compound.parts.length;
  }
  removeCompounds(island, gone);
}

/** The southernmost islands have no radar threat at all, the northernmost the most; between them the zone counts. */
const NO_SAM_ISLANDS = 2;
const LAST_CAPS = [6, 6, 5, 4];
const ZONE_RADAR: Readonly<Record<number, number>> = { 1: 1, 2: 2, 3: 3, 4: 3 };

/** Caps every sea island's radar threats by its place from south to north. */
export function capMission1Radar(islands: readonly Island[]): void {
  const northwards = islands.filter((island) => island.ease !== null).sort((a, b) => b.y - a.y);
  northwards.forEach((island, i) => {
    const cap = LAST_CAPS[northwards.length - 1 - i] ?? Math.min(3, ZONE_RADAR[island.ease ?? 4] ?? 3);
    trimRadar(island, i < NO_SAM_ISLANDS ? 0 : cap);
  });
}

/** Takes radar threats away, of the most numerous kind first. A compound or warship only loses its radar and SAMs. */
function trimRadar(island: Island, cap: number): void {
  const removals = <T extends { id: string }>(
    units: readonly T[],
    remove: (unit: T) => void,
  ): (() => void)[] => units.filter((unit) => !isExtra(unit)).map((unit) => () => remove(unit));
  const disarmings = (type: CompoundType, isThreat: (part: CompoundPart) => boolean): (() => void)[] =>
    island.structures
      .filter((compound) => compound.type === type && compound.parts.some(isThreat))
      .map((compound) => () => removeParts(compound, isThreat));

  const threats = [
    removals(island.samSites, (site) => {
      island.samSites = without(island.samSites, new Set([site]));
    }),
    removals(island.groundTargets.filter(isPlacedSamTruck), (truck) => {
      island.groundTargets = without(island.groundTargets, new Set([truck]));
    }),
    removals(island.seaTargets.filter(hasRadar), (ship) => {
      ship.samDown = true;
    }),
    disarmings("marina", isLauncher),
    disarmings("command_post", hasRadar),
    disarmings("city_hq", isLauncher),
  ];
  const fixed = island.structures.filter(({ type, parts }) => FIXED.has(type) && parts.some(hasRadar));
  let total = fixed.length + threats.reduce((sum, kind) => sum + kind.length, 0);
  for (; total > cap; total--) {
    const takeAway = longest(threats).pop();
    if (!takeAway) return;
    takeAway();
  }
}
