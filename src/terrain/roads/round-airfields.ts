/**
 * Leads roads round the corners of airfields. Where the water or a piece's border leaves no room before a gate, its road
 * sets out to one side, and the way over texels cuts the fence's corner.
 */

import { AIRPORT_UPM } from "../../core/airfields/airfield-scales.js";
import type { Airport } from "../../core/airfields/airport.js";
import { inAirport, runwayPoint } from "../../core/airfields/airport-geometry.js";
import type { Point } from "../../core/geometry.js";
import { asShare } from "../../core/numbers.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import { chaikin, polygonArea, resample } from "../../landscape/index.js";
import type { Road } from "../terrain-data.js";
import type { RoadPlan } from "./road-plan.js";

/** A road this near to the fence is led round, and then runs this far outside, world units. */
const TOO_NEAR = 15;
const OUTSIDE = 55;
/** Its bend round a corner is about as long, world units. */
const BEND = 60;
/** Beside the gate a corner of the painted fence stands out of the outline: in runway coordinates, world units. */
const FENCE_CORNER = { along: 296 * AIRPORT_UPM, cross: 238 * AIRPORT_UPM };
/** The outline's corner before it. */
const GATE_CORNER = 2;

/** What of an airfield roads keep off. */
type FencedGround = Pick<Airport, "x" | "y" | "flat" | "footprint">;

function fencedGround(airport: Airport): FencedGround {
  const { x, y, flat, footprint } = airport;
  const corner = runwayPoint(airport, FENCE_CORNER.along, FENCE_CORNER.cross);
  return { x, y, flat, footprint: footprint.toSpliced(GATE_CORNER + 1, 0, corner) };
}

/** The outline, grown by `OUTSIDE`. */
function wayRound({ footprint }: FencedGround): Point[] {
  const outwards = Math.sign(polygonArea(footprint));
  const normals = footprint.map((a, i) => {
    const b = footprint[(i + 1) % footprint.length];
    const length = Math.hypot(b.x - a.x, b.y - a.y);
    return { x: (outwards * (b.y - a.y)) / length, y: (-outwards * (b.x - a.x)) / length };
  });
  return footprint.map((corner, i) => {
    const before = normals[(i + normals.length - 1) % normals.length];
    const after = normals[i];
    const out = OUTSIDE / (1 + before.x * after.x + before.y * after.y);
    return { x: corner.x + out * (before.x + after.x), y: corner.y + out * (before.y + after.y) };
  });
}

/** The side of an outline nearest to a point: the number of the corner where it begins. */
function nearestSide(outline: readonly Point[], { x, y }: Point): number {
  let best = 0;
  let least = Infinity;
  outline.forEach((a, i) => {
    const b = outline[(i + 1) % outline.length];
    const dx = b.x - a.x;
    const dy = b.y - a.y;
    const t = asShare(((x - a.x) * dx + (y - a.y) * dy) / (dx * dx + dy * dy));
    const away = Math.hypot(a.x + t * dx - x, a.y + t * dy - y);
    if (away >= least) return;
    least = away;
    best = i;
  });
  return best;
}

/** The shorter way round an outline from one point to another: the corners that it passes. */
function cornersBetween(outline: readonly Point[], from: Point, to: Point): Point[] {
  const count = outline.length;
  const first = nearestSide(outline, from);
  const last = nearestSide(outline, to);
  const onwards = Array.from(
    { length: (last - first + count) % count },
    (_, i) => outline[(first + 1 + i) % count],
  );
  const back = Array.from(
    { length: (first - last + count) % count },
    (_, i) => outline[(first - i + count) % count],
  );
  const length = (corners: readonly Point[]): number => {
    const way = [from, ...corners, to];
    return way.slice(1).reduce((sum, p, i) => sum + Math.hypot(p.x - way[i].x, p.y - way[i].y), 0);
  };
  return length(onwards) <= length(back) ? onwards : back;
}

/** Replaces the stretch of a road that runs over an airfield; its ends stay. */
function leadRound(road: Road, airport: FencedGround, wx: number, wy: number): void {
  const { pts } = road;
  const isWithin = (k: number, margin: number): boolean =>
    inAirport(airport, pts[k] + wx, pts[k + 1] + wy, margin);
  const last = pts.length - 2;
  let over = 0;
  while (over <= last && !isWithin(over, TOO_NEAR)) over += 2;
  if (over > last) return;
  let from = over;
  while (from > 0 && isWithin(from, OUTSIDE)) from -= 2;
  let to = over;
  while (to < last && isWithin(to, OUTSIDE)) to += 2;
  const at = (k: number): Point => ({ x: pts[k] + wx, y: pts[k + 1] + wy });
  const way = [at(from), ...cornersBetween(wayRound(airport), at(from), at(to)), at(to)];
  const line = way.flatMap(({ x, y }) => [x - wx, y - wy]);
  const bend = chaikin(resample(line, BEND), 2);
  road.pts = [...pts.slice(0, from), ...bend, ...pts.slice(to + 2)];
}

export function* leadRoundAirfields({ data, airports }: RoadPlan): Work {
  const { wx, wy } = data;
  const fenced = airports.map(fencedGround);
  for (const road of data.roads) {
    for (const airport of fenced) {
      const { x, y, r } = airport.flat;
      const isNear = road.pts.some(
        (_, k) => k % 2 === 0 && Math.hypot(road.pts[k] + wx - x, road.pts[k + 1] + wy - y) < r,
      );
      if (isNear) leadRound(road, airport, wx, wy);
    }
    yield "go on";
  }
}
