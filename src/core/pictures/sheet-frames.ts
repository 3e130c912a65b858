/** Cuts sprite sheets into frames. A trimmed frame keeps its full size, so anchors and points stay the same. */

import { Rectangle, Texture } from "pixi.js";
import type { Point } from "../geometry.js";

/** Picture, rectangle of visible pixels in it, and its place in the full frame, px. */
export type PageRow = readonly [
  page: number,
  x: number,
  y: number,
  w: number,
  h: number,
  trimX: number,
  trimY: number,
];

/** The full frame that a rectangle of visible pixels was trimmed out of, and where it lay there, px. */
interface FullFrame {
  trimX: number;
  trimY: number;
  frameW: number;
  frameH: number;
  anchor?: Point;
}

/** One frame of a sheet, from its rectangle there. */
export function cutFrame(
  picture: Texture,
  x: number,
  y: number,
  w: number,
  h: number,
  { trimX, trimY, frameW, frameH, anchor }: FullFrame = { trimX: 0, trimY: 0, frameW: w, frameH: h },
): Texture {
  if (!(x >= 0 && y >= 0 && w > 0 && h > 0 && x + w <= picture.width && y + h <= picture.height))
    throw new Error(`${picture.label} is too small for its frame at ${x}, ${y}`);
  const isTrimmed = w !== frameW || h !== frameH;
  return new Texture({
    source: picture.source,
    frame: new Rectangle(x, y, w, h),
    orig: isTrimmed ? new Rectangle(0, 0, frameW, frameH) : undefined,
    trim: isTrimmed ? new Rectangle(trimX, trimY, w, h) : undefined,
    defaultAnchor: anchor,
  });
}

/** Frames to a side of the hull sheets: 64 headings. */
const GRID_SIDE = 8;

/** An even grid of untrimmed frames, read row by row from the top left. */
export function cutGrid(picture: Texture): Texture[] {
  const w = picture.width / GRID_SIDE;
  const h = picture.height / GRID_SIDE;
  return Array.from({ length: GRID_SIDE * GRID_SIDE }, (_, frame) =>
    cutFrame(picture, (frame % GRID_SIDE) * w, Math.floor(frame / GRID_SIDE) * h, w, h),
  );
}
