/**
 * Makes one sea island or one sector of the landmass with everything on it. The steps run in a fixed order and each
 * draws from a stream of its own, so a load makes the same island again and knows everything on it by its id.
 */

import { gameState } from "../../core/campaign/game-state.js";
import { THEATER_SIZE } from "../../core/constants.js";
import { clamp } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { compoundsOf, type Island } from "../../core/world/island.js";
import { assignGarrisons, buildCompound, newCityCompound } from "../../enemy/index.js";
import { islandHeightGrid, planIslandRivers, pointInPolygon, RiverIndex } from "../../landscape/index.js";
import { pushEast, RIVERS_ON } from "../../world/index.js";
import { easeMission1 } from "../balance/mission1.js";
import { replacementUnit } from "../balance/new-sortie.js";
import { isCleared } from "../sector-targets.js";
import { assignInterceptors, placeAirbase } from "./airbase.js";
import { placeAirfields } from "./airfield-placement.js";
import { type IslandCounts, islandCounts } from "./island-counts.js";
import { islandName } from "./island-names.js";
import { seaIslandOutline } from "./island-outline.js";
import { placeCommandBunker, placeMilitaryBase } from "./military-base.js";
import { partCompounds, partUnits } from "./part-compounds.js";
import {
  placeInAir,
  placeInland,
  placeInWater,
  placeLakeBoats,
  placePorts,
  placeStructure,
} from "./placers.js";
import {
  addDifficultyExtras,
  addFighters,
  fillZoneCompounds,
  fillZoneUnits,
  placeVehicles,
} from "./reinforcements.js";
import {
  dryTest,
  hasLayout,
  inlandTest,
  quayInland,
  type SectorData,
  type Site,
  scaledOutline,
  shoresOf,
} from "./site.js";

/** Sea islands from these sizes on count as large and as medium, world units. */
const LARGE_ISLAND = 30_000;
const MEDIUM_ISLAND = 12_000;
/** A sea island needs this size for a city. */
const CITY_ISLAND = 9000;

/** What an island has to know of its theatre. */
export interface TheatreSoFar {
  /** Ids of everything that the campaign has destroyed. */
  destroyed: ReadonlySet<string>;
  /** Names already given. */
  names: ReadonlySet<string>;
}

/** By quarter of the map, in the direction of the campaign's push: 1 (easiest) to 4. */
function quarterZone(x: number, y: number): number {
  const along = pushEast() ? x : THEATER_SIZE - y;
  const quarter = Math.floor((along / THEATER_SIZE) * 4);
  return 1 + clamp(quarter, 0, 3);
}

export function generateIsland(
  seed: string,
  x: number,
  y: number,
  size: number,
  theatre: TheatreSoFar,
  sector: SectorData | null = null,
): Island {
  const random = new SeededRandom(seed);
  const points = sector ? [...sector.land] : seaIslandOutline(random, x, y, size);
  const drawnName = islandName(random, theatre.names);
  const island = newIsland(seed, sector?.name ?? drawnName, x, y, size, points, sector);
  const isLarge = sector ? sector.large : size >= LARGE_ISLAND;
  const isMedium = !isLarge && (sector !== null || size >= MEDIUM_ISLAND);
  const zone = quarterZone(x, y);
  const shores = sector ? shoresOf(points) : [];
  const held = sector?.held ?? false;
  const counts = islandCounts(zone, isLarge, isMedium, sector && { held, shores });
  const airfields = airfieldCount(random, isLarge, isMedium, sector !== null);
  if (!sector) planRivers(island);
  const site: Site = {
    island,
    sector,
    held,
    zone,
    isLarge,
    isMedium,
    shores,
    random,
    destroyed: theatre.destroyed,
    isInland: inlandTest(island),
    isDry: dryTest(island),
  };
  populate(site, counts, airfields);
  if (!sector) {
    island.ease = zone;
    easeMission1(island, zone);
  }
  bringReplacements(island, theatre.destroyed);
  linkAmmoStorage(island);
  return island;
}

