/** The wingman's search of a tasking's circle. */

import type { Point } from "../core/geometry.js";

/** World units from one point of a lap to the next, and the fewest points. */
const STEP = 1200;
const LEAST = 6;

function lap({ x, y }: Readonly<Point>, radius: number): Point[] {
  const count = Math.max(LEAST, Math.round((2 * Math.PI * radius) / STEP));
  return Array.from({ length: count }, (_, i) => {
    const angle = (2 * Math.PI * i) / count;
    return { x: x + radius * Math.cos(angle), y: y + radius * Math.sin(angle) };
  });
}

/** Two closed laps, the inner one first. */
export function lapsRound(area: Readonly<Point & { r: number }>): Point[][] {
  return [lap(area, 0.45 * area.r), lap(area, area.r)];
}
