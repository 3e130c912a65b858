/** Trees that people planted: in hedges and round farmsteads, in gardens behind the houses. */

import type { Point } from "../../core/geometry.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import type { Parish } from "../../terrain/fields/parishes.js";
import type { FarmBlock } from "../../terrain/fields/worked-blocks.js";
import {
  bandLine,
  buildingBlocked,
  columnLine,
  farmHash,
  fromFarm,
  hasFarmstead,
  hasLane,
  isHedged,
  isInParish,
  quarterAt,
  readPaving,
  readRiverBank,
  readRoadEdge,
  readWoods,
  settlementAt,
  terrainHeight,
  workedBlocks,
} from "../../terrain/index.js";
import { inSeason, PALMS, pickPalm, type TreeKinds } from "./tree-kinds.js";
import { isReserved, plant, plantClimate, rgb, TREE_SCALE, type Woodland } from "./woodland.js";

/** Farm trees stand this far from a town's pavement, as its signed distance says it, world units. */
const TURF = -20;

/** What grows on a farm, `r` deciding: conifers where it is cold. */
function farmTree({ spruce, pine, oak, poplar }: TreeKinds, r: number, cold: number): number {
  if (cold > 0.6) return r < 0.5 ? spruce : pine;
  if (r < 0.74) return oak;
  return r < 0.9 ? poplar : pine;
}

/** Plants one at a local place unless something is in its way. */
function tryPlant(wood: Woodland, at: Readonly<Point>, salt: number, size: number, verge: number): void {
  const { data, kinds } = wood;
  const { x, y } = at;
  const onMap = { x: x + data.wx, y: y + data.wy };
  if (!wood.land.contains(onMap) || isReserved(wood.reserved, onMap)) return;
  if (readRiverBank(data, at) < 14 || readRoadEdge(data, at) < verge) return;
  if (buildingBlocked(data, at, 5) || readWoods(data, at) > 0.3) return;
  const { arid, cold } = plantClimate(data, onMap);
  if (arid > 0.55) return;
  const height = terrainHeight(data, x, y);
  const a = farmHash(Math.round(x), Math.round(y), salt);
  const b = farmHash(Math.round(x), Math.round(y), salt + 1);
  const kind = kinds ? inSeason(kinds, farmTree(kinds, a, cold), b, height) : pickPalm(a, 1);
  const bright = 205 + 50 * a;
  plant(wood, {
    x,
    y,
    height,
    kind,
    turn: Math.floor(b * 16) % 16,
    tint: rgb(bright, bright, bright * (0.86 + 0.12 * b)),
    scale: kind < PALMS ? TREE_SCALE * 0.8 : TREE_SCALE * size * (0.8 + 0.4 * b),
  });
}

/** Plants one at a place in farm units, off every pavement. */
function plantByField(
  wood: Woodland,
  parish: Readonly<Parish>,
  a: number,
  b: number,
  salt: number,
  size = 0.72,
): void {
  const { nox, noy, parishes } = wood.data;
  const [gx, gy] = fromFarm(parish, a, b);
  if (!isInParish(parishes!, parish, gx, gy)) return;
  const at = { x: gx - nox, y: gy - noy };
  if (readPaving(wood.data, at) < TURF) tryPlant(wood, at, salt, size, 12);
}

/** World units between the trees of an avenue, of another lane, and of a hedge. */
const GAPS = { avenue: 52, lane: 78, hedge: 66 } as const;
/** Trees round a farmstead. */
const FARM_TREES = 11;

function plantBlock(wood: Woodland, { parish, column, band }: FarmBlock): void {
  const left = columnLine(column, band);
  const right = columnLine(column + 1, band);
  const top = bandLine(band);
  const bottom = bandLine(band + 1);
  // Even trees along some lanes, one now and then in the others and in the hedges.
  const isAvenue = hasLane(band) && farmHash(0, band, 41) < 0.3;
  for (let a = left; a < right; a += isAvenue ? GAPS.avenue : GAPS.lane) {
    const luck = farmHash(Math.round(a), band, 42);
    if (isAvenue) plantByField(wood, parish, a, top + 15, 43);
    else if (luck < 0.45) plantByField(wood, parish, a + 30 * luck, top + (hasLane(band) ? 15 : 1), 43);
  }
  if (isHedged(column, band))
    for (let b = top + 20; b < bottom - 15; b += GAPS.hedge) {
      const luck = farmHash(column, Math.round(b), 44);
      if (luck < 0.55) plantByField(wood, parish, left + 2 * luck, b + 40 * luck, 45);
    }
  for (let i = hasFarmstead(column, band) ? 0 : FARM_TREES; i < FARM_TREES; i++) {
    const along = left + 10 + 160 * farmHash(column, band, 50 + i);
    plantByField(wood, parish, along, bottom - 20 - 125 * farmHash(column, band, 70 + i), 46, 0.8);
  }
}

export function* plantHedges(wood: Woodland): Work {
  for (const block of workedBlocks(wood.data)) {
    plantBlock(wood, block);
    yield "go on";
  }
}

/** Side of the squares that hold one garden tree at most, world units. */
const GARDEN = 46;

export function* plantGardens(wood: Woodland): Work {
  const { data } = wood;
  for (const site of data.sites) {
    if (site.kind === "village") continue;
    const reach = 1.25 * site.r;
    for (let y = site.y - reach; y < site.y + reach; y += GARDEN) {
      for (let x = site.x - reach; x < site.x + reach; x += GARDEN) {
        const i = Math.round(x);
        const j = Math.round(y);
        const luck = farmHash(i, j, 47);
        if (luck > 0.55) continue;
        const at = { x: x + GARDEN * farmHash(i, j, 48), y: y + GARDEN * farmHash(i, j, 49) };
        const paving = readPaving(data, at);
        if (paving < -130) continue;
        const isInside = settlementAt(data, at.x, at.y) >= 0;
        const isGreen = paving < 0 || (isInside && quarterAt(site, at.x, at.y) === "garden");
        if (luck > (paving < 0 ? 0.42 * (1 + paving / 150) : isGreen ? 0.5 : 0.07)) continue;
        tryPlant(wood, at, 90, 0.62, 7);
      }
      yield "go on";
    }
  }
}
