/** Plans one highway network for a whole landmass, once its sectors' airfields and compounds stand. */

import { THEATER_SIZE } from "../../core/constants.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import { lakeDistance } from "../landmass/lake.js";
import type { Lake, Landmass } from "../landmass/landmass.js";
import { landmassHeights } from "../rivers/height-grid.js";
import type { Highway } from "./highway.js";
import { findHub, findLinks } from "./links.js";
import { HighwayNetwork } from "./network.js";
import { type BuiltUp, RoadGrid } from "./road-grid.js";
import { RouteSearch } from "./route-search.js";

export function* planHighways(
  landmass: Landmass,
  builtUp: readonly BuiltUp[],
): Generator<WorkUnit, Highway[]> {
  const { islands, lake } = landmass;
  if (islands.length < 2) {
    landmassHeights(landmass);
    return [];
  }
  const grid = new RoadGrid(landmass);
  yield* grid.survey(landmass, builtUp);
  const search = new RouteSearch(grid);
  yield "go on";
  const hubs: number[] = [];
  for (const island of islands) {
    hubs.push(findHub(grid, island));
    yield "go on";
  }
  const network = new HighwayNetwork(grid, hubs);
  const ring = lake && ringRoad(grid, search, lake);
  if (ring) network.addRing(ring);
  for (const { from, to, crossing } of yield* findLinks(grid, islands, hubs)) {
    yield "go on";
    const there = search.route(from, crossing);
    yield "go on";
    const on = there && search.route(crossing, to);
    yield "go on";
    if (there && on) network.addRoute(roundCorner(grid, search, there, on));
  }
  network.easeHubs();
  return network.highways;
}

/** A highway leaves out at least this many cells either side of its border crossing, or a third of its way there. */
const CORNER = 12;
/** Two arms that run closer together than this share of their length would make a hairpin. */
const HAIRPIN = 0.8;

/** Joins the ways to a crossing and on from it by a direct stretch, where they would meet in a sharp corner. */
function roundCorner(
  grid: RoadGrid,
  search: RouteSearch,
  there: readonly number[],
  on: readonly number[],
): number[] {
  const back = there.toReversed();
  const longest = Math.floor(0.8 * Math.min(back.length, on.length));
  let cut = Math.min(CORNER, Math.floor(back.length / 3), Math.floor(on.length / 3));
  const gap = (): number =>
    Math.hypot(grid.x(back[cut]) - grid.x(on[cut]), grid.y(back[cut]) - grid.y(on[cut])) / grid.cs;
  while (cut < longest && gap() < HAIRPIN * cut) cut++;
  const bend = search.route(back[cut], on[cut]) ?? [];
  return withoutSpurs([...there.slice(0, there.length - 1 - cut), ...bend, ...on.slice(cut + 1)]);
}

/** Leaves out whatever only leads back to a cell that the way has passed: it would end in the fields. */
function withoutSpurs(cells: readonly number[]): number[] {
  const way: number[] = [];
  const place = new Map<number, number>();
  for (const cell of cells) {
    for (const gone of way.splice(place.get(cell) ?? way.length)) place.delete(gone);
    place.set(cell, way.length);
    way.push(cell);
  }
  return way;
}

/** The road round the lake passes this many points, moved out from the shore until the ground suits it. */
const WAYPOINTS = 16;
const OUTWARDS = [3500, 5000, 7000, 9500] as const;
const FROM_LAKE = 2500;
const FROM_EDGE = 3000;
const DEAREST = 3;
const FEWEST_CELLS = 8;

/** The cells of a road round the lake; null when it can't be closed. */
function ringRoad(grid: RoadGrid, search: RouteSearch, lake: Lake): number[] | null {
  const stops: number[] = [];
  for (let k = 0; k < WAYPOINTS; k++) {
    const shore = lake.pts[Math.floor((k * lake.pts.length) / WAYPOINTS)];
    const stop = waypoint(grid, lake, shore.x, shore.y);
    if (stop >= 0 && stop !== stops[stops.length - 1]) stops.push(stop);
  }
  if (stops.length < 4) return null;
  const ring = [stops[0]];
  for (let k = 0; k < stops.length; k++) {
    const way = search.route(stops[k], stops[(k + 1) % stops.length]);
    if (!way) return null;
    ring.push(...way.slice(1));
  }
  return ring.length > FEWEST_CELLS ? ring.slice(0, -1) : null;
}

function waypoint(grid: RoadGrid, lake: Lake, shoreX: number, shoreY: number): number {
  const away = Math.hypot(shoreX - lake.cx, shoreY - lake.cy) || 1;
  for (const out of OUTWARDS) {
    const x = shoreX + ((shoreX - lake.cx) / away) * out;
    const y = shoreY + ((shoreY - lake.cy) / away) * out;
    const cell = grid.cellAt(x, y);
    const inside = Math.min(x, y, THEATER_SIZE - x, THEATER_SIZE - y);
    if (cell >= 0 && grid.free[cell] && inside >= FROM_EDGE && grid.mult[cell] <= DEAREST)
      if (lakeDistance(lake, x, y) >= FROM_LAKE) return cell;
  }
  return -1;
}
