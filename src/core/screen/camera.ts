/** Where the view lies on the map and how much of it the screen shows. */

import { VIEW_SQUASH } from "../constants.js";
import type { Point } from "../geometry.js";

/** The view's placement; the drawing places it every frame, the tick eases its look-ahead. */
export const camera = {
  /** World point at the view's top-left. */
  x: 0,
  y: 0,
  /** The world layer's scale: screen height / `VIEW_HEIGHT_PX`. */
  zoom: 1,
  /** Look-ahead in screen px at zoom 1. */
  offsetX: 0,
  offsetY: 0,
  /** Extra shift that shows the jet higher on deck and runway. */
  baseOffsetY: 0,
  prevOffsetX: 0,
  prevOffsetY: 0,
  prevBaseOffsetY: 0,
};

/** The visible area in zoom-1 units: `w` world units across; `h` / `VIEW_SQUASH` world units north to south. */
export const view = {
  w: globalThis.innerWidth ?? 1920,
  h: globalThis.innerHeight ?? 1080,
};

/** True for a map point in the view, or outside it by less than `margin` world units. */
export function isNearView({ x, y }: Readonly<Point>, margin: number): boolean {
  return (
    x > camera.x - margin &&
    x < camera.x + view.w + margin &&
    y > camera.y - margin &&
    y < camera.y + view.h / VIEW_SQUASH + margin
  );
}

/** True for a point drawn on the screen, or within `margin` px of it at zoom 1. */
export function isOnScreen({ x, y }: Readonly<Point>, margin = 0): boolean {
  const left = x - camera.x;
  const top = (y - camera.y) * VIEW_SQUASH;
  return left >= -margin && top >= -margin && left <= view.w + margin && top <= view.h + margin;
}
