/** Moves a vehicle along a way over the roads. Whoever drives on land drives by this. */

import { angleBetween } from "../../../core/geometry.js";
import type { LandUnit, VehicleRoute } from "../../../core/world/world-target.js";
import { speedOf } from "../../vehicles/on-the-road.js";

/** The most that a hull turns in a tick, radians. */
const HULL_TURN = 0.06;
/** Headed elsewhere by more than this, a vehicle turns on the spot, or it would slide; radians. */
const STANDS_FROM = Math.PI / 4;

/** Turns a hull towards a map angle by up to `most`, and what stands on it with it; the answer is how far it is still off. */
function steerHull(unit: LandUnit, wanted: number, most: number): number {
  const off = angleBetween(unit.heading, wanted);
  const turn = Math.max(-most, Math.min(most, off));
  unit.heading += turn;
  unit.rotation = unit.heading + Math.PI / 2;
  if (unit.turretRotation !== undefined) unit.turretRotation += turn;
  return Math.abs(off - turn);
}

/** Drives on for a tick or several; true once the route is at its end. */
export function followRoute(unit: LandUnit, route: VehicleRoute, ticks = 1): boolean {
  const { pts, k } = route;
  const speed = speedOf(unit);
  const last = k.length;
  if (route.i >= last) return true;
  // Points closer than this say nothing about the way ahead.
  while (route.i < last - 1 && isAt(unit, pts, route.i)) route.i++;
  const wanted = Math.atan2(pts[2 * route.i + 1] - unit.y, pts[2 * route.i] - unit.x);
  const off = steerHull(unit, wanted, HULL_TURN * ticks);
  if (off > STANDS_FROM) return false;
  /** The share of that time that is left. */
  let left = Math.cos(off);
  while (left > 0 && route.i < last) {
    const dx = pts[2 * route.i] - unit.x;
    const dy = pts[2 * route.i + 1] - unit.y;
    const way = Math.sqrt(dx * dx + dy * dy);
    const step = left * ticks * speed * (k[route.i] || 1);
    if (way > step) {
      unit.x += (dx * step) / way;
      unit.y += (dy * step) / way;
      return false;
    }
    unit.x += dx;
    unit.y += dy;
    left *= 1 - way / step;
    route.i++;
  }
  return route.i >= last;
}

function isAt({ x, y }: LandUnit, pts: readonly number[], i: number): boolean {
  return Math.abs(pts[2 * i] - x) < 0.5 && Math.abs(pts[2 * i + 1] - y) < 0.5;
}