function newIsland(
  seed: string,
  name: string,
  x: number,
  y: number,
  size: number,
  points: Island["points"],
  sector: SectorData | null,
): Island {
  const isContested = sector !== null && !sector.held;
  const centre = { x, y };
  return {
    x,
    y,
    size,
    points,
    fringePoints: sector ? points : scaledOutline(points, centre, 1.2),
    beachPoints: sector ? points : scaledOutline(points, centre, 1.04),
    highlandPoints: scaledOutline(
      points.filter((_, i) => i % 4 === 0),
      centre,
      0.45,
    ),
    airports: [],
    groundTargets: [],
    samSites: [],
    seaTargets: [],
    airTargets: [],
    structures: [],
    groundworks: [],
    seed,
    name,
    ease: null,
    ease2: isContested && gameState.mission === 2,
    zoned: isContested && gameState.mission >= 2,
    rivers: [],
    riverIndex: sector?.landmass.riverIndex ?? null,
    heightGrid: null,
    landmass: sector?.landmass ?? null,
    cell: sector?.cell ?? null,
  };
}

/** One or two airfields, on a large sea island one more, on a small one always one: no draw there. */
function airfieldCount(random: SeededRandom, isLarge: boolean, isMedium: boolean, isSector: boolean): number {
  if (!isLarge && !isMedium) return 1;
  const fewest = isLarge && !isSector ? 2 : 1;
  return random.next() < 0.5 ? fewest : fewest + 1;
}

function planRivers(island: Island): void {
  island.heightGrid = islandHeightGrid(island);
  if (!RIVERS_ON) return;
  island.rivers = planIslandRivers(island, island.heightGrid);
  if (island.rivers.length > 0) island.riverIndex = new RiverIndex(island.rivers);
}

/** Everything on the island, in the one order that ids and places depend on. */
function populate(site: Site, counts: IslandCounts, airfields: number): void {
  const { island, destroyed, zone, held } = site;
  const { fringePoints, points, seed } = island;
  const isInShallows = (x: number, y: number): boolean => pointInPolygon(x, y, fringePoints);
  placeInland(site, "ground", counts.ground);
  placeInland(site, "sam", counts.sams);
  placeInWater(site, "boat", counts.boats, isInShallows);
  placeInWater(site, "ship", counts.ships, isInShallows);
  placeLakeBoats(site, counts.lakeBoats, new SeededRandom(`${seed}-lake-boats`));
  placeInAir(site, counts.fighters);
  placeStructure(site, "command_post", counts.commandPosts, 0.3);
  placeStructure(site, "supply_depot", counts.supplyDepots);
  placePorts(site, counts.ports);
  const zoneRandom = new SeededRandom(`${seed}-zone`);
  fillZoneCompounds(site, zoneRandom);
  placeMilitaryBase(site);
  placeCommandBunker(site);
  const onLand = (x: number, y: number): boolean => pointInPolygon(x, y, points);
  for (const compound of island.structures)
    buildCompound(compound, destroyed, zone, onLand, quayInland(island));

  placeVehicles(site);
  fillZoneUnits(site, zoneRandom);
  addDifficultyExtras(site, counts, isInShallows);
  if (!held) foundCity(site);
  placeAirfields(site, airfields);
  addFighters(site, counts.fighters);
  placeAirbase(site, counts);
  partCompounds(site);
  partUnits(site);
  assignInterceptors(site);
  assignGarrisons(
    island.groundTargets,
    island.structures,
    island.airports,
    new SeededRandom(`${seed}-garrison`),
    (x, y) => site.isInland(x, y) && site.isDry(x, y, 40),
  );
}

/** The compounds in the city; their sites are known once its terrain is built. */
function foundCity({ island, sector, destroyed, zone }: Site): void {
  const { size, structures } = island;
  if (!sector && size < CITY_ISLAND) return;
  // A save without a list of cleared sectors tells them by what has fallen already.
  const cleared = gameState.sectorsCleared === null && isCleared(island);
  if (hasLayout("city_hq")) structures.push(newCityCompound("city_hq", island, zone, destroyed, cleared));
  if (sector && gameState.mission >= 3 && hasLayout("drone_factory"))
    structures.push(newCityCompound("drone_factory", island, zone, destroyed, cleared));
}

/** The motor pools' vehicles come last: units' ids and stations hang on how many stand in the list before them. */
function bringReplacements(island: Island, destroyed: ReadonlySet<string>): void {
  for (const record of gameState.reinforcements ?? [])
    if (record.island === island.name) island.groundTargets.push(replacementUnit(record, destroyed));
}

/** While its ammunition storage stands, everything on the island reloads faster. */
function linkAmmoStorage(island: Island): void {
  const [ammoDump] = compoundsOf(island, "ammo_storage");
  if (!ammoDump) return;
  for (const unit of [...island.samSites, ...island.groundTargets]) unit.ammoDump = ammoDump;
  for (const { parts } of island.structures) for (const part of parts) part.ammoDump = ammoDump;
}
