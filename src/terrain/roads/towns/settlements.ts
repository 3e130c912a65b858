/** Chooses where a piece's city, towns and villages stand, and levels the ground under them. */

import { clamp } from "../../../core/numbers.js";
import { sortByScore } from "../../../core/time/sliced-sort.js";
import type { Work, WorkUnit } from "../../../core/time/time-sliced-job.js";
import { smooth } from "../../../landscape/index.js";
import { clearOfLandform, HIGHWAY_ROOM, TOWN_REACH } from "../../build/city-site.js";
import { lendGrid, takeBack } from "../../grids.js";
import type { Settlement } from "../../terrain-data.js";
import type { TerrainPiece } from "../../terrain-piece.js";
import { texelOf, texelSlope, texelX, texelY } from "../../texels.js";
import { highwayDistance, type RoadPlan, riverWithin } from "../road-plan.js";

/** A piece of this size has towns and may have a city, world units. */
export const BIG_PIECE = 9000;
/** A settlement smaller than this is not founded. */
const SMALLEST_TOWN = 350;
/** Kept between a settlement and levelled ground, and a river's bank, world units. */
const FLAT_ROOM = 400;
const RIVER_ROOM = 80;
/** Candidates lie on a lattice this wide, world units. */
const LATTICE = 300;
/** Places tried between two looks at the clock. */
const TRIES_PER_UNIT = 8;
/** Towns like the lake's shore, this far inland, and by how much. */
const LAKE_SHORE = { from: 1500, to: 6000 } as const;
const SHORE_SCORE = 1.5;

/** Texels that a settlement may be founded at, as plain numbers: a sector has thirty thousand. */
interface Candidates {
  count: number;
  at_c: Int32Array;
  score_c: Float64Array;
  /** The score that a town gives it: towns like the lake's shore. */
  townScore_c: Float64Array;
}

interface Founding {
  kind: Settlement["kind"];
  count: number;
  /** The least radius, and what a draw adds to it. */
  r: number;
  extra: number;
  spacing: number;
}

export function* chooseSettlements(plan: RoadPlan): Work {
  const { size, landmass } = plan.piece;
  const isBig = size >= BIG_PIECE;
  foundCity(plan, isBig);
  yield "go on";
  const candidates = yield* findCandidates(plan);
  const { count, at_c, score_c, townScore_c } = candidates;
  const order = lendGrid(Int32Array, count);
  const work = lendGrid(Int32Array, count);
  for (let c = 0; c < count; c++) order[c] = c;
  yield* sortByScore(order, score_c, work);
  if (isBig) {
    const towns = clamp(Math.round(size / 7000), 1, 3);
    const byTownScore = lendGrid(Int32Array, count);
    byTownScore.set(order);
    if (landmass?.lake) yield* sortByScore(byTownScore, townScore_c, work);
    const founding: Founding = { kind: "town", count: towns, r: 1300, extra: 600, spacing: 2500 };
    yield* found(plan, at_c, byTownScore, founding);
    takeBack(byTownScore);
  }
  const villages = clamp(Math.round(size / 2200), 1, 10);
  yield* found(plan, at_c, order, { kind: "village", count: villages, r: 450, extra: 350, spacing: 1200 });
  takeBack(order, work, at_c, score_c, townScore_c);
}

/** The levelled discs that were there before the city's own. */
function otherFlats({ data, flats }: RoadPlan): RoadPlan["flats"] {
  return flats.filter(({ x, y }) => x !== data.citySite?.x || y !== data.citySite.y);
}

/** The city, or a small piece's main town, as large as what lies round its site allows. */
function foundCity(plan: RoadPlan, isBig: boolean): void {
  const { data, random } = plan;
  const site = data.citySite!;
  let r = isBig ? site.r : Math.min(site.r, 900);
  for (const flat of otherFlats(plan)) {
    const room = Math.hypot(flat.x - site.x, flat.y - site.y) - 1.2 * flat.r - FLAT_ROOM;
    r = Math.min(r, room / TOWN_REACH);
  }
  r = Math.min(r, (highwayDistance(plan, site.x, site.y, TOWN_REACH * r + 400) - HIGHWAY_ROOM) / TOWN_REACH);
  const angle = random() * Math.PI;
  if (r < SMALLEST_TOWN) return;
  const kind = isBig && r >= Math.min(site.r, 1200) ? "city" : "town";
  data.sites.push({ kind, x: site.x, y: site.y, r, angle });
}

