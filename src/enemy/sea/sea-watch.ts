/** Watches hulls sail, for tests and measurements: who slides, who touches another or land, and who goes in circles. */

import { angleBetween, away, DEGREE, type Point } from "../../core/geometry.js";
import type { Vessel } from "../../core/world/world-target.js";
import { isOnLand } from "../../world/index.js";
import { HULL_KINDS } from "./hull-kinds.js";

/** Ticks between two looks at how much water lies between hulls, and between them and land. */
const LOOK_EVERY = 15;
/** A hull's breadth as a share of its length. */
const BEAM = 0.14;
/** Hulls farther apart than this don't touch, world units. */
const NEAR = 2000;
/** Degrees between a hull's heading and its way, and world units a tick below which it only lies there. */
const MOST_SLIDE = 3;
const LEAST_WAY = 0.05;
/** So far a hull may turn in all on its way to one spot, radians. */
const MOST_TURNED = 5 * Math.PI;

interface Seen extends Point {
  hd: number;
  goal: Point | null;
  turned: number;
}

export interface SeaWatch {
  ticks: number;
  seen: Map<Vessel, Seen>;
  /** The greatest angle between a hull's heading and its way, degrees. */
  slide: number;
  /** The least water between two hulls, world units; below 0 they overlap. */
  gap: number;
  /** What nobody should see, with all to whom it happened. */
  faults: Map<"slides" | "touches another" | "touches land" | "goes in circles", Set<string>>;
}

export const newSeaWatch = (): SeaWatch => ({
  ticks: 0,
  seen: new Map(),
  slide: 0,
  gap: Infinity,
  faults: new Map(),
});

type Fault = SeaWatch["faults"] extends Map<infer Key, unknown> ? Key : never;

function note({ faults }: SeaWatch, fault: Fault, { id }: Vessel): void {
  faults.set(fault, (faults.get(fault) ?? new Set()).add(id));
}

/** The keel's end, ahead (1) or astern (−1). */
function keelEnd({ x, y, hd, type }: Vessel, end: 1 | -1): Point {
  const half = end * HULL_KINDS[type].margin * (1 - BEAM);
  return { x: x + half * Math.cos(hd), y: y + half * Math.sin(hd) };
}

function toKeel(at: Point, from: Point, to: Point): number {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const along = ((at.x - from.x) * dx + (at.y - from.y) * dy) / (dx * dx + dy * dy);
  const share = Math.max(0, Math.min(1, along));
  return away(at, { x: from.x + share * dx, y: from.y + share * dy });
}

const sideOf = (from: Point, to: Point, { x, y }: Point): number =>
  Math.sign((to.x - from.x) * (y - from.y) - (to.y - from.y) * (x - from.x));

function waterBetween(one: Vessel, other: Vessel): number {
  const [a, b, c, d] = [keelEnd(one, -1), keelEnd(one, 1), keelEnd(other, -1), keelEnd(other, 1)];
  const isCrossing = sideOf(a, b, c) !== sideOf(a, b, d) && sideOf(c, d, a) !== sideOf(c, d, b);
  const keels = Math.min(toKeel(a, c, d), toKeel(b, c, d), toKeel(c, a, b), toKeel(d, a, b));
  return (isCrossing ? 0 : keels) - BEAM * (HULL_KINDS[one.type].margin + HULL_KINDS[other.type].margin);
}

function follow(watch: SeaWatch, hull: Vessel): void {
  const { x, y, hd, seaGoal: goal = null } = hull;
  const last = watch.seen.get(hull) ?? { x, y, hd, goal, turned: 0 };
  const turned = goal && goal === last.goal ? last.turned + angleBetween(last.hd, hd) : 0;
  watch.seen.set(hull, { x, y, hd, goal, turned });
  if (Math.abs(turned) > MOST_TURNED) note(watch, "goes in circles", hull);
  if (away(hull, last) < LEAST_WAY) return;
  const slide = Math.abs(angleBetween(hd, Math.atan2(y - last.y, x - last.x))) / DEGREE;
  watch.slide = Math.max(watch.slide, slide);
  if (slide > MOST_SLIDE) note(watch, "slides", hull);
}

/** Each tick, once all have moved. */
export function watchSea(watch: SeaWatch, afloat: readonly Vessel[]): void {
  for (const hull of afloat) follow(watch, hull);
  if (watch.ticks++ % LOOK_EVERY !== 0) return;
  for (const hull of afloat) {
    if ([hull, keelEnd(hull, -1), keelEnd(hull, 1)].some(isOnLand)) note(watch, "touches land", hull);
    for (const other of afloat) {
      if (other === hull || away(hull, other) > NEAR) continue;
      const gap = waterBetween(hull, other);
      watch.gap = Math.min(watch.gap, gap);
      if (gap < 0) note(watch, "touches another", hull);
    }
  }
}
