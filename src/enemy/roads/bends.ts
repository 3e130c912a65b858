/**
 * Where the player can see it, a vehicle takes a corner in a bend instead of turning on the spot, and drives round
 * whoever stands in its way. Both put another line into the next stretch of its route, which it follows like any other.
 */

import { angleBetween, type Point } from "../../core/geometry.js";
import type { LandUnit, VehicleRoute } from "../../core/world/world-target.js";
import { isBuiltOver } from "../../world/index.js";
import { isDry } from "./dry-ground.js";
import { beside, type Line, lineLength, pointAlong, project, stretchLength, subPts } from "./lines.js";
import { comingTowards, isSeen, isTrafficNew, standingAhead } from "./traffic.js";

/** The tightest bend that a vehicle drives, world units, and the sharpest turn that needs none, radians. */
const RADIUS = 20;
const SHARP = 0.6;
/** As near as this to its spot a vehicle is there, world units. */
const BESIDE_SPOT = 12;
/** A bend is laid out in steps towards a place so far ahead on the way, over a stretch of that, world units. */
const STEP = 5;
const LOOK_AHEAD = 26;
const STRETCH = 220;
const MOST_STEPS = 40;
/** A bend that would turn the vehicle by more than this leads in a circle, radians. */
const MOST_TURN = 4.2;
/** It is over when the vehicle is this near to its way, world units, and heads along it, radians. */
const BACK_ON = 2;
const ALONG = 0.15;
/** Off the road a bend leads past houses and the water's edge with so much room, world units. */
const ROOM = 6;

const isClear = (at: Readonly<Point>): boolean => isDry(at, ROOM) && !isBuiltOver(at, ROOM);

/** The next stretch of a way, from where the vehicle is. */
function stretchAhead({ x, y }: Readonly<Point>, { pts, i, k }: VehicleRoute): number[] {
  const line = [x, y];
  let length = 0;
  for (let next = i; next < k.length && length < STRETCH; next++) {
    line.push(pts[2 * next], pts[2 * next + 1]);
    length += stretchLength(line, line.length - 4);
  }
  return line;
}

/** How many points of a line lie no farther along it than `s`, without its first. */
function pointsUpTo(line: readonly number[], s: number): number {
  let length = 0;
  for (let k = 2; k < line.length; k += 2) {
    length += stretchLength(line, k - 2);
    if (length > s) return k / 2 - 1;
  }
  return line.length / 2 - 1;
}

/** Puts a line in the place of a route's next points, so many of them; not across a bridge, and never of its end. */
function relay(route: VehicleRoute, line: readonly number[], passed: number): void {
  const { pts, k, bridges, i } = route;
  const gone = Math.min(passed, k.length - 1 - i);
  if (bridges.some((bridge) => bridge.i >= i && bridge.i <= i + gone)) return;
  const count = line.length / 2;
  // From one road into another it drives as on the slower of them.
  const pace = Math.min(...k.slice(i, i + gone + 1));
  pts.splice(2 * i, 2 * gone, ...line);
  k.splice(i, gone, ...new Array<number>(count).fill(pace));
  for (const bridge of bridges) if (bridge.i > i) bridge.i += count - gone;
}

/** The way turns sharply at its next point, or already where the vehicle is. */
function isBeforeCorner({ x, y, heading }: LandUnit, { pts, k, i }: VehicleRoute): boolean {
  if (i >= k.length) return false;
  const dx = pts[2 * i] - x;
  const dy = pts[2 * i + 1] - y;
  const away = Math.sqrt(dx * dx + dy * dy);
  if (away > 1 && Math.abs(angleBetween(heading, Math.atan2(dy, dx))) > SHARP) return true;
  if (i === k.length - 1 || away > 1.5 * RADIUS) return false;
  const next = Math.atan2(pts[2 * i + 3] - pts[2 * i + 1], pts[2 * i + 2] - pts[2 * i]);
  const turn = Math.abs(angleBetween(heading, next));
  return turn > SHARP && away < RADIUS * Math.min(1.5, Math.tan(turn / 2));
}

/** Its spot lies right beside it: nobody turns on the spot for the last few steps. */
function isBesideSpot({ x, y, heading }: LandUnit, { pts, k, i }: VehicleRoute): boolean {
  if (i !== k.length - 1) return false;
  const dx = pts[2 * i] - x;
  const dy = pts[2 * i + 1] - y;
  const isNear = Math.abs(dx) < BESIDE_SPOT && Math.abs(dy) < BESIDE_SPOT;
  return isNear && Math.abs(angleBetween(heading, Math.atan2(dy, dx))) > SHARP;
}

