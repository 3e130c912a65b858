/** The warning receiver's geometry: a square round the jet, north up, and where a thing lies on it. */

import { PIXELS_PER_MILE } from "../../../core/constants.js";
import type { Point } from "../../../core/geometry.js";
import { player } from "../../../core/player.js";
import { hudRangeFactor } from "../../../flight/index.js";

/** Half the square's side, px. */
export const SCOPE = 150;
/** The outer ring: what is held at the square's edge lies outside it. */
export const RING = 147.5;
/** Miles at the ring for a range factor of 1. */
const RANGE_MI = 10;

/** World units at the outer ring. */
export function scopeRange(): number {
  return RANGE_MI * PIXELS_PER_MILE * hudRangeFactor();
}

/** The last place asked for, px from the centre: one record for all, so that nothing is made per contact. */
export const spot = { x: 0, y: 0, isInside: false };

/** Finds a world point's place on the scope, wherever it lies. */
export function place(x: number, y: number): typeof spot {
  const k = RING / scopeRange();
  spot.x = (x - player.x) * k;
  spot.y = (y - player.y) * k;
  spot.isInside = Math.abs(spot.x) <= SCOPE && Math.abs(spot.y) <= SCOPE;
  return spot;
}

/** The same, held at the square's edge in its direction. */
export function placeHeld(at: Point): typeof spot {
  place(at.x, at.y);
  const beyond = Math.max(Math.abs(spot.x), Math.abs(spot.y)) / SCOPE;
  if (beyond > 1) {
    spot.x /= beyond;
    spot.y /= beyond;
  }
  return spot;
}

/** The same, held on the outer ring. */
export function placeOnRing(at: Point): typeof spot {
  place(at.x, at.y);
  const beyond = Math.hypot(spot.x, spot.y) / RING;
  if (beyond > 1) {
    spot.x /= beyond;
    spot.y /= beyond;
  }
  return spot;
}
