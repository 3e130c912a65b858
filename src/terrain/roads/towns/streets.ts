/** Lays the streets of towns and the lanes of villages, on grids that lie diagonally in the view. */

import type { Work, WorkUnit } from "../../../core/time/time-sliced-job.js";
import type { Settlement, TerrainData } from "../../terrain-data.js";
import { bankAt, coastAt, slopeAt } from "../../texels.js";
import { addRoad, isVillage, type RoadPlan } from "../road-plan.js";
import { roadTexel } from "../road-texture.js";
import type { TrunkTest } from "../trunk-roads.js";

/** Every grid lies at 45 degrees: it repeats each quarter turn, and the buildings' pictures have these four fronts. */
const GRID_ANGLE = Math.PI / 4;
/** Spacing of the streets, world units. */
const CITY_SPACING = 170;
const TOWN_SPACING = 210;
/** Distance between the points of a street, world units. */
const STREET_STEP = 40;
/** In the outer ring some streets are left out and all end raggedly. */
const OUTER_RING = 0.55;
const INNER_RING = 0.35;
const LEFT_OUT = 0.35;
/**
 * Side lanes of a village keep this far apart, world units, and this many texels of the road texture: between closer ones
 * it would show a third.
 */
const LANE_ROOM = 160;
const LANE_TEXELS = 4.7;

/** A street or lane as laid, for finding the way out of its settlement. */
export interface StreetRun {
  settlement: Settlement;
  pts: readonly number[];
  /** Its unit direction. */
  ux: number;
  uy: number;
  /** A village's middle lane. */
  isMain: boolean;
}

/** A straight street: it crosses the other axis of its settlement's grid at `at` and runs from `from` to `to`. */
interface GridStreet {
  at: number;
  from: number;
  to: number;
}

/** Ends a street at its first and last crossing: none runs out into the fields. Null where it crosses fewer than two. */
function betweenCrossings({ at, from, to }: GridStreet, crossing: readonly GridStreet[]): GridStreet | null {
  let first = Infinity;
  let last = -Infinity;
  for (const other of crossing) {
    if (other.at < from || other.at > to || at < other.from || at > other.to) continue;
    first = Math.min(first, other.at);
    last = Math.max(last, other.at);
  }
  return first < last ? { at, from: first, to: last } : null;
}

function isGoodGround(data: TerrainData, x: number, y: number): boolean {
  return coastAt(data, x, y) > 70 && slopeAt(data, x, y) < 0.16 && bankAt(data, x, y) > 25;
}

/** The plan that streets are laid in, and those laid so far. */
interface StreetPlan {
  plan: RoadPlan;
  /** Tells where an older road already runs alongside. */
  isTaken: TrunkTest | null;
  runs: StreetRun[];
}

/** Lays every settlement's streets; `isTaken` tells where an older road already runs alongside. */
export function* layStreets(
  plan: RoadPlan,
  isTaken: TrunkTest | null,
): Generator<WorkUnit, StreetRun[], void> {
  const streets: StreetPlan = { plan, isTaken, runs: [] };
  for (const settlement of plan.data.sites) {
    settlement.angle = GRID_ANGLE;
    settlement.gridA = [];
    settlement.gridB = [];
    if (isVillage(settlement)) layVillage(streets, settlement);
    else yield* layTown(streets, settlement);
    yield "go on";
  }
  return streets.runs;
}

function layVillage(streets: StreetPlan, village: Settlement): void {
  const { data, piece, random } = streets.plan;
  const laneRoom = Math.max(LANE_ROOM, LANE_TEXELS * roadTexel(data, piece));
  const { r } = village;
  layStreet(streets, village, { at: 0, from: -1.1 * r, to: 1.1 * r }, false);
  const count = 1 + Math.floor(2 * random());
  let first: number | null = null;
  for (let lane = 0; lane < count; lane++) {
    let at = (0.5 - random()) * 0.6 * r;
    if (first !== null && Math.abs(at - first) < laneRoom) at = first + (first > 0 ? -laneRoom : laneRoom);
    first = at;
    layStreet(streets, village, { at, from: -0.7 * r, to: 0.7 * r }, true);
  }
}

function* layTown(streets: StreetPlan, town: Settlement): Work {
  const { random } = streets.plan;
  const along = planGrid(town, random);
  const across = planGrid(town, random);
  // The offsets of the streets across are counted the other way.
  for (const street of across) street.at = -street.at;
  for (const isAcross of [false, true]) {
    const offsets: number[] = [];
    for (const planned of isAcross ? across : along) {
      const street = betweenCrossings(planned, isAcross ? along : across);
      if (!street) continue;
      layStreet(streets, town, street, isAcross);
      offsets.push(street.at);
      yield "go on";
    }
    if (isAcross) town.gridA = offsets;
    else town.gridB = offsets;
  }
}

/** Lays a street in pieces, where bad ground or an older road breaks it up. */
function layStreet(
  { plan: { data }, isTaken, runs }: StreetPlan,
  settlement: Settlement,
  { at, from, to }: GridStreet,
  isAcross: boolean,
): void {
  const kind = isVillage(settlement) ? "lane" : "street";
  const cos = Math.cos(settlement.angle);
  const sin = Math.sin(settlement.angle);
  const ux = isAcross ? -sin : cos;
  const uy = isAcross ? cos : sin;
  const x0 = settlement.x + at * (isAcross ? cos : -sin);
  const y0 = settlement.y + at * (isAcross ? sin : cos);
  let pts: number[] = [];
  const finish = (): void => {
    if (pts.length >= 6 && addRoad(data, kind, pts))
      runs.push({ settlement, pts, ux, uy, isMain: isVillage(settlement) && !isAcross });
    pts = [];
  };
  const steps = Math.ceil((to - from) / STREET_STEP);
  for (let step = 0; step <= steps; step++) {
    const along = Math.min(to, from + step * STREET_STEP);
    const x = x0 + ux * along;
    const y = y0 + uy * along;
    if (isGoodGround(data, x, y) && !isTaken?.(x, y, ux, uy)) pts.push(x, y);
    else finish();
  }
  finish();
}

/** The parallel streets of a town in one direction. */
function planGrid({ kind, r }: Settlement, random: () => number): GridStreet[] {
  const streets: GridStreet[] = [];
  const spacing = kind === "city" ? CITY_SPACING : TOWN_SPACING;
  for (let at = -r + spacing / 2; at < r; at += spacing * (0.8 + 0.4 * random())) {
    const outer = Math.abs(at) / r;
    if (outer > OUTER_RING && random() < LEFT_OUT) continue;
    const half = Math.sqrt(Math.max(0, r * r - at * at));
    const from = -half * (0.45 + 0.55 * random());
    const to = half * (0.45 + 0.55 * random());
    streets.push(outer < INNER_RING ? { at, from: -0.9 * half, to: 0.9 * half } : { at, from, to });
  }
  return streets;
}
