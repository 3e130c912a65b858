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
