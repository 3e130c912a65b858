/**
 * An island or a sector while it is being populated: how large and how hard it is, and where things may stand on it.
 * Every random draw here and in its neighbours is a promise: saves hold only the ids that come out.
 */

import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import type { SeededRandom } from "../../core/seeded-random.js";
import type { Island } from "../../core/world/island.js";
import type { CompoundType } from "../../core/world/world-target.js";
import { lakeDistance, pointInPolygon } from "../../landscape/index.js";
import type { Landmass, Polygon, Vertex } from "../../landscape/landmass/landmass.js";
import { REACH } from "../../landscape/rivers/river.js";

/** What makes a sector different from a sea island. */
export interface SectorData {
  land: Polygon;
  cell: Polygon;
  name: string;
  large: boolean;
  landmass: Landmass;
  /** Held from the start: no enemy stands here. */
  held: boolean;
}

/** An edge of a sector's land on the sea or on the lake. */
export interface Shore {
  from: Vertex;
  to: Vertex;
  length: number;
  /** Unit normal, out over the water. */
  nx: number;
  ny: number;
  lake: boolean;
}

export interface Site {
  island: Island;
  sector: SectorData | null;
  held: boolean;
  /** By quarter of the map, 1 (easiest) to 4. */
  zone: number;
  isLarge: boolean;
  isMedium: boolean;
  /** A sector's; a sea island's ports stand along its beach. */
  shores: readonly Shore[];
  /** The island's main stream. */
  random: SeededRandom;
  /** Ids of everything that the campaign has destroyed. */
  destroyed: ReadonlySet<string>;
  /** Well inside the coast. */
  isInland(x: number, y: number): boolean;
  /** Clear of rivers, the lake and the theatre's great landform by `margin` world units and more. */
  isDry(x: number, y: number, margin: number): boolean;
}

/** Kept from the lake and from the canyon or the mountain wall, on top of the asked margin, world units. */
const LAKE_MARGIN = 400;
const LANDFORM_MARGIN = 1200;
/** Inland is inside the outline shrunk to this about the centre. */
const INLAND_SCALE = 0.9;

export function scaledOutline(points: Polygon, { x, y }: { x: number; y: number }, scale: number): Polygon {
  return points.map((p) => ({ x: x + (p.x - x) * scale, y: y + (p.y - y) * scale }));
}

/** On land as well: a shrunk headland may reach over the bay beside it. */
export function inlandTest(island: Island): Site["isInland"] {
  const { points } = island;
  const inland = scaledOutline(points, island, INLAND_SCALE);
  return (x, y) => pointInPolygon(x, y, inland) && pointInPolygon(x, y, points);
}

export function dryTest({ riverIndex, landmass }: Island): Site["isDry"] {
  const rivers = riverIndex?.empty ? null : riverIndex;
  const lake = landmass?.lake ?? null;
  const landform = landmass?.relief ?? null;
  return (x, y, margin) => {
    if (rivers) {
      if (margin > REACH ? rivers.anyWithin(x, y, margin) : rivers.bankDistance(x, y) < margin) return false;
    }
    if (lake && lakeDistance(lake, x, y, margin + LAKE_MARGIN) < margin + LAKE_MARGIN) return false;
    return !landform?.near(x, y, margin + LANDFORM_MARGIN);
  };
}

/** A port's quay stands this far inside the outline, metres; a sector's drawn waterline lies outside its outline. */
const ISLAND_SHORE_M = 6;
const SECTOR_SHORE_M = -14;

export function quayInland({ landmass }: Island): number {
  return landmass ? SECTOR_SHORE_M : ISLAND_SHORE_M;
}

/** A sector's edges with both ends on a shore, in the order of its outline. */
export function shoresOf(land: Polygon): Shore[] {
  let doubleArea = 0;
  land.forEach((p, i) => {
    const q = land[(i + 1) % land.length];
    doubleArea += p.x * q.y - q.x * p.y;
  });
  const outwards = Math.sign(doubleArea) || 1;
  const shores: Shore[] = [];
  land.forEach((from, i) => {
    const to = land[(i + 1) % land.length];
    const length = Math.hypot(to.x - from.x, to.y - from.y);
    if (!from.coast || !to.coast || length < 1) return;
    const nx = (outwards * (to.y - from.y)) / length;
    const ny = (-outwards * (to.x - from.x)) / length;
    shores.push({ from, to, length, nx, ny, lake: Boolean(from.lake && to.lake) });
  });
  return shores;
}

/** Compounds of a type are placed only where the data has a layout for it. */
export function hasLayout(type: CompoundType): boolean {
  return compoundSprites.layouts[type] !== undefined;
}
