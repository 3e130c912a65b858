/** The sectors' and islands' outlines as paths for the map, worked out once for each scale. */

import type { Island } from "../../core/world/island.js";
import { pointInPolygon } from "../../landscape/index.js";
import type { Lake, Vertex } from "../../landscape/landmass/landmass.js";
import { lakeSlit, mapLake } from "../../world/index.js";
import type { MapView } from "./map-view.js";

/** An island's paths: its land, and its border, which leaves out what runs through mission 2's lake. */
interface OutlinePaths {
  scaleX: number;
  scaleY: number;
  land: Path2D;
  border: Path2D;
}

/** No outline goes farther from its middle than this many times the island's size. */
const OUTLINE_REACH = 1.3;

/** True when a world point lies on an island or in a sector. */
export function isLand({ x, y, size, points }: Island, px: number, py: number): boolean {
  const reach = OUTLINE_REACH * size;
  return Math.abs(px - x) < reach && Math.abs(py - y) < reach && pointInPolygon(px, py, points);
}

const known = new WeakMap<Island, OutlinePaths>();

export function outlinePaths({ scaleX, scaleY }: MapView, island: Island): Readonly<OutlinePaths> {
  let paths = known.get(island);
  if (paths?.scaleX !== scaleX || paths.scaleY !== scaleY) {
    const land = new Path2D();
    for (const { x, y } of island.points) land.lineTo(x * scaleX, y * scaleY);
    land.closePath();
    const border = mapLake ? pathAroundLake(island, mapLake, scaleX, scaleY) : land;
    paths = { scaleX, scaleY, land, border };
    known.set(island, paths);
  }
  return paths;
}

/** Borders over the lake's box are followed in steps of this length, world units. */
const BORDER_STEP = 500;

/** Sectors meet in the middle of the lake, and a slit ties it to the outline: neither shows on the water. */
function pathAroundLake({ points }: Island, lake: Lake, scaleX: number, scaleY: number): Path2D {
  const path = new Path2D();
  let isDrawing = false;
  for (let i = 0; i < points.length; i++) {
    const a = points[i];
    const b = points[(i + 1) % points.length];
    if (lakeSlit(a, b)) {
      isDrawing = false;
      continue;
    }
    if (!isDrawing) path.moveTo(a.x * scaleX, a.y * scaleY);
    isDrawing = true;
    const crosses = mayCross(lake, a, b);
    const steps = crosses ? Math.ceil(Math.hypot(b.x - a.x, b.y - a.y) / BORDER_STEP) : 1;
    for (let step = 1; step <= steps; step++) {
      const x = a.x + ((b.x - a.x) * step) / steps;
      const y = a.y + ((b.y - a.y) * step) / steps;
      if (crosses && isInLake(lake, x, y)) path.moveTo(x * scaleX, y * scaleY);
      else path.lineTo(x * scaleX, y * scaleY);
    }
  }
  return path;
}

/** True when an edge may run through the lake: its own shore does not. */
function mayCross({ x0, y0, x1, y1 }: Lake, a: Vertex, b: Vertex): boolean {
  if (a.lake && b.lake) return false;
  return (
    Math.max(a.x, b.x) > x0 && Math.min(a.x, b.x) < x1 && Math.max(a.y, b.y) > y0 && Math.min(a.y, b.y) < y1
  );
}

function isInLake({ x0, y0, x1, y1, pts }: Lake, x: number, y: number): boolean {
  return x > x0 && x < x1 && y > y0 && y < y1 && pointInPolygon(x, y, pts);
}