/** Level lowland, one draw each. */
function* findCandidates({ data, piece, flats, random }: RoadPlan): Generator<WorkUnit, Candidates, void> {
  const { W, H, texel, sd, heights, cold, maxH } = data;
  const step = Math.max(2, Math.round(LATTICE / texel));
  const most = Math.ceil(W / step) * Math.ceil(H / step);
  const at_c = lendGrid(Int32Array, most);
  const score_c = lendGrid(Float64Array, most);
  const townScore_c = lendGrid(Float64Array, most);
  let count = 0;
  for (let row = 2; row < H - 2; row += step) {
    for (let column = 2; column < W - 2; column += step) {
      const at = row * W + column;
      const highest = maxH * (0.38 + 0.26 * (cold?.[at] ?? 0));
      if (sd[at] < 350 || heights[at] < 9 || heights[at] > highest) continue;
      const slope = texelSlope(data, at);
      const x = texelX(data, at);
      const y = texelY(data, at);
      if (slope > 0.09 || isNearFlat(flats, x, y)) continue;
      const score = -12 * slope - Math.abs(heights[at] - 30) / 120 + 0.6 * random();
      at_c[count] = at;
      score_c[count] = score;
      townScore_c[count++] = score + (isLakeShore(piece, x, y) ? SHORE_SCORE : 0);
    }
    yield "go on";
  }
  return { count, at_c, score_c, townScore_c };
}

function isNearFlat(flats: RoadPlan["flats"], x: number, y: number): boolean {
  return flats.some((flat) => (x - flat.x) ** 2 + (y - flat.y) ** 2 < (flat.r + 500) ** 2);
}

/** On the shore of the landmass's lake, as its coarse grid has it. */
function isLakeShore({ landmass, x: px, y: py }: TerrainPiece, x: number, y: number): boolean {
  if (!landmass?.lake) return false;
  const { x0, y0, cs, G, dist } = landmass.grid;
  const column = Math.floor((x + px - x0) / cs);
  const row = Math.floor((y + py - y0) / cs);
  if (column < 0 || row < 0 || column >= G || row >= G) return false;
  const inland = dist[row * G + column];
  return inland >= LAKE_SHORE.from && inland <= LAKE_SHORE.to;
}

/** Founds settlements at the best places left. Each place tried draws a radius, each one taken an angle. */
function* found(plan: RoadPlan, at_c: Int32Array, order: Int32Array, founding: Founding): Work {
  const { data, random } = plan;
  const flats = otherFlats(plan);
  let left = founding.count;
  for (let tried = 0; tried < order.length && left > 0; tried++) {
    if (tried % TRIES_PER_UNIT === 0) yield "go on";
    const at = at_c[order[tried]];
    const r = founding.r + founding.extra * random();
    if (!hasRoom(plan, flats, at, r, founding.spacing)) continue;
    const x = texelX(data, at);
    const y = texelY(data, at);
    data.sites.push({ kind: founding.kind, x, y, r, angle: random() * Math.PI });
    left--;
  }
}

function hasRoom(plan: RoadPlan, flats: RoadPlan["flats"], at: number, r: number, spacing: number): boolean {
  const { data, piece } = plan;
  const x = texelX(data, at);
  const y = texelY(data, at);
  const reach = TOWN_REACH * r;
  return (
    (!data.owned || data.sd[at] >= 1.45 * r) &&
    data.sites.every((site) => Math.hypot(x - site.x, y - site.y) >= spacing + site.r + r) &&
    flats.every((flat) => Math.hypot(x - flat.x, y - flat.y) >= 1.2 * flat.r + reach + FLAT_ROOM) &&
    highwayDistance(plan, x, y, reach + 400) >= reach + HIGHWAY_ROOM &&
    clearOfLandform(piece, x, y, r) &&
    // Levelling would fill the river.
    !riverWithin(plan, x, y, reach + RIVER_ROOM)
  );
}

/** Levels the ground towards the height at each settlement's centre; later ones see what the earlier ones changed. */
export function* levelSettlements({ data }: RoadPlan): Work {
  const { W, H, texel, ox, oy, sd, heights } = data;
  for (const { x, y, r } of data.sites) {
    const centre = heights[texelOf(data, x, y)];
    const reach = TOWN_REACH * r;
    const column0 = Math.max(0, Math.floor((x - reach - ox) / texel));
    const column1 = Math.min(W - 1, Math.ceil((x + reach - ox) / texel));
    const row1 = Math.min(H - 1, Math.ceil((y + reach - oy) / texel));
    for (let row = Math.max(0, Math.floor((y - reach - oy) / texel)); row <= row1; row++) {
      for (let column = column0; column <= column1; column++) {
        const at = row * W + column;
        if (sd[at] <= 0) continue;
        const d = Math.hypot(texelX(data, at) - x, texelY(data, at) - y);
        heights[at] += (centre - heights[at]) * 0.85 * (1 - smooth(0.8 * r, reach, d));
      }
      yield "go on";
    }
  }
}
