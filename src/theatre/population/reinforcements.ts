/** What comes on top of an island's first units: its zone's full strength, and the difficulty's extras. */

import { DIFFICULTY, type Difficulty } from "../../core/campaign/difficulty.js";
import { gameState } from "../../core/campaign/game-state.js";
import type { Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { compoundsOf } from "../../core/world/island.js";
import { isLauncher, isSamTruck } from "../../core/world/target-kinds.js";
import type { VehicleKey } from "../../core/world/world-target.js";
import { spawnVehicles, vehicleCounts } from "../../enemy/index.js";
import type { VehicleCounts } from "../../enemy/vehicles/spawn-vehicles.js";
import { isSettled } from "../balance/cleared-sectors.js";
import { isGroundUnit } from "../balance/removal.js";
import { zoneFighters, zoneTargets } from "../balance/zones.js";
import type { IslandCounts } from "./island-counts.js";
import { placeInAir, placeInland, placeInWater, placeStructure } from "./placers.js";
import type { Site } from "./site.js";
import { findSpot } from "./spots.js";

/** A spot for a vehicle. */
function vehicleSpot(site: Site, random: SeededRandom): Point | null {
  return findSpot(site, random, 100, 0.05, 0.7, (x, y) => site.isInland(x, y) && site.isDry(x, y, 40));
}

function addVehicles(site: Site, counts: VehicleCounts, random: SeededRandom, tag = ""): void {
  const place = (stream: SeededRandom): Point | null => vehicleSpot(site, stream);
  const { groundTargets, name } = site.island;
  spawnVehicles(groundTargets, name, counts, random, place, site.destroyed, tag);
}

export function placeVehicles(site: Site): void {
  if (site.held) return;
  const counts = vehicleCounts(site.zone, site.isLarge, site.isMedium);
  addVehicles(site, counts, new SeededRandom(`${site.island.seed}-vehicles`));
}

/** From the second mission on a sector is brought up to its zone's numbers; mission 1's islands are not. */
function isZoned(site: Site): boolean {
  return site.sector !== null && !site.held && gameState.mission >= 2;
}

/** Supply depots and command posts by turns until the zone's compounds are there. */
export function fillZoneCompounds(site: Site, random: SeededRandom): void {
  if (!isZoned(site)) return;
  const { x, y, structures } = site.island;
  const missing = zoneTargets(x, y).compounds - structures.length;
  for (let i = 0; i < missing; i++)
    placeStructure(site, i % 2 === 0 ? "supply_depot" : "command_post", 1, 0.8, random);
}

/** SAM trucks, tanks and vehicles until the zone's units are there. */
export function fillZoneUnits(site: Site, random: SeededRandom): void {
  if (!isZoned(site)) return;
  const { x, y, groundTargets, samSites, structures } = site.island;
  const wanted = zoneTargets(x, y);
  const samTrucks = groundTargets.filter(isSamTruck).length;
  const launchers = structures.flatMap(({ parts }) => parts.filter(isLauncher)).length;
  const others = groundTargets.filter(isGroundUnit).length;
  const missing = Math.max(0, wanted.ground - others);
  const vehicles = Math.floor(missing / 2);
  const counts: VehicleCounts = {
    sam_truck: Math.max(0, wanted.sams - samSites.length - samTrucks - launchers),
  };
  const kinds = (
    Object.entries(vehicleCounts(site.zone, site.isLarge, site.isMedium)) as [VehicleKey, number][]
  )
    .filter(([key, count]) => key !== "sam_truck" && count > 0)
    .map(([key]) => key);
  for (let i = 0; i < vehicles; i++) {
    const key = kinds[i % kinds.length];
    counts[key] = (counts[key] ?? 0) + 1;
  }
  placeInland(site, "ground", missing - vehicles, random, "z");
  addVehicles(site, counts, random, "z");
}

/** How many more than `count` a factor asks for. */
function extra(count: number, factor: number): number {
  return Math.max(0, Math.round(count * factor) - count);
}

function difficultyRow(): Difficulty {
  return DIFFICULTY[gameState.difficulty] ?? DIFFICULTY.ensign;
}

/** SAM sites that the difficulty adds; on Ace the easiest islands have some too. */
export function extraSamSites({ zone, isLarge, held }: Site, counts: IslandCounts): number {
  const { sams, earlySam } = difficultyRow();
  if (held) return 0;
  if (counts.sams > 0) return extra(counts.sams, sams);
  return earlySam && zone === 1 ? Math.round((isLarge ? 2 : 1) * sams) : 0;
}

/** The harder difficulties' additional units. */
export function addDifficultyExtras(
  site: Site,
  counts: IslandCounts,
  isInShallows: (x: number, y: number) => boolean,
): void {
  const { more, sams, earlySam } = difficultyRow();
  if (site.held || (more === 1 && sams === 1 && !earlySam) || isSettled(site.island)) return;
  const { island, zone, isLarge, isMedium } = site;
  const random = new SeededRandom(`${island.seed}-difficulty`);
  placeInland(site, "ground", extra(counts.ground, more), random, "x");
  placeInland(site, "sam", extraSamSites(site, counts), random, "x");
  placeInWater(site, "boat", extra(counts.boats, more), isInShallows, random, "x");
  placeInWater(site, "ship", extra(counts.ships, more), isInShallows, random, "x");
  placeInAir(site, extra(counts.fighters, more), random, "x");
  const [station] = compoundsOf(island, "radar_station");
  if (station) for (const fighter of island.airTargets) fighter.station = station;
  const vehicles: VehicleCounts = {};
  for (const [key, count] of Object.entries(vehicleCounts(zone, isLarge, isMedium)) as [VehicleKey, number][])
    vehicles[key] = extra(count, key === "sam_truck" ? sams : more);
  addVehicles(site, vehicles, random, "x");
}

/** Mission 1's northern islands have several times their first fighters. */
function fighterBand(zone: number): number {
  return zone === 4 ? 4 : zone === 3 ? 2 : 1;
}

/** Brings the fighters up to what the place and the difficulty ask for. */
export function addFighters(site: Site, baseFighters: number): void {
  if (site.held || baseFighters === 0 || isSettled(site.island)) return;
  const { x, y, airTargets, seed } = site.island;
  const { fighters } = difficultyRow();
  let base = baseFighters;
  if (isZoned(site)) base = zoneFighters(x, y);
  else if (!site.sector) base *= fighterBand(site.zone);
  const missing = Math.round(base * fighters) - airTargets.length;
  placeInAir(site, missing, new SeededRandom(`${seed}-fighters-w`), "w");
}
