/** Where the player can see it, a vehicle takes a corner in a bend instead of turning on the spot. */

import { angleBetween } from "../../../core/geometry.js";
import type { LandUnit, VehicleRoute } from "../../../core/world/world-target.js";
import { pointAlong, project } from "../network/lines.js";
import { isClear, pointsUpTo, relay, stretchAhead } from "./way-ahead.js";

/** The tightest bend that a vehicle drives, world units, and the sharpest turn that needs none, radians. */
const RADIUS = 20;
const SHARP = 0.6;
/** As near as this to its spot a vehicle is there, world units. */
const BESIDE_SPOT = 12;
/** A bend is laid out in steps towards a place so far ahead on the way, world units. */
const STEP = 5;
const LOOK_AHEAD = 26;
const MOST_STEPS = 40;
/** A bend that would turn the vehicle by more than this leads in a circle, radians. */
const MOST_TURN = 4.2;
/** It is over when the vehicle is this near to its way, world units, and heads along it, radians. */
const BACK_ON = 2;
const ALONG = 0.15;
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

/** Once a tick, before it drives on. */
export function steerAhead(unit: LandUnit, route: VehicleRoute): void {
  if (isBesideSpot(unit, route)) route.i = route.k.length;
  else takeBend(unit, route);
}
