/** The search for room on an island: random spots round a centre until one fits. */

import type { Point } from "../../core/geometry.js";
import type { SeededRandom } from "../../core/seeded-random.js";
import type { Compound } from "../../core/world/world-target.js";
import type { Site } from "./site.js";

/** One draw for the angle, one for the distance: `from` to `to`, as shares of the island's reach. */
export function drawSpot(site: Site, random: SeededRandom, from: number, to: number): Point {
  const angle = random.next() * Math.PI * 2;
  const reach = site.island.size * random.range(from, to);
  return { x: site.island.x + Math.cos(angle) * reach, y: site.island.y + Math.sin(angle) * reach };
}

/** The first of at most `tries` spots that fits; `fits` is told which try it is, from 0. */
export function findSpot(
  site: Site,
  random: SeededRandom,
  tries: number,
  from: number,
  to: number,
  fits: (x: number, y: number, attempt: number) => boolean,
): Point | null {
  for (let attempt = 0; attempt < tries; attempt++) {
    const spot = drawSpot(site, random, from, to);
    if (fits(spot.x, spot.y, attempt)) return spot;
  }
  return null;
}

/** Every compound with a place of its own is farther than this. */
export function isClear(structures: readonly Compound[], x: number, y: number, distance: number): boolean {
  return structures.every(
    (compound) => compound.unplaced || Math.hypot(compound.x - x, compound.y - y) > distance,
  );
}

/** The search goes out in rings, world units, and looks this many ways on each. */
const RING = 100;
const FARTHEST = 3000;
const WAYS = 16;

/** The nearest place round a point that fits, found without a draw. */
export function nearestSpot({ x, y }: Point, fits: (x: number, y: number) => boolean): Point | null {
  for (let reach = RING; reach <= FARTHEST; reach += RING)
    for (let way = 0; way < WAYS; way++) {
      const angle = (way / WAYS) * Math.PI * 2;
      const spot = { x: x + Math.cos(angle) * reach, y: y + Math.sin(angle) * reach };
      if (fits(spot.x, spot.y)) return spot;
    }
  return null;
}
