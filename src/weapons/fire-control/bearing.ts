/** How an aircraft sees a point: how far it is, and how far off the nose. */

import { VIEW_SQUASH } from "../../core/constants.js";
import type { Point, Pose } from "../../core/geometry.js";
import { camera, view } from "../../core/screen/camera.js";

/** Squared world units. */
export function distanceSq(from: Readonly<Point>, { x, y }: Readonly<Point>): number {
  return (x - from.x) ** 2 + (y - from.y) ** 2;
}

/** Degrees off the nose, 0 to 180. */
export function offNose(from: Readonly<Pose>, { x, y }: Readonly<Point>): number {
  const heading = (from.heading * Math.PI) / 180;
  const dx = x - from.x;
  const dy = y - from.y;
  const ahead = dx * Math.sin(heading) - dy * Math.cos(heading);
  const aside = dx * Math.cos(heading) + dy * Math.sin(heading);
  return (Math.atan2(Math.abs(aside), ahead) * 180) / Math.PI;
}

/** A point drawn on the screen, or within `margin` px of it at zoom 1. */
export function isOnScreen(x: number, y: number, margin = 0): boolean {
  const left = x - camera.x;
  const top = (y - camera.y) * VIEW_SQUASH;
  return left >= -margin && top >= -margin && left <= view.w + margin && top <= view.h + margin;
}
