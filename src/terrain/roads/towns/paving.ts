/** Which street blocks of the towns are paved, which are parks, and how far every texel is from the pavement's edge. */

import { squareKey } from "../../../core/keyed-lists.js";
import type { Work, WorkUnit } from "../../../core/time/time-sliced-job.js";
import type { Rectangle } from "../../buildings/rectangles.js";
import { filledGrid } from "../../grids.js";
import type { Settlement, TerrainData } from "../../terrain-data.js";
import { coastAt, slopeAt } from "../../texels.js";
import { isVillage, type RoadPlan } from "../road-plan.js";

const PARK_CHANCE = 0.09;
/** A town large enough has a park in any case. */
const BLOCKS_FOR_PARK = 6;
/** The pavement ends at about this share of a town's radius, raggedly. */
const PAVED_TO = 1;
const RAGGED = 0.24;
/** No park right in the middle. */
const MIDDLE = 0.1;
/** The packed distance holds this many steps either way, and reaches this many texels. */
const STEPS = 127;
const REACH_TEXELS = 2.5;
/** The ground's shader squares its paving to the grids of this many towns. */
const GRIDS = 4;
/** Houses stand this deep beside a street; what lies behind them stays green where it is at least so wide. World units. */
const PLOT = 100;
const LEAST_GREEN = 100;

/** A town's ground in rectangles: they lie between the offsets `A` along its grid and `B` across it. */
interface PavedTown {
  x: number;
  y: number;
  cos: number;
  sin: number;
  A: number[];
  B: number[];
  /** 1 where paved, rectangle (i, j) at i × (B's length − 1) + j. */
  isPaved: Uint8Array;
}

/** The sides of a block, west to east and north to south in its town's grid, at which a street runs. */
const LOW_A = 1;
const HIGH_A = 2;
const LOW_B = 4;
const HIGH_B = 8;
const SIDES = [LOW_A, HIGH_A, LOW_B, HIGH_B] as const;

/** Side of the squares in which streets are looked up, world units: a street has a point in each that it crosses. */
const STREET_CELL = 60;

function streetCell(x: number, y: number): number {
  return squareKey(Math.floor(x / STREET_CELL), Math.floor(y / STREET_CELL));
}

/** Where streets run: at a town's ragged edge some of its grid was never laid. */
function* listStreets({ roads }: TerrainData, cells: Set<number>): Work {
  for (const { kind, pts } of roads) {
    if (kind !== "street") continue;
    for (let k = 0; k < pts.length; k += 2) cells.add(streetCell(pts[k], pts[k + 1]));
    yield "go on";
  }
}

function hasStreet(streets: ReadonlySet<number>, x: number, y: number): boolean {
  for (let dx = -1; dx <= 1; dx++)
    for (let dy = -1; dy <= 1; dy++)
      if (streets.has(streetCell(x + (dx * STREET_CELL) / 2, y + (dy * STREET_CELL) / 2))) return true;
  return false;
}

function* paveTown(
  { data, random }: RoadPlan,
  site: Settlement,
  streets: ReadonlySet<number>,
): Generator<WorkUnit, PavedTown | null, void> {
  const A = site.gridA?.sort((a, b) => a - b) ?? [];
  const B = site.gridB?.sort((a, b) => a - b) ?? [];
  if (isVillage(site) || A.length < 2 || B.length < 2) return null;
  const { x, y, r, angle } = site;
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  const columns = B.length - 1;
  /** The sides at which each block is paved; 0 for none. */
  const sides = new Uint8Array((A.length - 1) * columns);
  const forPark: number[] = [];
  for (let block = 0; block < sides.length; block++) {
    const i = Math.floor(block / columns);
    const j = block % columns;
    if (j === 0) yield "go on";
    const u = (A[i] + A[i + 1]) / 2;
    const v = (B[j] + B[j + 1]) / 2;
    const px = x + u * cos - v * sin;
    const py = y + u * sin + v * cos;
    const outer = Math.hypot(u, v) / r;
    const isTown = outer < PAVED_TO + (random() - 0.5) * RAGGED;
    if (!isTown || coastAt(data, px, py) <= 70 || slopeAt(data, px, py) >= 0.22) continue;
    const halfA = (A[i + 1] - A[i]) / 2;
    const halfB = (B[j + 1] - B[j]) / 2;
    const beside =
      (hasStreet(streets, px - halfA * cos, py - halfA * sin) ? LOW_A : 0) |
      (hasStreet(streets, px + halfA * cos, py + halfA * sin) ? HIGH_A : 0) |
      (hasStreet(streets, px + halfB * sin, py - halfB * cos) ? LOW_B : 0) |
      (hasStreet(streets, px - halfB * sin, py + halfB * cos) ? HIGH_B : 0);
    let count = 0;
    for (const side of SIDES) if (beside & side) count++;
    if (count < 2) continue;
    sides[block] = beside;
    if (outer > MIDDLE && count > 2) forPark.push(block);
  }
  const parks = forPark.filter(() => random() < PARK_CHANCE);
  if (parks.length === 0 && forPark.length >= BLOCKS_FOR_PARK)
    parks.push(forPark[Math.floor(random() * forPark.length)]);
  for (const block of parks) {
    sides[block] = 0;
    data.parks.push(parkOn(site, A, B, block));
  }
  return { x, y, cos, sin, ...paveBySides(A, B, sides) };
}

