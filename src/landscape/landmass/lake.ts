/** The second mission's lake: questions about its shore and the slit that joins it to the land's outline. */

import { unit } from "../ground/smooth.js";
import type { Lake, Vertex } from "./landmass.js";
import { pointInPolygon } from "./polygon.js";

/** How far an end may lie off the slit's line and still count as on it, world units. */
const SLIT_TOLERANCE = 0.5;

/** True for an outline edge that is the slit's, not a shore: maps leave it out of coast lines. */
export function isLakeSlit(a: Vertex, b: Vertex, lake: Lake | null): boolean {
  return (
    lake !== null &&
    Math.abs(a.y - lake.slitY) <= SLIT_TOLERANCE &&
    Math.abs(b.y - lake.slitY) <= SLIT_TOLERANCE &&
    Math.min(a.x, b.x) >= lake.slitX - SLIT_TOLERANCE
  );
}

/** Signed distance to the lake's shore, positive on land; `reach` for points farther than that from its box. */
export function lakeDistance(lake: Lake, x: number, y: number, reach = Infinity): number {
  if (x < lake.x0 - reach || x > lake.x1 + reach || y < lake.y0 - reach || y > lake.y1 + reach) return reach;
  const { pts } = lake;
  let best = Infinity;
  for (let i = 0, k = pts.length - 1; i < pts.length; k = i++) {
    const a = pts[k];
    const dx = pts[i].x - a.x;
    const dy = pts[i].y - a.y;
    const t = unit(((x - a.x) * dx + (y - a.y) * dy) / (dx * dx + dy * dy || 1));
    const ex = a.x + dx * t - x;
    const ey = a.y + dy * t - y;
    const square = ex * ex + ey * ey;
    if (square < best) best = square;
  }
  const distance = Math.sqrt(best);
  return pointInPolygon(x, y, pts) ? -distance : distance;
}
