/** Which of several places lies next when the highlight is pushed one way. */

import type { Point } from "../../core/geometry.js";
import { DIRS, type Direction } from "./directions.js";

/** A pixel sideways costs as much as this many ahead. */
const SIDE_WEIGHT = 2.2;
/** What lies no more than this far ahead is beside, not ahead, px. */
const LEAST_ADVANCE = 4;
/** Pushed left or right, the eye stays in its row: what lies this many times further up or down is not that way. */
const OUT_OF_ROW = 4;

export function nearestIn<T>(
  places: readonly T[],
  from: Readonly<Point>,
  direction: Direction,
  centreOf: (place: T) => Point,
): T | null {
  const { x: dx, y: dy } = DIRS[direction];
  let nearest: T | null = null;
  let least = Infinity;
  for (const place of places) {
    const { x, y } = centreOf(place);
    const [vx, vy] = [x - from.x, y - from.y];
    const ahead = vx * dx + vy * dy;
    const aside = Math.abs(vx * dy - vy * dx);
    const cost = ahead + SIDE_WEIGHT * aside;
    if (ahead <= LEAST_ADVANCE || cost >= least) continue;
    if (dx !== 0 && aside > OUT_OF_ROW * ahead) continue;
    nearest = place;
    least = cost;
  }
  return nearest;
}
