/** The one theatre of the running game: its land, what it is called, and the campaign map that shows it. */

import type { Island } from "../core/island.js";
import type { Landmass } from "../landscape/landmass/landmass.js";
import type { ReliefMap } from "../landscape/relief-map.js";
import { generateTheater } from "./generation/generate-theater.js";
import { drawTheaterMap, type MapOptions, showSectorCard, showSectorSecuredPopup } from "./pending.js";

export class TheaterManager {
  /** The landmass's sectors first, then the sea islands. */
  islands: Island[] = [];
  /** The mainland or the big island; null in an archipelago. */
  landmass: Landmass | null = null;
  /** The sector that is ours from the start of missions 3 and 4. */
  heldSector: Island | null = null;
  theaterName = "UNKNOWN";
  /** The picture of the land under every map. */
  reliefCanvas: ReliefMap | null = null;
  /** The sector picked on the laptop's map. */
  selectedIsland: Island | null = null;

  /** Makes the whole theatre of the campaign in `gameState`; the same one every time. */
  generateTheater(seed: string): void {
    generateTheater(this, seed);
  }

  /** Fits the laptop's map to its place on the page and draws it anew. */
  resize(): void {}

  /** Draws the laptop's theatre page: map, heading line, and a waiting "sector secured" popup. */
  draw(): void {}

  /**
   * Draws the theatre over `w` × `h` of any surface. A live map shows every friendly where it is now and has no key;
   * `hints` mark where the last enemies of a nearly cleared sector hide.
   */
  drawMap(
    ctx: CanvasRenderingContext2D,
    w: number,
    h: number,
    live: boolean,
    hints = false,
    options: MapOptions = {},
  ): void {
    drawTheaterMap(this, ctx, w, h, live, hints, options);
  }

  /** Shows a sector's card beside the map, or the theatre's own. */
  selectIsland(island: Island | null): void {
    this.selectedIsland = island;
    showSectorCard(this, island);
  }

  showSectorSecuredPopup(name: string): void {
    showSectorSecuredPopup(name);
  }
}

export const theaterManager = new TheaterManager();
