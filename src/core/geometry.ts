/** Points, poses and headings as the whole game writes them: x east, y south, headings clockwise from north. */

import { FRAME_HEADINGS } from "./constants.js";
import { asShare, clamp } from "./numbers.js";

export interface Point {
  x: number;
  y: number;
}

/** A place with a compass heading in degrees. */
export interface Pose extends Point {
  heading: number;
}

/** A saved thing that has a place. */
export function isPoint(saved: unknown): saved is Point {
  const { x, y } = (saved ?? {}) as Partial<Point>;
  return Number.isFinite(x) && Number.isFinite(y);
}

/** A degree in radians. */
export const DEGREE = Math.PI / 180;

/** An angle of so many degrees in radians, and back. */
export const radians = (degrees: number): number => (degrees * Math.PI) / 180;
export const inDegrees = (angle: number): number => (angle * 180) / Math.PI;

/** A way as an aircraft or a hull sees it, in its own frame. */
export interface OwnWay {
  ahead: number;
  right: number;
}

/** A way over the map as whoever is on this heading sees it. */
export function toFrame({ x, y }: Readonly<Point>, heading: number): OwnWay {
  const sin = Math.sin(radians(heading));
  const cos = Math.cos(radians(heading));
  return { ahead: x * sin - y * cos, right: x * cos + y * sin };
}

/** And back. */
export function fromFrame({ ahead, right }: Readonly<OwnWay>, heading: number): Point {
  const sin = Math.sin(radians(heading));
  const cos = Math.cos(radians(heading));
  return { x: ahead * sin + right * cos, y: right * sin - ahead * cos };
}

/** The point so far along a heading; behind where the way is negative. */
export function pointAlong(from: Readonly<Point>, heading: number, way: number): Point {
  return { x: from.x + Math.sin(radians(heading)) * way, y: from.y - Math.cos(radians(heading)) * way };
}

/** The shorter way round from one heading to another: −180 to 180 degrees, positive clockwise. */
export function turnBetween(from: number, to: number): number {
  return ((((to - from) % 360) + 540) % 360) - 180;
}

/** The same for angles in radians: −π to π. */
export function angleBetween(from: number, to: number): number {
  const turns = (to - from) / (2 * Math.PI);
  return (turns - Math.round(turns)) * 2 * Math.PI;
}

/** The angle between two headings, 0 to 180 degrees. */
export function headingDiff(a: number, b: number): number {
  return Math.abs(turnBetween(b, a));
}

/** How far two points are from each other. Asked for thousands of targets: `Math.hypot` would take far longer. */
export function away(a: Readonly<Point>, b: Readonly<Point>): number {
  const dx = a.x - b.x;
  const dy = a.y - b.y;
  return Math.sqrt(dx * dx + dy * dy);
}

/** The one nearest to a point; null when there is none. Of equally near ones the first. */
export function nearestOf<T extends Readonly<Point>>(things: Iterable<T>, to: Readonly<Point>): T | null {
  let nearest: T | null = null;
  let least = Infinity;
  for (const thing of things) {
    const distance = away(thing, to);
    if (distance >= least) continue;
    nearest = thing;
    least = distance;
  }
  return nearest;
}

/** The compass heading from one point to another, degrees. */
export function bearingTo(from: Readonly<Point>, to: Readonly<Point>): number {
  return inDegrees(Math.atan2(to.x - from.x, from.y - to.y));
}

const COMPASS = [
  "north",
  "northeast",
  "east",
  "southeast",
  "south",
  "southwest",
  "west",
  "northwest",
] as const;

/** The way from one point to another in a word. */
export function compassWord(from: Readonly<Point>, to: Readonly<Point>): (typeof COMPASS)[number] {
  return COMPASS[Math.round(bearingTo(from, to) / 45) & 7];
}

/** Turns by at most `most` degrees towards a heading; the answer is the turn made. */
export function turnTowards(flyer: Pose, heading: number, most: number): number {
  const turn = clamp(turnBetween(flyer.heading, heading), -most, most);
  flyer.heading = (flyer.heading + turn + 360) % 360;
  return turn;
}

/** The same towards a place. */
export function turnTo(flyer: Pose, place: Readonly<Point>, most: number): number {
  return turnTowards(flyer, bearingTo(flyer, place), most);
}

/** The heading frame that shows a world heading best; of two equally near ones the lower. */
export function frameForHeading(heading: number): number {
  let best = 0;
  let bestDiff = Number.POSITIVE_INFINITY;
  for (let frame = 0; frame < FRAME_HEADINGS.length; frame++) {
    const diff = headingDiff(FRAME_HEADINGS[frame], heading);
    if (diff < bestDiff) {
      best = frame;
      bestDiff = diff;
    }
  }
  return best;
}

/** Distance from a point to a segment. */
export function segmentDistance(
  x: number,
  y: number,
  ax: number,
  ay: number,
  bx: number,
  by: number,
): number {
  const dx = bx - ax;
  const dy = by - ay;
  const t = asShare(((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1));
  const ex = ax + dx * t - x;
  const ey = ay + dy * t - y;
  return Math.sqrt(ex * ex + ey * ey);
}