function parkOn(
  { x, y, angle }: Settlement,
  A: readonly number[],
  B: readonly number[],
  block: number,
): Rectangle {
  const i = Math.floor(block / (B.length - 1));
  const j = block % (B.length - 1);
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  const u = (A[i] + A[i + 1]) / 2;
  const v = (B[j] + B[j + 1]) / 2;
  return {
    x: x + u * cos - v * sin,
    y: y + u * sin + v * cos,
    ux: cos,
    uy: sin,
    nx: -sin,
    ny: cos,
    hu: (A[i + 1] - A[i]) / 2,
    hn: (B[j + 1] - B[j]) / 2,
  };
}

/** The parts of a block between two streets: a plot's depth at each, and what green is left between them. */
function cutBlock(from: number, to: number): number[] {
  const width = to - from;
  if (width >= 2 * PLOT + LEAST_GREEN) return [from, from + PLOT, to - PLOT];
  return width >= 1.5 * PLOT ? [from, (from + to) / 2] : [from];
}

/** Cuts the blocks into smaller rectangles, so that only those beside a street are paved. */
function paveBySides(
  A: readonly number[],
  B: readonly number[],
  sides: Uint8Array,
): Pick<PavedTown, "A" | "B" | "isPaved"> {
  const cutA = A.slice(1).map((to, i) => cutBlock(A[i], to));
  const cutB = B.slice(1).map((to, j) => cutBlock(B[j], to));
  const fineA = [...cutA.flat(), A[A.length - 1]];
  const fineB = [...cutB.flat(), B[B.length - 1]];
  const isPaved = new Uint8Array((fineA.length - 1) * (fineB.length - 1));
  let at = 0;
  cutA.forEach((partsA, i) => {
    partsA.forEach((_, a) => {
      const sidesA = (a === 0 ? LOW_A : 0) | (a === partsA.length - 1 ? HIGH_A : 0);
      cutB.forEach((partsB, j) => {
        partsB.forEach((_, b) => {
          const sidesB = (b === 0 ? LOW_B : 0) | (b === partsB.length - 1 ? HIGH_B : 0);
          isPaved[at++] = (sides[i * cutB.length + j] & (sidesA | sidesB)) === 0 ? 0 : 1;
        });
      });
    });
  });
  return { A: fineA, B: fineB, isPaved };
}

/** Paves the towns and measures every texel's distance to the pavement's edge, positive on it. */
export function* paveTowns(plan: RoadPlan): Work {
  const { data } = plan;
  data.parks = [];
  const streets = new Set<number>();
  yield* listStreets(data, streets);
  const towns: PavedTown[] = [];
  for (const site of data.sites) {
    const town = yield* paveTown(plan, site, streets);
    if (town) towns.push(town);
  }
  data.urbanGrids = towns.slice(0, GRIDS).map(({ x, y, cos, sin }) => [x, y, Math.atan2(sin, cos)]);
  data.urbanScale = Math.max(0.5, (data.texel * REACH_TEXELS) / STEPS);
  data.urban = yield* filledGrid(Float32Array, data.W * data.H, -STEPS * data.urbanScale);
  for (const town of towns) yield* measurePavement(data, town);
}

/** The box of texels that a town's pavement can reach, row by row. */
function* measurePavement(data: TerrainData, town: PavedTown): Work {
  const { W, H, texel, ox, oy, urbanScale } = data;
  const urban = data.urban!;
  const { x, y, A, B } = town;
  const most = STEPS * urbanScale;
  const reach = Math.hypot(Math.max(-A[0], A[A.length - 1]), Math.max(-B[0], B[B.length - 1])) + most;
  const column0 = Math.max(0, Math.floor((x - reach - ox) / texel));
  const column1 = Math.min(W - 1, Math.ceil((x + reach - ox) / texel));
  const row1 = Math.min(H - 1, Math.ceil((y + reach - oy) / texel));
  for (let row = Math.max(0, Math.floor((y - reach - oy) / texel)); row <= row1; row++) {
    for (let column = column0; column <= column1; column++) {
      const dx = ox + (column + 0.5) * texel - x;
      const dy = oy + (row + 0.5) * texel - y;
      const distance = pavedDistance(
        town,
        dx * town.cos + dy * town.sin,
        dy * town.cos - dx * town.sin,
        most,
      );
      const at = row * W + column;
      // Where two towns meet, the pavement is that of both.
      if (distance > urban[at]) urban[at] = distance;
    }
    yield "go on";
  }
}

/** The rectangle along one axis that holds a value: the first or last one for values outside the grid. */
function findCell(offsets: readonly number[], value: number): number {
  let cell = 0;
  while (cell + 2 < offsets.length && value >= offsets[cell + 1]) cell++;
  return cell;
}

/** Signed distance to the edge of a town's pavement at a point of its grid, within ±`most`. */
function pavedDistance({ A, B, isPaved }: PavedTown, u: number, v: number, most: number): number {
  const columns = B.length - 1;
  const lastA = A[A.length - 1];
  const lastB = B[B.length - 1];
  const isInGrid = u >= A[0] && u <= lastA && v >= B[0] && v <= lastB;
  const isOn = isInGrid && isPaved[findCell(A, u) * columns + findCell(B, v)] === 1;
  let nearest = isOn ? Math.min(most, u - A[0], lastA - u, v - B[0], lastB - v) : most;
  const i1 = findCell(A, u + nearest);
  const j0 = findCell(B, v - nearest);
  const j1 = findCell(B, v + nearest);
  for (let i = findCell(A, u - nearest); i <= i1; i++)
    for (let j = j0; j <= j1; j++) {
      if ((isPaved[i * columns + j] === 1) === isOn) continue;
      const du = Math.max(A[i] - u, 0, u - A[i + 1]);
      const dv = Math.max(B[j] - v, 0, v - B[j + 1]);
      nearest = Math.min(nearest, Math.sqrt(du * du + dv * dv));
    }
  return isOn ? nearest : -nearest;
}
