/**
 * Where the player can see it, a vehicle drives round whoever stands in its way, alive or burnt out, and makes room for
 * whoever comes the other way. Where there is no room it stops behind him.
 */

import type { Point } from "../../../core/geometry.js";
import { warTime } from "../../../core/time/clock.js";
import type { LandUnit, VehicleRoute } from "../../../core/world/world-target.js";
import { beside, type Line, lineLength, pointAlong, project, subPts } from "../network/lines.js";
import { comingTowards, standingAhead } from "./traffic.js";
import { isClear, pointsUpTo, relay, stretchAhead } from "./way-ahead.js";

/** Half the length and half the width of a vehicle, and the gap as one passes another, world units. */
const HALF_LENGTH = 23;
const HALF_WIDTH = 8;
const PASSING_GAP = 3;
/** So far before and behind the place where it passes it is beside its way, and back on it, world units. */
const BESIDE = 30;
const BACK = 70;
/** Whether it can drive there is looked up every so many world units. */
const LOOK_STEP = 15;
/** Two that meet make room for each other no earlier and no later than this, world units. */
const MEETING_FROM = 70;
/** From its middle to his, a vehicle stops behind somebody, world units. */
const STOPS_BEHIND = 75;
/** After so long it drives on all the same, ms: a wreck never moves, and somebody who has no way himself hardly ever. */
const WAIT_FOR_WRECK = 60_000;
const WAIT_FOR_DRIVER = 600_000;

/** How a vehicle's way lies to another one: how far along it is passed, how far to the way's right, and the room it takes. */
interface Passing {
  s: number;
  right: number;
  room: number;
  /** From him to the nearest place on the way. */
  d: number;
}

function passing(way: Line, { x, y, heading }: LandUnit): Passing {
  const place = project(way, x, y);
  const before = pointAlong(way, place.s - 1);
  const along = Math.atan2(place.y - before.y, place.x - before.x);
  const askew = Math.abs(Math.sin(heading - along));
  return {
    s: place.s,
    d: place.d,
    right: (y - place.y) * Math.cos(along) - (x - place.x) * Math.sin(along),
    room: 2 * HALF_WIDTH + PASSING_GAP + (HALF_LENGTH - HALF_WIDTH) * askew,
  };
}

const isInWay = ({ right, room }: Passing): boolean => Math.abs(right) < room - 1;

/** There is ground to drive on, and nobody stands there. */
function isLineFree(line: Line, others: readonly LandUnit[]): boolean {
  const length = lineLength(line);
  for (let s = 0; s < length + LOOK_STEP; s += LOOK_STEP) if (!isClear(pointAlong(line, s))) return false;
  return others.every((other) => {
    const { d, room } = passing(line, other);
    return d >= room - 1;
  });
}

/** Leads a route so far to the right of itself, or to its left, round a place along its next stretch; false without room. */
function stepAside(unit: LandUnit, route: VehicleRoute, way: Line, s: number, right: number): boolean {
  if (s <= BESIDE || s + BESIDE >= lineLength(way)) return false;
  const line = beside(subPts(way, s - BESIDE, s + BESIDE), right);
  if (!isLineFree(line, standingAhead(unit))) return false;
  relay(route, line, pointsUpTo(way, s + BACK));
  return true;
}

/** Since when somebody has been in others' way where he stands. */
const inWaySince = new WeakMap<LandUnit, Point & { at: number }>();

/** True as long as others wait behind him. */
function isWaitedFor(other: LandUnit): boolean {
  const { x, y, alive } = other;
  let since = inWaySince.get(other);
  if (since?.x !== x || since.y !== y) {
    since = { x, y, at: warTime() };
    inWaySince.set(other, since);
  }
  return warTime() - since.at < (alive ? WAIT_FOR_DRIVER : WAIT_FOR_WRECK);
}

/** Passes whoever stands on the way on his left if there is room, else on his right; true when it must stop behind him. */
function isStoppedBy(other: LandUnit, unit: LandUnit, route: VehicleRoute): boolean {
  const way = stretchAhead(unit, route);
  const place = passing(way, other);
  const { s, right, room } = place;
  if (!isInWay(place)) return false;
  const sides = [right - room, right + room];
  if (right < -room / 2) sides.reverse();
  if (sides.some((side) => stepAside(unit, route, way, s, side))) return false;
  // Two that stand in each other, or where it is to stop itself, would never come apart.
  const isBehind = s > BESIDE && s < STOPS_BEHIND && s + BESIDE < lineLength(way);
  return isBehind && isWaitedFor(other);
}

/** Where two meet on a narrow road each makes half the room. */
function makeRoom(unit: LandUnit, route: VehicleRoute, other: LandUnit): void {
  const way = stretchAhead(unit, route);
  const place = passing(way, other);
  const { s, right, room } = place;
  if (s > MEETING_FROM && isInWay(place)) stepAside(unit, route, way, s / 2, (room + right) / 2);
}

/** Leads a vehicle past all who stand or come in its way; true when it must stop behind one of them. */
export function passOthers(unit: LandUnit, route: VehicleRoute): boolean {
  let isStopped = false;
  for (const other of standingAhead(unit)) if (isStoppedBy(other, unit, route)) isStopped = true;
  for (const other of comingTowards(unit)) makeRoom(unit, route, other);
  return isStopped;
}
