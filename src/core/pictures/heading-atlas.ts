/**
 * Pre-angled sprites from heading atlases: one picture, or a few pages, with trimmed frames of a model at every
 * heading, and beside it a data file that says where each frame lies and where the model's origin is in it.
 */

import type { Texture } from "pixi.js";
import { cutFrame } from "./sheet-frames.js";

/** x, y, w, h, trimX, trimY, frameW, frameH, anchorX, anchorY, then the sheet's own extra points, all px. */
export type AtlasRow = readonly number[];
/** An `AtlasRow` without extra points, with the number of its page before it. */
export type PagedRow = readonly number[];

export interface AtlasFrame {
  tex: Texture;
  /** The model's origin as a share of the full frame: the anchor of a sprite that stands on the model's point. */
  ax: number;
  ay: number;
}

export function atlasFrame(page: Texture, row: AtlasRow): AtlasFrame {
  const [x, y, w, h, trimX, trimY, frameW, frameH, anchorX, anchorY] = row;
  const ax = anchorX / frameW;
  const ay = anchorY / frameH;
  return { tex: cutFrame(page, x, y, w, h, trimX, trimY, frameW, frameH, { x: ax, y: ay }), ax, ay };
}

export function pagedAtlasFrame(pages: readonly Texture[], row: PagedRow): AtlasFrame {
  return atlasFrame(pages[row[0]], row.slice(1));
}

const { round } = Math;

/**
 * The frame that shows a model best that has made so many turns since frame 0, in a set of `headings` frames: a power
 * of two. It and the next one are short enough for the engine to build them into their callers, so that no angle of
 * the hundreds in a frame becomes an object.
 */
export function frameForTurns(turns: number, headings: number): number {
  return round(turns * headings) & (headings - 1);
}

/** Map angle of a model's nose in frame 0, degrees: south-west. Later frames turn anticlockwise. */
const FIRST_FRAME_ANGLE = 135;

/** The frame that shows a nose along a map angle (degrees from east, y south) best. */
export function frameForMapAngle(degrees: number, headings: number): number {
  return frameForTurns((FIRST_FRAME_ANGLE - degrees) / 360, headings);
}

/** The same for a compass heading. */
export function frameForCompass(heading: number, headings: number): number {
  return frameForMapAngle(heading - 90, headings);
}
