/** The one theatre of the running game: its land, what it is called, and the campaign map that shows it. */

import { gameState } from "../core/campaign/game-state.js";
import { isSecured } from "../core/campaign/mission.js";
import { THEATER_SIZE } from "../core/constants.js";
import { clamp } from "../core/numbers.js";
import { pageElement } from "../core/screen/page.js";
import type { Island } from "../core/world/island.js";
import type { Theatre } from "../core/world/theatre.js";
import { ownScreen, showPageHeading, showSectorCard, showSectorSecuredPopup } from "../hud/index.js";
import { buildReliefMap, pointInPolygon } from "../landscape/index.js";
import type { Landmass } from "../landscape/landmass/landmass.js";
import type { ReliefMap } from "../landscape/relief-map/relief-map.js";
import { generateTheater } from "./generation/generate-theater.js";
import type { MapOptions } from "./map/map-view.js";
import { drawTheaterMap } from "./map/theatre-map.js";

/** The laptop's map is drawn in as many pixels as it covers on the screen, up to this many to one of the page's. */
const MAX_PIXEL_RATIO = 2;

export class TheaterManager implements Theatre {
  islands: Island[] = [];
  landmass: Landmass | null = null;
  heldSector: Island | null = null;
  theaterName = "UNKNOWN";
  theatresMade = 0;
  reliefCanvas: ReliefMap | null = null;
  selectedIsland: Island | null = null;

  /** The laptop's map, once the page has been opened, with its size on the page and its pixel ratio. */
  private canvas: HTMLCanvasElement | null = null;
  private cssW = 0;
  private cssH = 0;
  private dpr = 1;
  /** How far the page is reduced on a small screen: the map's type and symbols are not. */
  private reduced = 1;

  /** Once at boot: takes the laptop's map over. */
  openMap(): void {
    this.canvas = pageElement<HTMLCanvasElement>("mapCanvas");
    this.canvas.addEventListener("click", (event) => this.handleClick(event));
    addEventListener("resize", () => this.resize());
    ownScreen("theater", { show: () => this.showPage() });
  }

  private showPage(): void {
    this.resize();
    // The card tells the next sortie's weather and the latest news, or what the last one has left of a sector.
    this.selectIsland(this.selectedIsland);
  }

  /** Makes the whole theatre of the campaign in `gameState`; the same one every time. */
  generateTheater(seed: string): void {
    generateTheater(this, seed);
    this.theatresMade++;
    // A simulation without a page needs no picture of the land.
    this.reliefCanvas = this.canvas && buildReliefMap(this.islands, this.landmass);
    this.selectIsland(null);
  }

  /** Fits the laptop's map to its place on the page and draws it anew. */
  resize(): void {
    if (!this.canvas) return;
    const container = pageElement("mapContainer");
    const { clientWidth, clientHeight } = container;
    this.cssW = clientWidth;
    this.cssH = clientHeight;
    // The laptop's picture fills the window: in a large one its page is enlarged, in a small one reduced.
    const enlarged = container.getBoundingClientRect().width / (clientWidth || 1);
    this.reduced = Math.min(1, enlarged || 1);
    this.dpr = clamp(enlarged * (devicePixelRatio || 1), 1, MAX_PIXEL_RATIO);
    this.canvas.width = Math.round(clientWidth * this.dpr);
    this.canvas.height = Math.round(clientHeight * this.dpr);
    if (gameState.seed !== null) this.draw();
  }

  /** Draws the laptop's theatre page: map, heading line, and a waiting "sector secured" popup. */
  draw(): void {
    const ctx = this.canvas?.getContext("2d");
    if (!this.canvas || !ctx) return;
    this.announceSecured();
    showPageHeading(this);
    const { cssW, cssH, dpr, reduced } = this;
    ctx.setTransform(dpr / reduced, 0, 0, dpr / reduced, 0, 0);
    ctx.clearRect(0, 0, cssW * reduced, cssH * reduced);
    this.drawMap(ctx, cssW * reduced, cssH * reduced, { hints: true });
  }

  /** Newly secured sectors are announced one after the other, while the page is there to be read. */
  private announceSecured(): void {
    const isFree = pageElement("theaterMap").checkVisibility() && pageElement("sectorSecuredPopup").hidden;
    const name = isFree ? gameState.recentlySecured.shift() : undefined;
    if (name !== undefined) showSectorSecuredPopup(name);
  }

  /** Draws the theatre over `w` × `h` of any surface. */
  drawMap(ctx: CanvasRenderingContext2D, w: number, h: number, options: MapOptions = {}): void {
    drawTheaterMap(this, ctx, w, h, options);
  }

  /** Selects the sector under a click, or none. */
  private handleClick({ offsetX, offsetY }: MouseEvent): void {
    const x = (offsetX / this.cssW) * THEATER_SIZE;
    const y = (offsetY / this.cssH) * THEATER_SIZE;
    const isNear = (island: Island): boolean => Math.hypot(island.x - x, island.y - y) < island.size;
    const hit = this.islands.find(({ points }) => pointInPolygon(x, y, points)) ?? this.islands.find(isNear);
    this.selectIsland(hit ?? null);
  }

  /** Shows a sector's card beside the map, or the theatre's own. */
  selectIsland(island: Island | null): void {
    this.selectedIsland = island;
    if (!this.canvas) return;
    showSectorCard(this.theaterName, island);
    this.draw();
  }
}

export const theaterManager = new TheaterManager();

/** The island or the mainland's sector of a name. */
export function islandNamed(name: string | null | undefined): Island | undefined {
  return theaterManager.islands.find((island) => island.name === name);
}

/** Every sector is secured: nobody is left to fight here. */
export function isTheatreWon(): boolean {
  const sectors = theaterManager.islands.filter(({ name }) => name);
  return sectors.length > 0 && sectors.every(({ name }) => isSecured(name));
}
