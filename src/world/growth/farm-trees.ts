/** Trees that people planted: in hedges and round farmsteads, in gardens behind the houses. */

import type { Point } from "../../core/geometry.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import type { Climate } from "../../landscape/ground/climate.js";
import {
  BAND,
  bandLine,
  COLUMN,
  columnLine,
  hasFarmstead,
  hasLane,
} from "../../terrain/fields/farm-layout.js";
import {
  buildingBlocked,
  farmHash,
  fromFarm,
  isWorked,
  quarterAt,
  readGrid,
  readPaving,
  readRiverBank,
  readRoadEdge,
  readWoods,
  settlementAt,
  toFarm,
} from "../../terrain/index.js";
import { inSeason, PALMS, pickPalm } from "./tree-kinds.js";
import { isReserved, newSapling, plant, plantClimate, rgb, TREE_SCALE, type Woodland } from "./woodland.js";

const tree = newSapling();
const climate: Climate = { arid: 0.5, cold: 0.5 };
const spot: Point = { x: 0.5, y: 0.5 };

/** Plants one at a local place unless something is in its way. */
function tryPlant(wood: Woodland, x: number, y: number, salt: number, size: number, verge: number): void {
  const { data, kinds } = wood;
  tree.x = x;
  tree.y = y;
  spot.x = x + data.wx;
  spot.y = y + data.wy;
  if (!wood.land.contains(spot) || isReserved(wood.reserved, spot)) return;
  readRiverBank(data, tree);
  if (tree.value < 14) return;
  readRoadEdge(data, tree);
  if (tree.value < verge || buildingBlocked(data, tree, 5)) return;
  readWoods(data, tree);
  if (tree.value > 0.3) return;
  readGrid(data.heights, data, tree);
  const a = farmHash(Math.round(x), Math.round(y), salt);
  const b = farmHash(Math.round(x), Math.round(y), salt + 1);
  plantClimate(data, spot, climate);
  if (climate.arid > 0.55) return;
  tree.kind = kinds
    ? inSeason(kinds, a < 0.74 ? kinds.oak : a < 0.9 ? kinds.poplar : kinds.pine, b, tree.value)
    : pickPalm(a, 1);
  if (kinds && climate.cold > 0.6)
    tree.kind = inSeason(kinds, a < 0.5 ? kinds.spruce : kinds.pine, b, tree.value);
  tree.turn = Math.floor(b * 16) % 16;
  const bright = 205 + 50 * a;
  tree.tint = rgb(bright, bright, bright * (0.86 + 0.12 * b));
  tree.scale = tree.kind < PALMS ? TREE_SCALE * 0.8 : TREE_SCALE * size * (0.8 + 0.4 * b);
  plant(wood, tree);
}

export function* plantHedges(wood: Woodland): Work {
  const { data } = wood;
  const { nox, noy } = data;
  if (!data.biomeTex) return;
  const seen = new Set<string>();
  const put = (a: number, b: number, salt: number, size = 0.72): void => {
    const [gx, gy] = fromFarm(a, b);
    readPaving(data, Object.assign(tree, { x: gx - nox, y: gy - noy }));
    if (tree.value < -20) tryPlant(wood, gx - nox, gy - noy, salt, size, 12);
  };
  for (const { x, y, r, kind } of data.sites) {
    const reach = r * (kind === "village" ? 1.7 : 1.6) + 700;
    const [u, v] = toFarm(x + nox, y + noy);
    for (let band = Math.floor((v - reach) / BAND); band * BAND < v + reach; band++)
      for (let column = Math.floor((u - reach) / COLUMN); column * COLUMN < u + reach; column++) {
        const key = `${column}:${band}`;
        if (seen.has(key)) continue;
        seen.add(key);
        if (!isWorked(data, column, band)) continue;
        const left = columnLine(column, band);
        const right = columnLine(column + 1, band);
        const top = bandLine(band);
        const bottom = bandLine(band + 1);
        // Avenues of even trees along some lanes, a tree now and then in the others and in the hedges.
        const isAvenue = hasLane(band) && farmHash(0, band, 41) < 0.3;
        const gap = isAvenue ? 52 : 78;
        for (let a = left; a < right; a += gap) {
          const luck = farmHash(Math.round(a), band, 42);
          if (isAvenue || luck < 0.45)
            put(a + (isAvenue ? 0 : 30 * luck), top + (hasLane(band) ? 15 : 1), 43);
        }
        if (farmHash(column, band, 14) < 0.72)
          for (let b = top + 20; b < bottom - 15; b += 66) {
            const luck = farmHash(column, Math.round(b), 44);
            if (luck < 0.55) put(left + 2 * luck, b + 40 * luck, 45);
          }
        if (hasFarmstead(column, band))
          for (let i = 0; i < 11; i++)
            put(
              left + 10 + 160 * farmHash(column, band, 50 + i),
              bottom - 20 - 125 * farmHash(column, band, 70 + i),
              46,
              0.8,
            );
        yield "go on";
      }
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
        tree.x = x + GARDEN * farmHash(i, j, 48);
        tree.y = y + GARDEN * farmHash(i, j, 49);
        readPaving(data, tree);
        const paving = tree.value;
        if (paving < -130) continue;
        const isInside = settlementAt(data, tree.x, tree.y) >= 0;
        const isGreen = paving < 0 || (isInside && quarterAt(site, tree.x, tree.y) === "garden");
        if (luck > (paving < 0 ? 0.42 * (1 + paving / 150) : isGreen ? 0.5 : 0.07)) continue;
        tryPlant(wood, tree.x, tree.y, 90, 0.62, 7);
      }
      yield "go on";
    }
  }
}
