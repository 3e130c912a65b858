/** What others already call of the theatre and nobody has built yet: an empty sea. */

import type { Island } from "../core/island.js";
import type { TheaterManager } from "./theater-manager.js";

export interface MapOptions {
  /** How much larger airfields, the carrier and the player's marker are drawn, and how much wider outlines. */
  iconK?: number;
  lineK?: number;
  /** Draw no sector as selected. */
  noSelect?: boolean;
}

export function generateTheater(_theater: TheaterManager, _seed: string): void {}

export function drawTheaterMap(
  _theater: TheaterManager,
  _ctx: CanvasRenderingContext2D,
  _w: number,
  _h: number,
  _live: boolean,
  _hints: boolean,
  _options: MapOptions,
): void {}

export function showSectorCard(_theater: TheaterManager, _island: Island | null): void {}

export function showSectorSecuredPopup(_name: string): void {}

/** What is still alive in a sector, a line of text for each kind. */
export function islandRemaining(_island: Island): string[] {
  return [];
}

/** How far along the push a point lies, 0 to 1, in missions 3 and 4; null in the others. */
export function pushU(_x: number, _y: number): number | null {
  return null;
}

/** A sector's zone by its place, 1 (first) to 5 (last), in missions 2 to 4. */
export function sectorZone(_x: number, _y: number): number {
  return 1;
}

/** At each launch every standing motor pool replaces one destroyed vehicle of its sector. */
export function motorPoolsNewSortie(_theater: TheaterManager): void {}

/** At each launch the fighters with an interceptor's slot fly as interceptors. */
export function fastFightersNewSortie(_theater: TheaterManager): void {}
