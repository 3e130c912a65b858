/** What sea islands and sectors are called. No suffix is shared, so a sector never has an island's name. */

import type { SeededRandom } from "../../core/seeded-random.js";

const PREFIXES = [
  "VIPER",
  "PHANTOM",
  "THUNDER",
  "COBRA",
  "SIERRA",
  "FALCON",
  "GHOST",
  "IRON",
  "STORM",
  "BLACK",
  "SILVER",
  "SHADOW",
  "ROGUE",
  "DRAGON",
  "EAGLE",
  "KRAKEN",
  "TITAN",
  "NOMAD",
  "HUNTER",
  "APEX",
  "FROST",
  "EMBER",
  "DELTA",
  "ECHO",
  "WHISPER",
  "GALE",
  "ONYX",
  "RAPTOR",
];
const ISLAND_SUFFIXES = [
  "REACH",
  "POINT",
  "KEY",
  "RIDGE",
  "ATOLL",
  "ISLAND",
  "ISLE",
  "SPIRE",
  "ROCK",
  "HAVEN",
  "BASTION",
  "OUTPOST",
  "SANCTUARY",
  "REEF",
  "SANDS",
  "BLUFF",
  "COVE",
  "DELTA",
  "LANDING",
  "WATCH",
  "REST",
  "FALLS",
  "PASS",
  "GATE",
  "SUMMIT",
  "PEAK",
];
const SECTOR_SUFFIXES = [
  "VALLEY",
  "PLAINS",
  "HIGHLANDS",
  "BASIN",
  "HEIGHTS",
  "FIELDS",
  "CROSSING",
  "MARCH",
  "FRONTIER",
  "HILLS",
  "DOWNS",
  "PROVINCE",
  "COAST",
  "WOODS",
];

function drawIndex(random: SeededRandom, words: readonly string[]): number {
  return Math.floor(random.next() * words.length);
}

/**
 * A sea island's name. Targets, airfields and secured sectors go by it, so no two may be alike: while it is taken
 * the next suffix follows, without another draw.
 */
export function islandName(random: SeededRandom, taken: ReadonlySet<string>): string {
  const prefix = PREFIXES[drawIndex(random, PREFIXES)];
  let suffix = drawIndex(random, ISLAND_SUFFIXES);
  while (taken.has(`${prefix} ${ISLAND_SUFFIXES[suffix]}`)) suffix = (suffix + 1) % ISLAND_SUFFIXES.length;
  return `${prefix} ${ISLAND_SUFFIXES[suffix]}`;
}

/** A sector's name, drawn until it is a new one. */
export function sectorName(random: SeededRandom, taken: ReadonlySet<string>): string {
  for (;;) {
    const prefix = PREFIXES[drawIndex(random, PREFIXES)];
    const name = `${prefix} ${SECTOR_SUFFIXES[drawIndex(random, SECTOR_SUFFIXES)]}`;
    if (!taken.has(name)) return name;
  }
}
