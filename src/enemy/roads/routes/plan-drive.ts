/** Puts a whole drive together: onto the roads, along them, and off them again to a spot of the unit's own. */

import type { Point } from "../../../core/geometry.js";
import type { LandUnit, VehicleRoute } from "../../../core/world/world-target.js";
import { keepRight } from "../driving/drive-on.js";
import { crossesWater } from "../network/dry-ground.js";
import { isBehindWall } from "../network/lands.js";
import { type Line, lineLength, pointAlong, project, stretchLength, subPts } from "../network/lines.js";
import { isFree, lookRound } from "../orders/spots.js";
import { acrossCountry } from "./off-road.js";
import type { Drive } from "./way-from.js";
import { OFF_ROAD } from "./ways.js";

/** Units bound for one place leave the road at most this far before its end, world units. */
const LEAVES_BEFORE = 1500;
/** Whoever can't get off the road tries to stop on it every so many world units. */
const QUEUE_GAP = 60;

const offRoad = (count: number): number[] => new Array<number>(count).fill(OFF_ROAD);

/** A drive across country; null where water or the mountain wall lies in between. */
export function driveStraight(from: Readonly<Point>, to: Readonly<Point>): VehicleRoute | null {
  if (isBehindWall(from, to) || crossesWater(from, to)) return null;
  const pts = [from.x, from.y, ...acrossCountry(from, to)];
  return { pts, k: [0, ...offRoad(pts.length / 2 - 1)], bridges: [], i: 1, bi: 0 };
}

/** Ends a drive so many world units along its way. */
function cutShort({ pts, k, bridges }: Drive, length: number): void {
  const { x, y } = pointAlong(pts, length);
  let last = 1;
  for (let s = 0; last < k.length - 1; last++) {
    s += stretchLength(pts, 2 * last - 2);
    if (s >= length) break;
  }
  pts.length = 2 * last;
  pts.push(x, y);
  k.length = last + 1;
  while (bridges.length > 0 && bridges[bridges.length - 1].i > last) bridges.pop();
}

/** The last place along the end of a way where a unit can stop; null where none is dry and free. */
function lastStop(unit: LandUnit, end: Line): number | null {
  const length = lineLength(end);
  const around = lookRound(pointAlong(end, length), LEAVES_BEFORE, [unit]);
  for (let s = length; s > 0; s -= QUEUE_GAP) if (isFree(pointAlong(end, s), around)) return s;
  return null;
}

/**
 * The drive from where a unit stands along its way over the roads to its spot. A spot that no dry way leads to from the
 * road is left alone: the unit stops on the road. Null where it can't.
 */
export function driveByRoad(unit: LandUnit, way: Drive, spot: Readonly<Point>): VehicleRoute | null {
  const length = lineLength(way.pts);
  const before = Math.max(0, length - LEAVES_BEFORE);
  const end = subPts(way.pts, before, length);
  const exit = project(end, spot.x, spot.y);
  const isReached = !crossesWater(exit, spot);
  const stop = isReached ? exit.s : lastStop(unit, end);
  if (stop === null) return null;
  cutShort(way, before + stop);
  const { pts, k, bridges } = way;
  keepRight(way);
  k[0] = OFF_ROAD;
  /** From the unit to before the road. */
  const onto = [unit.x, unit.y, ...acrossCountry(unit, { x: pts[0], y: pts[1] }).slice(0, -2)];
  const off = isReached ? acrossCountry({ x: pts[pts.length - 2], y: pts[pts.length - 1] }, spot) : [];
  for (const bridge of bridges) bridge.i += onto.length / 2;
  return {
    pts: onto.concat(pts, off),
    k: [0, ...offRoad(onto.length / 2 - 1)].concat(k, offRoad(off.length / 2)),
    bridges,
    i: 1,
    bi: 0,
  };
}
