/**
 * The second mission's lake. It is cut into the mainland's outline by a slit: one polygon then holds both shores, and
 * clipping, filling and distances treat the water as outside like any sea.
 */

import { THEATER_SIZE } from "../../core/constants.js";
import { asShare } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { noise1 } from "../noise/line-noise.js";
import type { Lake, Polygon, Vertex } from "./landmass.js";
import { flagCoast, pointInPolygon, polygonArea } from "./polygon.js";
import { roughen } from "./roughen.js";

/** The theatre side that the lake's sizes are given for. */
const REFERENCE_SIZE = 245_650;

/** A rough ellipse near the middle of the map. */
export function lakeOutline(seed: string): Lake {
  const random = new SeededRandom(`${seed}-lake`);
  const scale = THEATER_SIZE / REFERENCE_SIZE;
  const cx = random.range(0.55, 0.62) * THEATER_SIZE;
  const cy = random.range(0.42, 0.58) * THEATER_SIZE;
  const rx = random.range(22_000, 27_000) * scale;
  const ry = random.range(17_000, 22_000) * scale;
  const turn = random.range(-0.5, 0.5);
  const headlands = noise1(random, 0.9, -0.1, 7);
  const coves = noise1(random, 0.3, -0.1, 7);
  const corners: Vertex[] = [];
  for (let i = 0; i < 20; i++) {
    const angle = (i / 20) * 2 * Math.PI;
    const r = 1 + 0.18 * headlands(angle) + 0.07 * coves(angle);
    const u = Math.cos(angle) * rx * r;
    const v = Math.sin(angle) * ry * r;
    corners.push({
      x: cx + u * Math.cos(turn) - v * Math.sin(turn),
      y: cy + u * Math.sin(turn) + v * Math.cos(turn),
    });
  }
  const pts = flagCoast(roughen(corners, random, 4, 0.45, true));
  const lake: Lake = {
    pts,
    cx,
    cy,
    x0: Infinity,
    y0: Infinity,
    x1: -Infinity,
    y1: -Infinity,
    slitX: 0,
    slitY: 0,
  };
  for (const point of pts) {
    point.lake = true;
    lake.x0 = Math.min(lake.x0, point.x);
    lake.y0 = Math.min(lake.y0, point.y);
    lake.x1 = Math.max(lake.x1, point.x);
    lake.y1 = Math.max(lake.y1, point.y);
  }
  return lake;
}

/** The land's outline with the lake cut out, joined to it by a slit that runs east from the lake's eastmost point. */
export function withLake(outline: Polygon, lake: Lake): Polygon {
  const { pts } = lake;
  let east = 0;
  for (let i = 1; i < pts.length; i++) if (pts[i].x > pts[east].x) east = i;
  const start = pts[east];
  const rest = [...pts.slice(east + 1), ...pts.slice(0, east)];
  // The ring runs against the outline, so that it is a hole for every filling rule.
  if (Math.sign(polygonArea(pts)) === Math.sign(polygonArea(outline))) rest.reverse();
  lake.slitX = start.x;
  lake.slitY = start.y;

  let corner = 0;
  for (let i = 1; i < outline.length; i++) {
    const p = outline[i];
    const best = outline[corner];
    if (p.x > best.x || (p.x === best.x && p.y > best.y)) corner = i;
  }
  const slitEnd = { x: outline[corner].x, y: lake.slitY };
  return [
    ...outline.slice(0, corner + 1),
    slitEnd,
    start,
    ...rest,
    { ...start },
    { ...slitEnd },
    ...outline.slice(corner + 1),
  ];
}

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
    const t = asShare(((x - a.x) * dx + (y - a.y) * dy) / (dx * dx + dy * dy || 1));
    const ex = a.x + dx * t - x;
    const ey = a.y + dy * t - y;
    const square = ex * ex + ey * ey;
    if (square < best) best = square;
  }
  const distance = Math.sqrt(best);
  return pointInPolygon(x, y, pts) ? -distance : distance;
}
