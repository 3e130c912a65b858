/** One drawing of the theatre map: the surface, its scales and its type. */

import { THEATER_SIZE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { TEXT_FONT } from "../../core/screen/fonts.js";
import type { Theatre } from "../../core/world/theatre.js";
import type { Box } from "./map-key.js";
import { remnantHints } from "./remnant-hints.js";
import { type MapSite, mapSites } from "./sites.js";

export interface MapOptions {
  /** Everyone is drawn where they are now, and there is no key. */
  live?: boolean;
  /** Mark where the last enemies of a nearly cleared sector hide. */
  hints?: boolean;
  /**
   * How much larger airfields, the carrier and the player's marker are drawn, and how much wider lines and type. The
   * enemy's sites, by the hundred, grow only as the lines do.
   */
  iconK?: number;
  lineK?: number;
  /** Draw no sector as selected. */
  noSelect?: boolean;
  /** Leave out the sectors' names and the key: `printNames` writes them on a print. */
  unnamed?: boolean;
  /** What of the page lies over the map: names stay clear of it. */
  covered?: readonly Box[];
}

export interface MapView {
  ctx: CanvasRenderingContext2D;
  theater: Theatre;
  sites: readonly MapSite[];
  /** The middles of the circles near the last enemies. */
  hints: readonly Point[];
  /** The map's size in the surface's own units, and how many of them a world unit spans. */
  w: number;
  h: number;
  scaleX: number;
  scaleY: number;
  iconK: number;
  lineK: number;
  live: boolean;
  covered: readonly Box[];
}

export function mapView(
  theater: Theatre,
  ctx: CanvasRenderingContext2D,
  w: number,
  h: number,
  { live = false, hints = false, iconK = 1, lineK = 1, covered = [] }: MapOptions = {},
): MapView {
  const sites = theater.islands.flatMap(mapSites);
  return {
    ctx,
    theater,
    sites,
    hints: hints ? theater.islands.flatMap(remnantHints) : [],
    w,
    h,
    scaleX: w / THEATER_SIZE,
    scaleY: h / THEATER_SIZE,
    iconK,
    lineK,
    live,
    covered,
  };
}

/** The dark line round type, which keeps it readable on any ground. */
const HALO = "rgba(10, 20, 30, 0.75)";

/** Sets the map's type. It grows with the outlines: a map that is seen from afar is read from there too. */
export function setMapType({ ctx, lineK }: MapView, px = 11, weight = 600): void {
  ctx.font = `${weight} ${px * lineK}px ${TEXT_FONT}`;
}

/** Type with its outline, set and aligned as the surface has it. */
export function haloText(
  { ctx, lineK }: MapView,
  text: string,
  x: number,
  y: number,
  colour: string,
  halo = HALO,
): void {
  ctx.lineJoin = "round";
  ctx.lineWidth = 3 * lineK;
  ctx.strokeStyle = halo;
  ctx.strokeText(text, x, y);
  ctx.fillStyle = colour;
  ctx.fillText(text, x, y);
}
