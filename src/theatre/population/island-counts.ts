/** How many of each thing an island or a sector starts with, by its zone and its size. */

import { gameState } from "../../core/campaign/game-state.js";
import { hasBothWaters } from "./placers.js";
import type { Shore } from "./site.js";

export interface IslandCounts {
  ground: number;
  sams: number;
  boats: number;
  ships: number;
  fighters: number;
  commandPosts: number;
  supplyDepots: number;
  ports: number;
  lakeBoats: number;
}

/** Large, medium and small. */
type BySize = readonly [number, number, number];

/** By zone, 1 to 4. */
const GROUND: readonly BySize[] = [
  [15, 10, 5],
  [20, 14, 7],
  [25, 18, 9],
  [30, 21, 12],
];
/**
 * Zone 1's zeros matter beyond this table: extraSamSites scales a count above 0, and only at 0
 * falls back to the early sites of zone 1.
 */
const SAMS: readonly BySize[] = [
  [0, 0, 0],
  [2, 1, 1],
  [4, 3, 2],
  [6, 4, 3],
];
/**
 * Indexed by zone alone, so an island's size changes none of these four.
 */
const BOATS = [0, 3, 6, 8];
const SHIPS = [0, 0, 2, 4];
const FIGHTERS = [0, 0, 1, 3];
const SECTOR_FIGHTERS = [1, 2, 2, 3];
const COMMAND_POSTS: readonly BySize[] = [
  [0, 0, 0],
  [0, 0, 0],
  [1, 0, 1],
  [2, 1, 1],
];
const SUPPLY_DEPOTS: readonly BySize[] = [
  [0, 2, 1],
  [0, 2, 1],
  [3, 2, 0],
  [4, 3, 2],
];
const PORTS: readonly BySize[] = [
  [0, 1, 0],
  [0, 1, 0],
  [2, 1, 0],
  [3, 2, 0],
];

/**
 * Handed out as this one shared object, so a caller must not write to it.
 */
const NOTHING: IslandCounts = {
  ground: 0,
  sams: 0,
  boats: 0,
  ships: 0,
  fighters: 0,
  commandPosts: 0,
  supplyDepots: 0,
  ports: 0,
  lakeBoats: 0,
};

/**
 * Zone must be 1 to 4, as any other finds no row and throws. Large wins over medium: zone 3 and
 * medium read row 2, column 1, giving 18 ground units and 3 SAM sites.
 */
function seaIslandCounts(zone: number, isLarge: boolean, isMedium: boolean): IslandCounts {
  const row = zone - 1;
  const size = isLarge ? 0 : isMedium ? 1 : 2;
  return {
    ground: GROUND[row][size],
    sams: SAMS[row][size],
    boats: BOATS[row],
    ships: SHIPS[row],
    fighters: FIGHTERS[row],
    commandPosts: COMMAND_POSTS[row][size],
    supplyDepots: SUPPLY_DEPOTS[row][size],
    ports: PORTS[row][size],
    lakeBoats: 0,
  };
}

/** Ports where a sector has a shore: in missions 2 and 4 always one, and one on each water where it has two. */
function sectorPorts(zone: number, shores: readonly Shore[]): number {
  if (shores.length === 0) return 0;
  const coastMission = gameState.mission === 2 || gameState.mission === 4;
  // Zone 1 comes to 0 ports, raised to 1 in a coast mission; zone 4 has 3 either way.
  const ports = Math.max(zone - 1, coastMission ? 1 : 0);
  // Two are needed because placePorts alternates, sea first and lake second.
  return hasBothWaters(shores) ? Math.max(ports, 2) : ports;
}

export function islandCounts(
  zone: number,
  isLarge: boolean,
  isMedium: boolean,
  sector: { held: boolean; shores: readonly Shore[] } | null,
): IslandCounts {
  if (sector?.held) return NOTHING;
  const counts = seaIslandCounts(zone, isLarge, isMedium);
  if (!sector) return counts;
  // The spread comes first so that the fields after it win; ground, sams and supplyDepots still go
  // by size. With a lake shore, zone 1 gets 1 lake boat and zone 4 gets 3.
  return {
    ...counts,
    boats: 0,
    ships: 0,
    fighters: gameState.mission >= 2 ? SECTOR_FIGHTERS[zone - 1] : counts.fighters,
    commandPosts: zone - 1,
    ports: sectorPorts(zone, sector.shores),
    lakeBoats: sector.shores.some((shore) => shore.lake) ? 1 + Math.floor(zone / 2) : 0,
  };
}
