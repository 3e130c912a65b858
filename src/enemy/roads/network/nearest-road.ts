/** Where a drive comes onto the roads: the nearest place on them that can be reached dry. */

import type { Point } from "../../../core/geometry.js";
import type { WorkUnit } from "../../../core/time/time-sliced-job.js";
import { seekWater } from "./dry-ground.js";
import { isOpen } from "./fallen-bridges.js";
import { isBehindWall } from "./lands.js";
import { distanceTo, type LinePlace, project } from "./lines.js";
import { numberNetworks } from "./networks.js";
import { edgesInCell, ROAD_CELL, type RoadEdge } from "./road-network.js";

/** A place on a road. */
export interface RoadPlace extends LinePlace {
  edge: RoadEdge;
}

/** Where no land is built only the highways are known, perhaps miles off, world units. */
const REACH = 60_000;
/** Whoever has water before this many roads gives up. */
const MOST_LOOKS = 24;
/** Rings of squares looked through in one step. */
const RINGS_A_STEP = 4;

/** Visits the edges in the squares that are so many squares away from the middle one. */
function eachInRing(column: number, row: number, away: number, visit: (edge: RoadEdge) => void): void {
  for (let x = column - away; x <= column + away; x++) {
    const step = Math.abs(x - column) === away ? 1 : 2 * away;
    for (let y = row - away; y <= row + away; y += step) edgesInCell(x, y).forEach(visit);
  }
}

/** The road on which somebody stands, or that he stands beside. */
export function roadAt({ x, y }: Readonly<Point>, reach: number): RoadPlace | null {
  let nearest: RoadPlace | null = null;
  for (const edge of edgesInCell(Math.floor(x / ROAD_CELL), Math.floor(y / ROAD_CELL))) {
    if (distanceTo(edge.pts, x, y) <= (nearest?.d ?? reach)) nearest = { ...project(edge.pts, x, y), edge };
  }
  return nearest;
}

function leastOf(list: readonly number[]): number {
  let least = 0;
  for (let i = 1; i < list.length; i++) if (list[i] < list[least]) least = i;
  return least;
}

/** Each search has a number, by which it knows the edges again that it has met. */
let searches = 0;

interface Wanted {
  /** Whoever asks for a goal and not for himself may do without a dry way there. */
  needsDryWay?: boolean;
  /** Only roads of this one. */
  network?: number | null;
}

/**
 * The nearest place on a land's open roads to which a straight drive is dry, bit by bit: each look along a way of miles
 * may take a fraction of a millisecond. Roads that lead nowhere don't count.
 */
export function* seekRoad(
  from: Readonly<Point>,
  land: string,
  reach = REACH,
  { needsDryWay = true, network }: Wanted = {},
): Generator<WorkUnit, RoadPlace | null, void> {
  yield* numberNetworks();
  const { x, y } = from;
  const column = Math.floor(x / ROAD_CELL);
  const row = Math.floor(y / ROAD_CELL);
  const search = ++searches;
  const roads: RoadEdge[] = [];
  /** How far off each of them is; Infinity once water or the mountain wall was found before it. */
  const away_r: number[] = [];
  let looks = 0;
  for (let away = 0; away * ROAD_CELL <= reach + ROAD_CELL; away++) {
    eachInRing(column, row, away, (edge) => {
      if (edge.network === null || edge.network !== (network ?? edge.network)) return;
      if (edge.land !== land || edge.search === search || !isOpen(edge)) return;
      edge.search = search;
      roads.push(edge);
      away_r.push(distanceTo(edge.pts, x, y));
    });
    // What the next ring holds may be nearer than anything beyond this.
    const sure = Math.min(reach, away * ROAD_CELL);
    for (let r = leastOf(away_r); away_r[r] <= sure; r = leastOf(away_r)) {
      const edge = roads[r];
      const place = { ...project(edge.pts, x, y), edge };
      away_r[r] = Infinity;
      if (isBehindWall(from, place)) continue;
      if (!needsDryWay || !(yield* seekWater(from, place))) return place;
      if (++looks === MOST_LOOKS) return null;
      yield "go on";
    }
    if (away % RINGS_A_STEP === 0) yield "go on";
  }
  return null;
}
