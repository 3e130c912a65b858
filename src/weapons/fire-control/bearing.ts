/** How an aircraft sees a point: how far it is, and whether it is on the screen. */

import { VIEW_SQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { camera, view } from "../../core/screen/camera.js";

/** Squared world units. */
export function distanceSq(from: Readonly<Point>, { x, y }: Readonly<Point>): number {
  return (x - from.x) ** 2 + (y - from.y) ** 2;
}

/** A point drawn on the screen, or within `margin` px of it at zoom 1. */
export function isOnScreen(x: number, y: number, margin = 0): boolean {
  const left = x - camera.x;
  const top = (y - camera.y) * VIEW_SQUASH;
  return left >= -margin && top >= -margin && left <= view.w + margin && top <= view.h + margin;
}
