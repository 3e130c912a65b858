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

/** A world point as px from the square's middle. */
export function toScope({ x, y }: Readonly<Point>): Point {
  return { x: (x - player.x) * scope.k, y: (y - player.y) * scope.k };
}

/** The same, held at the square's edge in its direction. */
export function toScopeHeld(point: Readonly<Point>): Point {
  const { x, y } = toScope(point);
  const beyond = Math.max(1, Math.abs(x) / SCOPE, Math.abs(y) / SCOPE);
  return { x: x / beyond, y: y / beyond };
}

/** The same, held on the outer ring. */
export function toScopeRing(point: Readonly<Point>): Point {
  const { x, y } = toScope(point);
  const beyond = Math.max(1, Math.sqrt(x * x + y * y) / RING);
  return { x: x / beyond, y: y / beyond };
}
