/** The next stretch of a vehicle's way, and how another line is put in its place: a bend, or a way round somebody. */

import type { Point } from "../../../core/geometry.js";
import type { VehicleRoute } from "../../../core/world/world-target.js";
import { isBuiltOver, isInCanyon, roomOnDeck } from "../../../world/index.js";
import { isDry } from "../network/dry-ground.js";
import { stretchLength } from "../network/lines.js";

/** So far the way ahead is looked at, world units. */
const STRETCH = 220;
/** From a vehicle's middle to houses, to the water's edge and to the edge of a bridge, world units. */
const ROOM = 6;

/** A vehicle can drive there, off its road too. */
export function isClear(at: Readonly<Point>): boolean {
  const isOpenLand = isDry(at, ROOM) && !isBuiltOver(at, ROOM) && !isInCanyon(at);
  return isOpenLand || (roomOnDeck(at) ?? 0) >= ROOM;
}

/** From where the vehicle is. */
export function stretchAhead({ x, y }: Readonly<Point>, { pts, i, k }: VehicleRoute): number[] {
  const line = [x, y];
  let length = 0;
  for (let next = i; next < k.length && length < STRETCH; next++) {
    line.push(pts[2 * next], pts[2 * next + 1]);
    length += stretchLength(line, line.length - 4);
  }
  return line;
}

/** How many points of a line lie no farther along it than `s`, without its first. */
export function pointsUpTo(line: readonly number[], s: number): number {
  let length = 0;
  for (let k = 2; k < line.length; k += 2) {
    length += stretchLength(line, k - 2);
    if (length > s) return k / 2 - 1;
  }
  return line.length / 2 - 1;
}

/** Puts a line in the place of a route's next points, so many of them, but never of its end. */
export function relay(route: VehicleRoute, line: readonly number[], passed: number): void {
  const { pts, k, bridges, i } = route;
  const gone = Math.min(passed, k.length - 1 - i);
  const count = line.length / 2;
  // From one road into another it drives as on the slower of them.
  const pace = Math.min(...k.slice(i, i + gone + 1));
  pts.splice(2 * i, 2 * gone, ...line);
  k.splice(i, gone, ...new Array<number>(count).fill(pace));
  // A bridge somewhere along the line is behind the vehicle at the line's end.
  for (const bridge of bridges) if (bridge.i >= i) bridge.i = Math.max(bridge.i + count - gone, i + count);
}
