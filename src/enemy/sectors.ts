/** Which sectors lie next to each other. */

import { PIXELS_PER_MILE } from "../core/constants.js";
import { segmentDistance } from "../core/geometry.js";
import type { Island } from "../core/world/island.js";
import type { Polygon } from "../landscape/landmass/landmass.js";
import { theaterManager } from "../theatre/index.js";

/** Sea islands with no more water than this between them are neighbours. */
const ADJ_GAP = 15 * PIXELS_PER_MILE;
/** Outlines that run this close together are one border, world units. */
const TOUCH = 60;
/** A corner alone makes no border. */
const BORDER_POINTS = 2;

interface Box {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

function boxOf(outline: Polygon): Box {
  const box = { x0: Infinity, y0: Infinity, x1: -Infinity, y1: -Infinity };
  for (const { x, y } of outline) {
    box.x0 = Math.min(box.x0, x);
    box.y0 = Math.min(box.y0, y);
    box.x1 = Math.max(box.x1, x);
    box.y1 = Math.max(box.y1, y);
  }
  return box;
}

/** The widest gap between two boxes along an axis; 0 where they overlap. */
const gapBetween = (a: Box, b: Box): number =>
  Math.max(0, a.x0 - b.x1, b.x0 - a.x1, a.y0 - b.y1, b.y0 - a.y1);

function isNearOutline(x: number, y: number, outline: Polygon): boolean {
  return outline.some((end, i) => {
    const start = outline.at(i - 1)!;
    return segmentDistance(x, y, start.x, start.y, end.x, end.y) <= TOUCH;
  });
}

function shareBorder(a: Island, b: Island, boxB: Box): boolean {
  let shared = 0;
  for (const { x, y } of a.points) {
    const isOutside = gapBetween({ x0: x, y0: y, x1: x, y1: y }, boxB) > TOUCH;
    if (isOutside || !isNearOutline(x, y, b.points)) continue;
    if (++shared === BORDER_POINTS) return true;
  }
  return false;
}

function areNeighbours(a: Island, b: Island): boolean {
  if (a === b || a.points.length === 0 || b.points.length === 0) return false;
  if (Boolean(a.landmass) !== Boolean(b.landmass)) return false;
  const boxB = boxOf(b.points);
  const gap = gapBetween(boxOf(a.points), boxB);
  return a.landmass ? gap <= TOUCH && shareBorder(a, b, boxB) : gap <= ADJ_GAP;
}

/** Outlines never change, so each sector's neighbours are found once. */
const neighbours = new WeakMap<Island, readonly Island[]>();

/** The sectors that touch this one, the nearest first. */
export function neighboursOf(island: Island): readonly Island[] {
  const known = neighbours.get(island);
  if (known) return known;
  const away = ({ x, y }: Island): number => Math.hypot(x - island.x, y - island.y);
  const found = theaterManager.islands
    .filter((other) => areNeighbours(island, other))
    .sort((a, b) => away(a) - away(b));
  neighbours.set(island, found);
  return found;
}
