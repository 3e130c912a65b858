/** Seeds that start a campaign at a given mission with sectors already secured. */

import { gameState } from "./game-state.js";

export type TestSeedKind = "wusk" | "qox" | "jyv";

export interface TestSeed {
  kind: TestSeedKind;
  mission: 1 | 2 | 3 | 4;
  /** Sectors that start secured. */
  secured: number;
  /** The seed that the map is made from. */
  map: string;
}

/** Kind word, mission digit, two sector digits: all kinds with the same digits share one map. */
const WITH_SECTORS = /^(wusk|qox|jyv)([1-4])(\d\d)$/i;
/** Kind word and mission digit alone: a map of its own. */
const BARE = /^(wusk|qox|jyv)([1-4])$/i;
/** A count of secured sectors after a hyphen. */
const WITH_COUNT = /^(wusk)([1-4])-(\d+)$/i;

function readTestSeed(match: RegExpMatchArray, secured: number, map: string): TestSeed {
  return {
    kind: match[1].toLowerCase() as TestSeedKind,
    mission: Number(match[2]) as TestSeed["mission"],
    secured,
    map,
  };
}

export function testSeed(seed: string | null = gameState.seed): TestSeed | null {
  if (!seed) return null;
  const withSectors = seed.match(WITH_SECTORS);
  if (withSectors) {
    return readTestSeed(withSectors, Math.max(0, Number(withSectors[3]) - 1), `wusk${withSectors[2]}`);
  }
  const bare = seed.match(BARE);
  if (bare) return readTestSeed(bare, 0, seed);
  const withCount = seed.match(WITH_COUNT);
  if (withCount) return readTestSeed(withCount, Number(withCount[3]), `wusk${withCount[2]}`);
  return null;
}

export function isTestSeed(): boolean {
  return testSeed() !== null;
}

/** The mission at which a new game with this seed starts. */
export function missionForSeed(seed: string): 1 | 2 | 3 | 4 {
  const named = seed.match(/^m([234])(-|$)/i);
  if (named) return Number(named[1]) as 2 | 3 | 4;
  return testSeed(seed)?.mission ?? 1;
}

/** Sectors that a test seed starts secured; 0 for any other seed. */
export function presetSectors(seed: string | null = gameState.seed): number {
  return testSeed(seed)?.secured ?? 0;
}

/** The seed from which the theatre's map is made. */
export function mapSeed(seed: string): string;
export function mapSeed(seed: string | null): string | null;
export function mapSeed(seed: string | null): string | null {
  return testSeed(seed)?.map ?? seed;
}

export function isUnlockAllSeed(seed: string | null = gameState.seed): boolean {
  const kind = testSeed(seed)?.kind;
  return kind === "qox" || kind === "jyv";
}

/** The player's jet, the wingman and the drones take no damage. */
export function isInvulnerableSeed(seed: string | null = gameState.seed): boolean {
  return testSeed(seed)?.kind === "jyv";
}
