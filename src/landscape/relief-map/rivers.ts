/**
 * Draws the rivers into the relief picture. A canvas would take seconds to stroke their hundred thousand segments; here
 * each pixel near a river takes the nearest segment's cover, and is painted once.
 */

import { asShare } from "../../core/numbers.js";
import type { River } from "../rivers/river.js";
import type { ReliefPicture } from "./land.js";

const COLOUR = [70, 140, 190] as const;
const OPACITY = 0.95;
/** Rivers are drawn wider than life, so that they read, and never finer than the least half width, px. */
const WIDER = 2.2;
const LEAST = 0.3;

export function paintRivers({ size, corner, px, pixels }: ReliefPicture, rivers: readonly River[]): void {
  /** How much of each pixel is river, 0 to 255. */
  const cover = new Uint8Array(size * size);
  for (const { pts, hw } of rivers) {
    let ax = (pts[0] - corner) / px;
    let ay = (pts[1] - corner) / px;
    for (let i = 1; i < hw.length; i++) {
      const bx = (pts[2 * i] - corner) / px;
      const by = (pts[2 * i + 1] - corner) / px;
      // Segments are shorter than a pixel: several make a stroke.
      if (i + 1 < hw.length && (bx - ax) ** 2 + (by - ay) ** 2 < 1) continue;
      coverStroke(cover, size, ax, ay, bx, by, Math.max(LEAST, (WIDER * hw[i]) / px));
      ax = bx;
      ay = by;
    }
  }
  for (let pixel = 0; pixel < cover.length; pixel++) {
    if (cover[pixel] === 0) continue;
    const share = (cover[pixel] / 255) * OPACITY;
    const at = pixel * 4;
    for (let c = 0; c < 3; c++) pixels[at + c] += (COLOUR[c] - pixels[at + c]) * share;
    pixels[at + 3] = Math.max(pixels[at + 3], 255 * share);
  }
}

/** Raises the cover of the pixels within `half` of a stroke, softly at its edge. */
function coverStroke(
  cover: Uint8Array,
  size: number,
  ax: number,
  ay: number,
  bx: number,
  by: number,
  half: number,
): void {
  const reach = half + 0.5;
  const dx = bx - ax;
  const dy = by - ay;
  const square = dx * dx + dy * dy || 1;
  const right = Math.min(size - 1, Math.floor(Math.max(ax, bx) + reach));
  const bottom = Math.min(size - 1, Math.floor(Math.max(ay, by) + reach));
  for (let y = Math.max(0, Math.floor(Math.min(ay, by) - reach)); y <= bottom; y++)
    for (let x = Math.max(0, Math.floor(Math.min(ax, bx) - reach)); x <= right; x++) {
      const cx = x + 0.5 - ax;
      const cy = y + 0.5 - ay;
      const t = asShare((cx * dx + cy * dy) / square);
      const away = Math.sqrt((cx - dx * t) ** 2 + (cy - dy * t) ** 2);
      // A stroke finer than a pixel covers no more of it than its own width.
      const share = Math.min(1, 2 * half, reach - away) * 255;
      const pixel = y * size + x;
      if (share > cover[pixel]) cover[pixel] = share;
    }
}
