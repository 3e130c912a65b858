/** Lays the streets of towns and the lanes of villages, on grids that lie diagonally in the view. */

import type { Work, WorkUnit } from "../../core/time-sliced-job.js";
import type { Settlement, TerrainData } from "../terrain-data.js";
import { bankAt, coastAt, slopeAt } from "../texels.js";
import { addRoad, isVillage, type RoadPlan } from "./road-plan.js";
import type { TrunkTest } from "./trunk-roads.js";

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

function isGoodGround(data: TerrainData, x: number, y: number): boolean {
  return coastAt(data, x, y) > 70 && slopeAt(data, x, y) < 0.16 && bankAt(data, x, y) > 25;
}

/** Lays every settlement's streets; `isTaken` tells where an older road already runs alongside. */
export function* layStreets(
  { data, random }: RoadPlan,
  isTaken: TrunkTest | null,
): Generator<WorkUnit, StreetRun[], void> {
  const runs: StreetRun[] = [];

  /** A straight street `offset` to the side of the centre, from `a0` to `a1` along its direction. */
  function layStreet(
    settlement: Settlement,
    offset: number,
    a0: number,
    a1: number,
    isAcross: boolean,
  ): void {
    const kind = isVillage(settlement) ? "lane" : "street";
    const cos = Math.cos(settlement.angle);
    const sin = Math.sin(settlement.angle);
    const ux = isAcross ? -sin : cos;
    const uy = isAcross ? cos : sin;
    let pts: number[] = [];
    const finish = (): void => {
      if (pts.length >= 6 && addRoad(data, kind, pts))
        runs.push({ settlement, pts, ux, uy, isMain: kind === "lane" && offset === 0 });
      pts = [];
    };
    for (let a = a0; a <= a1; a += STREET_STEP) {
      const x = settlement.x - uy * offset + ux * a;
      const y = settlement.y + ux * offset + uy * a;
      if (isGoodGround(data, x, y) && !isTaken?.(x, y, ux, uy)) pts.push(x, y);
      else finish();
    }
    finish();
  }

  function layVillage(village: Settlement): void {
    const { r } = village;
    layStreet(village, 0, -1.1 * r, 1.1 * r, false);
    const sideLanes = 1 + Math.floor(2 * random());
    for (let lane = 0; lane < sideLanes; lane++)
      layStreet(village, (random() - 0.5) * 0.6 * r, -0.7 * r, 0.7 * r, true);
  }

  function* layGrid(town: Settlement, isAcross: boolean, offsets: number[]): Work {
    const { r } = town;
    const spacing = town.kind === "city" ? CITY_SPACING : TOWN_SPACING;
    for (let o = -r + spacing / 2; o < r; o += spacing * (0.8 + 0.4 * random())) {
      const outer = Math.abs(o) / r;
      if (outer > OUTER_RING && random() < LEFT_OUT) continue;
      const half = Math.sqrt(Math.max(0, r * r - o * o));
      const a0 = -half * (0.45 + 0.55 * random());
      const a1 = half * (0.45 + 0.55 * random());
      if (outer < INNER_RING) layStreet(town, o, -0.9 * half, 0.9 * half, isAcross);
      else layStreet(town, o, a0, a1, isAcross);
      // A street across the grid lies on the other side of the centre line that its offset is counted from.
      offsets.push(isAcross ? -o : o);
      yield "go on";
    }
  }

  for (const settlement of data.sites) {
    settlement.angle = GRID_ANGLE;
    settlement.gridA = [];
    settlement.gridB = [];
    if (isVillage(settlement)) layVillage(settlement);
    else {
      yield* layGrid(settlement, false, settlement.gridB);
      yield* layGrid(settlement, true, settlement.gridA);
    }
    yield "go on";
  }
  return runs;
}
