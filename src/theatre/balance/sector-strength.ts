/**
 * Brings the sectors of missions 2 to 4 down to their zones' numbers. Destroyed targets count like standing ones, so
 * that a load removes the same ones as the first generation did.
 */

import { gameState } from "../../core/campaign/game-state.js";
import { compoundsOf, type Island } from "../../core/world/island.js";
import { isLauncher } from "../../core/world/target-kinds.js";
import type { Compound, CompoundPart, LandUnit } from "../../core/world/world-target.js";
import {
  FIXED,
  groupByKind,
  isGroundUnit,
  isPlacedSamTruck,
  longest,
  removeCompounds,
  removeParts,
  spareCompounds,
  without,
} from "./removal.js";
import { zoneTargets } from "./zones.js";

export function rampZones(islands: readonly Island[]): void {
  for (const island of islands) {
    if (!island.zoned) continue;
    const wanted = zoneTargets(island.x, island.y);
    trimCompounds(island, wanted.compounds);
    trimSams(island, wanted.sams);
    trimGround(island, wanted.ground);
  }
}

/** The campaign's coastal missions keep a port on each water, whatever the cap. */
function keptPorts(island: Island): Set<Compound | undefined> {
  if (gameState.mission !== 2 && gameState.mission !== 4) return new Set();
  const ports = compoundsOf(island, "marina");
  return new Set([ports.find((port) => !port.lake), ports.find((port) => port.lake)]);
}

function trimCompounds(island: Island, cap: number): void {
  const count = island.structures.filter((compound) => compound.parts.length > 0).length;
  const gone = spareCompounds(island, keptPorts(island)).slice(0, Math.max(0, count - cap));
  removeCompounds(island, new Set(gone));
}

function trimSams(island: Island, cap: number): void {
  const launchers = (isFixed: boolean): CompoundPart[] =>
    island.structures
      .filter((compound) => FIXED.has(compound.type) === isFixed)
      .flatMap(({ parts }) => parts.filter(isLauncher));
  const sams: (LandUnit | CompoundPart)[][] = [
    [...island.samSites],
    island.groundTargets.filter(isPlacedSamTruck),
    launchers(false),
  ];
  const gone = new Set<LandUnit | CompoundPart>();
  let count = launchers(true).length + sams.reduce((sum, list) => sum + list.length, 0);
  for (; count > cap; count--) {
    const sam = longest(sams).pop();
    if (!sam) break;
    gone.add(sam);
  }
  island.samSites = without(island.samSites, gone as Set<LandUnit>);
  island.groundTargets = without(island.groundTargets, gone as Set<LandUnit>);
  for (const compound of island.structures)
    if (compound.parts.some((part) => gone.has(part))) removeParts(compound, (part) => gone.has(part));
}

function trimGround(island: Island, cap: number): void {
  const units = island.groundTargets.filter(isGroundUnit);
  const kinds = groupByKind(units);
  const gone = new Set<LandUnit>();
  for (let count = units.length; count > cap; count--) gone.add(longest(kinds).pop()!);
  island.groundTargets = without(island.groundTargets, gone);
}

/** The westernmost sectors of mission 2 have no early-warning radar. */
const M2_NO_STATION = 3;

/** Mission 2 grows towards the north-east: the command bunker stands in its last sector only. */
export function rampMission2(islands: readonly Island[]): void {
  const sectors = islands.filter((island) => island.ease2).sort((a, b) => a.x - b.x);
  if (sectors.length === 0) return;
  const last = sectors.reduce((best, island) => (island.x - island.y > best.x - best.y ? island : best));
  const eastwards = [...sectors.filter((island) => island !== last), last];
  for (const island of eastwards)
    if (island !== last) removeCompounds(island, new Set(compoundsOf(island, "command_bunker")));
  for (const island of eastwards.slice(0, M2_NO_STATION)) {
    removeCompounds(island, new Set(compoundsOf(island, "radar_station")));
  }
}
