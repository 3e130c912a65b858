/** Polygon helpers: point tests, clipping to convex cells, distances and areas, in world units. */

import type { Polygon, Vertex } from "./landmass.js";

type Points = readonly { readonly x: number; readonly y: number }[];

/** The even-odd test. */
export function pointInPolygon(x: number, y: number, polygon: Points): boolean {
  let inside = false;
  for (let j = 0, k = polygon.length - 1; j < polygon.length; k = j++) {
    const a = polygon[j];
    const b = polygon[k];
    if (a.y > y !== b.y > y && x < a.x + ((b.x - a.x) * (y - a.y)) / (b.y - a.y)) inside = !inside;
  }
  return inside;
}

/** Half the sum of the edges' cross products: its sign tells which way the polygon runs. */
export function polygonArea(polygon: Points): number {
  let sum = 0;
  for (let i = 0; i < polygon.length; i++) {
    const p = polygon[i];
    const q = polygon[i + 1 < polygon.length ? i + 1 : 0];
    sum += p.x * q.y - q.x * p.y;
  }
  return sum / 2;
}

/** The polygon's part where a·x + b·y ≤ c. Kept vertices stay the same objects, so their flags go with them. */
export function clipHalfPlane(polygon: Polygon, a: number, b: number, c: number): Polygon {
  const kept: Polygon = [];
  for (let i = 0; i < polygon.length; i++) {
    const p = polygon[i];
    const q = polygon[i + 1 < polygon.length ? i + 1 : 0];
    const fp = a * p.x + b * p.y - c;
    const fq = a * q.x + b * q.y - c;
    if (fp <= 0) kept.push(p);
    if (fp <= 0 !== fq <= 0) {
      const t = fp / (fp - fq);
      kept.push({ x: p.x + (q.x - p.x) * t, y: p.y + (q.y - p.y) * t });
    }
  }
  return kept;
}

/** The polygon's part inside a convex one, whichever way that runs. */
export function clipToConvex(polygon: Polygon, convex: Points): Polygon {
  const sign = Math.sign(polygonArea(convex)) || 1;
  let kept = polygon;
  for (let i = 0; i < convex.length && kept.length > 0; i++) {
    const a = convex[i];
    const b = convex[i + 1 < convex.length ? i + 1 : 0];
    const nx = (b.y - a.y) * sign;
    const ny = -(b.x - a.x) * sign;
    kept = clipHalfPlane(kept, nx, ny, nx * a.x + ny * a.y);
  }
  return kept;
}

/** Signed distance to a convex polygon's border, positive inside; outside, the largest excess over an edge's line. */
export function convexDistance(x: number, y: number, convex: Points): number {
  // Which way the polygon runs is known only after its last edge: until then both answers are kept.
  let area = 0;
  let least = Infinity;
  let most = -Infinity;
  for (let i = 0; i < convex.length; i++) {
    const a = convex[i];
    const b = convex[i + 1 < convex.length ? i + 1 : 0];
    area += a.x * b.y - b.x * a.y;
    const length = Math.sqrt((b.x - a.x) ** 2 + (b.y - a.y) ** 2) || 1;
    const distance = ((b.y - a.y) / length) * (a.x - x) - ((b.x - a.x) / length) * (a.y - y);
    if (distance < least) least = distance;
    if (distance > most) most = distance;
  }
  return area < 0 ? -most : least;
}

/** Flags every vertex as lying on a shore. */
export function flagCoast<T extends Vertex>(points: T[]): T[] {
  for (const point of points) point.coast = true;
  return points;
}
