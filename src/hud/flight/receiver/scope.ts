/** The warning receiver's geometry: a square round the jet, north up, and where a thing lies on it. */

import { PIXELS_PER_MILE } from "../../../core/constants.js";
import type { Point } from "../../../core/geometry.js";
import { player } from "../../../core/jet/player.js";
import { hudRangeFactor } from "../hud-range.js";

/** Half the square's side, px. */
export const SCOPE = 150;
/** The outer ring: what is held at the square's edge lies outside it. */
export const RING = 147.5;
/** Miles at the ring for a range factor of 1. */
export const RANGE_MI = 10;

/** World units at the outer ring. */
export function scopeRange(): number {
  return RANGE_MI * PIXELS_PER_MILE * hudRangeFactor();
}

/** As the range button left it. */
export const scope = {
  /** Px to a world unit. */
  k: 0,
  /** World units from the jet to the square's side. */
  reach: 0,
};

/** At the start of a frame. */
export function updateScope(): void {
  scope.k = RING / scopeRange();
  scope.reach = SCOPE / scope.k;
}

// These three change a point in place, so that nothing is made for each of a thousand contacts.

/** Turns a world point into px from the square's middle. */
export function toScope(at: Point): void {
  at.x = (at.x - player.x) * scope.k;
  at.y = (at.y - player.y) * scope.k;
}

/** The same, held at the square's edge in its direction. */
export function toScopeHeld(at: Point): void {
  toScope(at);
  const beyond = Math.max(Math.abs(at.x), Math.abs(at.y)) / SCOPE;
  if (beyond <= 1) return;
  at.x /= beyond;
  at.y /= beyond;
}

/** The same, held on the outer ring. */
export function toScopeRing(at: Point): void {
  toScope(at);
  const beyond = Math.sqrt(at.x * at.x + at.y * at.y) / RING;
  if (beyond <= 1) return;
  at.x /= beyond;
  at.y /= beyond;
}