/** Lays a bend from where the vehicle is, the way it heads, onto its route. Without room for one it turns on the spot. */
function takeBend(unit: LandUnit, route: VehicleRoute): void {
  if (!isBeforeCorner(unit, route)) return;
  const way = stretchAhead(unit, route);
  const bend: number[] = [];
  let { x, y, heading } = unit;
  let s = 0;
  for (let step = 0; step < MOST_STEPS; step++) {
    const to = pointAlong(way, s + LOOK_AHEAD);
    const off = angleBetween(heading, Math.atan2(to.y - y, to.x - x));
    heading += Math.max(-STEP / RADIUS, Math.min(STEP / RADIUS, off));
    x += STEP * Math.cos(heading);
    y += STEP * Math.sin(heading);
    const turned = Math.abs(heading - unit.heading);
    if (turned > MOST_TURN || !isClear({ x, y })) return;
    bend.push(x, y);
    const place = project(way, x, y);
    s = Math.max(s, place.s);
    const next = pointAlong(way, place.s + 1);
    const isAlong = Math.abs(angleBetween(heading, Math.atan2(next.y - place.y, next.x - place.x))) < ALONG;
    if (isAlong && place.d < BACK_ON && turned > SHARP / 2) {
      relay(route, bend, pointsUpTo(way, place.s));
      return;
    }
  }
}

/** Half the length and half the width of a vehicle, and the gap as one passes another, world units. */
const HALF_LENGTH = 23;
const HALF_WIDTH = 8;
const PASSING_GAP = 3;
/** So far before and behind the place where it passes it is beside its way, and back on it, world units. */
const BESIDE = 30;
const BACK = 70;
/** Two that meet make room for each other no earlier and no later than this, world units. */
const MEETING_FROM = 70;

/** How a vehicle's way lies to another one: how far along it is passed, how far to the way's right, and the room it takes. */
function passing(way: Line, { x, y, heading }: LandUnit): { s: number; right: number; room: number } {
  const place = project(way, x, y);
  const before = pointAlong(way, place.s - 1);
  const along = Math.atan2(place.y - before.y, place.x - before.x);
  const askew = Math.abs(Math.sin(heading - along));
  return {
    s: place.s,
    right: (y - place.y) * Math.cos(along) - (x - place.x) * Math.sin(along),
    room: 2 * HALF_WIDTH + PASSING_GAP + (HALF_LENGTH - HALF_WIDTH) * askew,
  };
}

/** Leads a route so far to the right of itself, or to its left, round a place along its next stretch. */
function stepAside(route: VehicleRoute, way: Line, s: number, right: number): void {
  if (s <= BESIDE || s + BACK >= lineLength(way)) return;
  const line = beside(subPts(way, s - BESIDE, s + BESIDE), right);
  const ends = [line.slice(0, 2), line.slice(-2)];
  if (ends.every(([x, y]) => isClear({ x, y }))) relay(route, line, pointsUpTo(way, s + BACK));
}

/** Whoever stands on the way is passed on his left, unless he stands on that side. */
function goRound(unit: LandUnit, route: VehicleRoute, other: LandUnit): void {
  const way = stretchAhead(unit, route);
  const { s, right, room } = passing(way, other);
  if (Math.abs(right) < room - 1) stepAside(route, way, s, right < -room / 2 ? right + room : right - room);
}

/** Where two meet on a narrow road each makes half the room. */
function makeRoom(unit: LandUnit, route: VehicleRoute, other: LandUnit): void {
  const way = stretchAhead(unit, route);
  const { s, right, room } = passing(way, other);
  if (s > MEETING_FROM && Math.abs(right) < room - 1) stepAside(route, way, s / 2, (room + right) / 2);
}

/** Once a tick for everybody on a road, before he drives on. */
export function steerAhead(unit: LandUnit, route: VehicleRoute): void {
  if (!isSeen(unit)) return;
  if (isTrafficNew()) {
    for (const other of standingAhead(unit)) goRound(unit, route, other);
    for (const other of comingTowards(unit)) makeRoom(unit, route, other);
  }
  if (isBesideSpot(unit, route)) route.i = route.k.length;
  else takeBend(unit, route);
}
