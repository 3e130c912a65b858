/**
 * Pre-angled sprites from heading atlases: one picture, or a few pages, with trimmed frames of a model at every
 * heading, and beside it a data file that says where each frame lies and where the model's origin is in it.
 */

import type { Texture } from "pixi.js";
import type { Point } from "../geometry.js";
import { cutFrame } from "./sheet-frames.js";

/**
 * Visible rectangle in the picture, its place inside the full frame, the full frame's size and its anchor, then the
 * sheet's own extra points; all px.
 */
export type AtlasRow = readonly [
  x: number,
  y: number,
  w: number,
  h: number,
  trimX: number,
  trimY: number,
  frameW: number,
  frameH: number,
  anchorX: number,
  anchorY: number,
  ...points: number[],
];
/** With the number of its page before it. */
export type PagedRow = readonly [page: number, ...AtlasRow];

export interface AtlasFrame {
  tex: Texture;
  /** The model's origin as a share of the full frame: the anchor of a sprite that stands on the model's point. */
  anchor: Readonly<Point>;
}

export function atlasFrame(page: Texture, row: AtlasRow): AtlasFrame {
  const [x, y, w, h, trimX, trimY, frameW, frameH, anchorX, anchorY] = row;
  const anchor = { x: anchorX / frameW, y: anchorY / frameH };
  return { tex: cutFrame(page, x, y, w, h, { trimX, trimY, frameW, frameH, anchor }), anchor };
}

export function pagedAtlasFrame(pages: readonly Texture[], [page, ...row]: PagedRow): AtlasFrame {
  return atlasFrame(pages[page], row);
}

/** A sheet with several sets of headings, one for each bank or pitch. */
export interface BankedAtlas {
  headings: number;
  banks: Record<string, AtlasFrame[]>;
}

export function bankedAtlas(page: Texture, data: unknown): BankedAtlas {
  const { headings, banks: rows } = data as { headings: number; banks: Record<string, AtlasRow[]> };
  const banks: Record<string, AtlasFrame[]> = {};
  for (const bank in rows) banks[bank] = rows[bank].map((row) => atlasFrame(page, row));
  return { headings, banks };
}

/** Map angle of a model's nose in frame 0, degrees: south-west. Later frames turn anticlockwise. */
const FIRST_FRAME_ANGLE = 135;

/** Turns from frame 0 to a nose along a map angle, degrees from east with y south. */
export function turnsTo(mapDegrees: number): number {
  return (FIRST_FRAME_ANGLE - mapDegrees) / 360;
}

/** The frame that shows a model best after so many turns, in a set of `headings` frames: a power of two. */
export function frameAfter(turns: number, headings: number): number {
  return Math.round(turns * headings) & (headings - 1);
}

/** The frame for a compass heading. */
export function frameForCompass(heading: number, headings: number): number {
  return frameAfter(turnsTo(heading - 90), headings);
}
