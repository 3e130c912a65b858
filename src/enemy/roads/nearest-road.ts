/** Where a drive comes onto the roads: the nearest place on them that can be reached dry. */

import type { Point } from "../../core/geometry.js";
import { finishNow, type WorkUnit } from "../../core/time/time-sliced-job.js";
import { crossesWater } from "./dry-ground.js";
import { isOpen } from "./fallen-bridges.js";
import { type LinePlace, project } from "./lines.js";
import { markMainNetwork } from "./main-network.js";
import { edgesInCell, ROAD_CELL, type RoadEdge } from "./road-network.js";

/** A place on a road. */
export interface RoadPlace extends LinePlace {
  edge: RoadEdge;
}

/** Where no land is built only the highways are known, perhaps miles off, world units. */
const REACH = 60_000;
/** Whoever has water before this many roads gives up. */
const MOST_LOOKS = 24;

/** The edges in the squares that are so many squares away from the middle one. */
function* ring(column: number, row: number, away: number): Generator<RoadEdge> {
  for (let x = column - away; x <= column + away; x++) {
    const isSide = Math.abs(x - column) === away;
    for (let y = row - away; y <= row + away; y += isSide || away === 0 ? 1 : 2 * away)
      yield* edgesInCell(x, y);
  }
}

/** The nearest place on a land's open main roads to which a straight drive is dry. */
export function nearestRoad(from: Readonly<Point>, land: string, reach = REACH): RoadPlace | null {
  return finishNow(seekRoad(from, land, reach));
}

/** The same bit by bit: each look along a way of miles may take a fraction of a millisecond. */
export function* seekRoad(
  from: Readonly<Point>,
  land: string,
  reach = REACH,
): Generator<WorkUnit, RoadPlace | null, void> {
  markMainNetwork();
  const column = Math.floor(from.x / ROAD_CELL);
  const row = Math.floor(from.y / ROAD_CELL);
  const seen = new Set<RoadEdge>();
  let found: RoadPlace[] = [];
  let looks = 0;
  for (let away = 0; away * ROAD_CELL <= reach + ROAD_CELL; away++) {
    for (const edge of ring(column, row, away)) {
      if (seen.has(edge)) continue;
      seen.add(edge);
      if (!edge.isMain || edge.land !== land || !isOpen(edge)) continue;
      found.push({ ...project(edge.pts, from.x, from.y), edge });
    }
    // What the next ring holds may be nearer than anything beyond this.
    const sure = Math.min(reach, away * ROAD_CELL);
    const near = found.filter(({ d }) => d <= sure).sort((a, b) => a.d - b.d);
    found = found.filter(({ d }) => d > sure);
    for (const place of near) {
      if (!crossesWater(from, place)) return place;
      if (++looks === MOST_LOOKS) return null;
      yield "go on";
    }
  }
  return null;
}
