/** What the campaign's mission means for the ship, the rank and the jet's gun. */

import { UNLOCK_ALL_WEAPONS } from "../constants.js";
import type { Point } from "../geometry.js";
import { carrier, carrierPivotWorld, placeCarrierPivot } from "../ship/carrier.js";
import type { TheaterMode } from "./difficulty.js";
import { gameState, type Mission } from "./game-state.js";
import { isUnlockAllSeed } from "./test-seeds.js";

/** With it the war ends. */
export const LAST_MISSION: Mission = 4;
/** Layouts of the later missions; mission 1 takes its own from the difficulty. */
export const MISSION_MODE: Readonly<Record<2 | 3 | 4, TheaterMode>> = {
  2: "inland",
  3: "interior",
  4: "bay",
};
/** Sectors counted as secured in the missions before. */
export const MISSION_RANK_BASE: Readonly<Record<Mission, number>> = { 1: 0, 2: 10, 3: 19, 4: 28 };

/** An absent ship is parked here, so far off the map that every nearest-base choice picks an airfield. */
const PARKING_X = -2_000_000;

let baySectorName: string | null = null;
let anchorage: Point | null = null;

/** Mission 4's bay sector: the ship comes when it is secured. */
export function setBaySector(name: string | null): void {
  baySectorName = name;
}
export function baySector(): string | null {
  return baySectorName;
}
/** Where the ship anchors in missions 3 and 4. */
export function setCarrierAnchor(point: Point | null): void {
  anchorage = point;
}

/** Secured by the player or ours from the start. */
export function isSecured(sector: string): boolean {
  return gameState.sectorsSecured.includes(sector);
}

/** How many sectors the player has secured in this mission; the one held from the start was never his to win. */
export function missionRank(): number {
  return gameState.sectorsSecured.length - (heldSectorMission() ? 1 : 0);
}

/** The rank that weapon releases and the drones go by. */
export function campaignRank(): number {
  return gameState.rankBase + gameState.sectorsSecured.length;
}

/** One sector is held from the start, and counts among those secured. */
export function heldSectorMission(): boolean {
  return gameState.mission >= 3;
}

/** The ship lies at anchor or is absent: it steams no route. */
export function carrierAnchored(): boolean {
  return gameState.mission >= 3;
}

export function carrierAbsent(): boolean {
  if (gameState.mission === 3) return true;
  if (gameState.mission !== 4) return false;
  return baySectorName === null || !isSecured(baySectorName);
}

export function allWeaponsUnlocked(): boolean {
  return UNLOCK_ALL_WEAPONS || isUnlockAllSeed();
}

/** Rounds in the cannon's drum, and in the larger one that the jets get for the second mission. */
export const SMALL_DRUM = 225;
export const LARGE_DRUM = 450;

export function cannonRounds(): number {
  return allWeaponsUnlocked() || gameState.mission >= 2 ? LARGE_DRUM : SMALL_DRUM;
}

/** The gun's sight: 0 none, 1 radar gunsight, 2 radar fire control. */
export function cannonRadar(): 0 | 1 | 2 {
  if (allWeaponsUnlocked() || gameState.mission >= 4) return 2;
  return gameState.mission === 3 ? 1 : 0;
}

/** The wingman's name on labels. */
export function wingmanName(): string {
  return "Sabre";
}

/** Brings the ship to its anchorage or takes it off the map, as the mission stands. */
export function syncCarrierPresence(): void {
  if (!anchorage) {
    carrier.active = true;
    return;
  }
  const pivotX = carrierPivotWorld().x;
  const isParked = pivotX < PARKING_X / 2;
  if (carrierAbsent()) {
    carrier.active = false;
    if (!isParked) placeCarrierPivot({ x: PARKING_X, y: anchorage.y });
  } else if (!carrier.active || isParked) {
    carrier.active = true;
    placeCarrierPivot(anchorage);
    carrier.prevX = carrier.x;
    carrier.prevY = carrier.y;
  }
}
