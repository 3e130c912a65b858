/** The laps of a search: closed ways inside a sector's outline, which her radar covers from there. */

import { PIXELS_PER_KM, PIXELS_PER_MILE } from "../../core/constants.js";
import { nearestOf, type Point } from "../../core/geometry.js";
import { type SearchPlan, wingman } from "../../core/sortie/wingman.js";
import type { Island } from "../../core/world/island.js";
import { pointInPolygon } from "../../landscape/index.js";
import { theaterManager } from "../../theatre/index.js";
import { leadPose } from "../lead.js";

/** How far inside the outline the laps lie, and how near one may come to the middle. World units. */
export const INSETS = [15 * PIXELS_PER_MILE, 35 * PIXELS_PER_MILE];
/** An island too small for them has one lap just inside its coast. */
const SMALL_INSET = 3 * PIXELS_PER_KM;
const LEAST_ROOM = 1.5 * PIXELS_PER_KM;
/** What she calls the second of them. */
export const SECOND_LAP_NM = Math.round(INSETS[1] / PIXELS_PER_MILE);
/** Points along the outline; one that falls into a bay is moved inwards by the second. */
const SPACING = 1.5 * PIXELS_PER_KM;
const INWARDS = 2 * PIXELS_PER_KM;
const LEAST_POINTS = 6;

function outlinePoints(outline: readonly Point[]): Point[] {
  const points: Point[] = [];
  outline.forEach((from, i) => {
    const to = outline[(i + 1) % outline.length];
    const length = Math.hypot(to.x - from.x, to.y - from.y);
    for (let way = 0; way < length; way += SPACING)
      points.push({
        x: from.x + ((to.x - from.x) * way) / length,
        y: from.y + ((to.y - from.y) * way) / length,
      });
  });
  return points;
}

function middleOf(outline: readonly Point[]): Point {
  const sum = outline.reduce((a, b) => ({ x: a.x + b.x, y: a.y + b.y }), { x: 0, y: 0 });
  return { x: sum.x / outline.length, y: sum.y / outline.length };
}

/** The outline drawn in towards its middle. */
function lapInside(outline: readonly Point[], inset: number): Point[] {
  const middle = middleOf(outline);
  const lap: Point[] = [];
  for (const { x, y } of outlinePoints(outline)) {
    const reach = Math.hypot(middle.x - x, middle.y - y);
    for (let way = inset; way < reach - LEAST_ROOM; way += INWARDS) {
      const point = { x: x + ((middle.x - x) * way) / reach, y: y + ((middle.y - y) * way) / reach };
      if (!pointInPolygon(point.x, point.y, outline)) continue;
      lap.push(point);
      break;
    }
  }
  return lap;
}

/** The sector that the lead is over, else the nearest. */
function leadsSector(): Island | null {
  const lead = leadPose();
  const over = theaterManager.islands.find(
    ({ points }) => points.length >= 3 && pointInPolygon(lead.x, lead.y, points),
  );
  return over ?? nearestOf(theaterManager.islands, lead);
}

/** Null where there is no room for a lap. */
export function searchPlan(): SearchPlan | null {
  const island = leadsSector();
  if (!island || island.points.length < 3) return null;
  const lapsAt = (insets: readonly number[]): Point[][] =>
    insets.map((inset) => lapInside(island.points, inset)).filter(({ length }) => length >= LEAST_POINTS);
  const wide = lapsAt(INSETS);
  const laps = wide.length > 0 ? wide : lapsAt([SMALL_INSET]);
  return laps.length > 0 ? newSearch(island.name, laps, island) : null;
}

export function newSearch(name: string, laps: Point[][], island: Island | null = null): SearchPlan {
  const plan: SearchPlan = { name, island, laps, lap: 0, idx: 0, done: 0, tick: 0, sead: false };
  startLap(plan);
  return plan;
}

/** The lap begins at its point nearest her. */
export function startLap(plan: SearchPlan): void {
  const lap = plan.laps[plan.lap];
  const away = ({ x, y }: Point): number => (x - wingman.x) ** 2 + (y - wingman.y) ** 2;
  plan.idx = lap.reduce((best, point, i) => (away(point) < away(lap[best]) ? i : best), 0);
  plan.done = 0;
}
