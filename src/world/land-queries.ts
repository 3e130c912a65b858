/** Answers what nearly everything asks of the map: land or sea, whose land, and which piece's ground. */

import type { Island } from "../core/island.js";
import type { Polygon } from "../landscape/landmass/landmass.js";
import type { RiverIndex } from "../landscape/rivers/river-index.js";

/** An island's or a sector's outline, its edges sorted into rows so that a query meets only a few of them. */
interface LandShape {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
  /** Per row of `ROW` world units from y0 on, the edges that pass through it: ax, ay, bx, by each. */
  rows: Float64Array[];
  /** Null without rivers. */
  rivers: RiverIndex | null;
  name: string;
}

const ROW = 1000;

let landShapes: LandShape[] = [];

function edgeRows(points: Polygon, y0: number, y1: number): Float64Array[] {
  const rows: number[][] = Array.from({ length: Math.floor((y1 - y0) / ROW) + 1 }, () => []);
  for (let j = 0, k = points.length - 1; j < points.length; k = j++) {
    const a = points[j];
    const b = points[k];
    const last = Math.floor((Math.max(a.y, b.y) - y0) / ROW);
    for (let row = Math.floor((Math.min(a.y, b.y) - y0) / ROW); row <= last; row++)
      rows[row].push(a.x, a.y, b.x, b.y);
  }
  return rows.map((edges) => Float64Array.from(edges));
}

/** Takes over the outlines of a theatre. Land past the map's edge has none: it counts as sea. */
export function setLandShapes(islands: readonly Island[]): void {
  landShapes = [];
  for (const { points, riverIndex, landmass, name } of islands) {
    if (points.length === 0) continue;
    let [x0, y0, x1, y1] = [Infinity, Infinity, -Infinity, -Infinity];
    for (const { x, y } of points) {
      x0 = Math.min(x0, x);
      y0 = Math.min(y0, y);
      x1 = Math.max(x1, x);
      y1 = Math.max(y1, y);
    }
    const rivers = landmass?.riverIndex ?? riverIndex;
    landShapes.push({
      x0,
      y0,
      x1,
      y1,
      rows: edgeRows(points, y0, y1),
      rivers: rivers?.empty ? null : rivers,
      name,
    });
  }
}

/** The first outline round a point, by the even-odd rule. Rivers count as its land. */
function shapeAt(x: number, y: number): LandShape | null {
  for (let i = 0; i < landShapes.length; i++) {
    const shape = landShapes[i];
    if (x < shape.x0 || x > shape.x1 || y < shape.y0 || y > shape.y1) continue;
    const edges = shape.rows[Math.floor((y - shape.y0) / ROW)];
    let inside = false;
    for (let e = 0; e < edges.length; e += 4) {
      const ay = edges[e + 1];
      const by = edges[e + 3];
      if (ay > y !== by > y && x < edges[e] + ((edges[e + 2] - edges[e]) * (y - ay)) / (by - ay))
        inside = !inside;
    }
    if (inside) return shape;
  }
  return null;
}

/** True on land, rivers counted as water. */
export function landAt(x: number, y: number): boolean {
  const shape = shapeAt(x, y);
  if (!shape) return false;
  return !shape.rivers || shape.rivers.bankDistance(x, y) >= 0;
}

/** True inside a shore, rivers counted as land. */
export function insideShore(x: number, y: number): boolean {
  return shapeAt(x, y) !== null;
}

/** The name of the island or sector round a point, its rivers included; null over the sea. */
export function landNameAt(x: number, y: number): string | null {
  return shapeAt(x, y)?.name || null;
}

/** True inside a piece's convex cell, its edges included; a sea island has no cell and owns every point. */
export function ownsPoint(piece: { cell: Polygon | null }, x: number, y: number): boolean {
  const { cell } = piece;
  if (!cell) return true;
  let side = 0;
  for (let i = 0, last = cell.length - 1; i <= last; i++) {
    const a = cell[i];
    const b = cell[i === last ? 0 : i + 1];
    const cross = (b.x - a.x) * (y - a.y) - (b.y - a.y) * (x - a.x);
    if (cross === 0) continue;
    if (side === 0) side = cross;
    else if (side > 0 !== cross > 0) return false;
  }
  return true;
}
