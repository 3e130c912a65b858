/** Answers what nearly everything asks of the map: land or sea, whose land, and which piece's ground. */

import type { Island } from "../core/island.js";
import { pointInPolygon } from "../landscape/index.js";
import type { Polygon } from "../landscape/landmass/landmass.js";
import type { RiverIndex } from "../landscape/rivers/river-index.js";

/** An island's or a sector's outline with the box that rejects most points. */
interface LandShape {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
  points: Polygon;
  /** Null without rivers. */
  rivers: RiverIndex | null;
  name: string;
}

let landShapes: LandShape[] = [];

/** Takes over the outlines of a theatre. Land past the map's edge has none: it counts as sea. */
export function setLandShapes(islands: readonly Island[]): void {
  landShapes = [];
  for (const { points, riverIndex, landmass, name } of islands) {
    if (points.length === 0) continue;
    const shape: LandShape = {
      x0: Infinity,
      y0: Infinity,
      x1: -Infinity,
      y1: -Infinity,
      points,
      rivers: landmass?.riverIndex ?? riverIndex,
      name,
    };
    for (const { x, y } of points) {
      shape.x0 = Math.min(shape.x0, x);
      shape.y0 = Math.min(shape.y0, y);
      shape.x1 = Math.max(shape.x1, x);
      shape.y1 = Math.max(shape.y1, y);
    }
    if (shape.rivers?.empty) shape.rivers = null;
    landShapes.push(shape);
  }
}

/** The first outline round a point. Rivers count as its land. */
function shapeAt(x: number, y: number): LandShape | null {
  for (let i = 0; i < landShapes.length; i++) {
    const shape = landShapes[i];
    if (x < shape.x0 || x > shape.x1 || y < shape.y0 || y > shape.y1) continue;
    if (pointInPolygon(x, y, shape.points)) return shape;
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
