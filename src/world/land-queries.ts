/** Answers what nearly everything asks of the map: land or sea, whose land, and which piece's ground. */

import type { Point } from "../core/geometry.js";
import type { Island } from "../core/world/island.js";
import { OutlineIndex } from "../landscape/index.js";
import type { Polygon } from "../landscape/landmass/landmass.js";
import type { RiverIndex } from "../landscape/rivers/river-index.js";

/** An island's or a sector's land. */
interface LandShape {
  outline: OutlineIndex;
  /** Null without rivers. */
  rivers: RiverIndex | null;
  name: string;
}

let landShapes: LandShape[] = [];

/** Takes over the outlines of a theatre. Land past the map's edge has none: it counts as sea. */
export function setLandShapes(islands: readonly Island[]): void {
  landShapes = islands
    .filter(({ points }) => points.length > 0)
    .map(({ points, riverIndex, landmass, name }) => {
      const rivers = landmass?.riverIndex ?? riverIndex;
      return { outline: new OutlineIndex(points), rivers: rivers?.empty ? null : (rivers ?? null), name };
    });
}

/** The first outline round a point, by the even-odd rule. Rivers count as its land. */
function shapeAt(at: Readonly<Point>): LandShape | null {
  for (const shape of landShapes) if (shape.outline.contains(at)) return shape;
  return null;
}

/** True for a thing on land, rivers counted as water. */
export function isOnLand(thing: Readonly<Point>): boolean {
  const shape = shapeAt(thing);
  return shape !== null && !shape.rivers?.covers(thing);
}

/** The same for a map point. */
export function landAt(x: number, y: number): boolean {
  return isOnLand({ x, y });
}

/** True inside a shore, rivers counted as land. */
export function insideShore(x: number, y: number): boolean {
  return shapeAt({ x, y }) !== null;
}

/** The name of the island or sector round a point, its rivers included; null over the sea. */
export function landNameAt(at: Readonly<Point>): string | null {
  return shapeAt(at)?.name || null;
}

/** True inside a piece's convex cell, its edges included; a sea island has no cell and owns every point. */
export function ownsPoint({ cell }: { cell: Polygon | null }, { x, y }: Readonly<Point>): boolean {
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
