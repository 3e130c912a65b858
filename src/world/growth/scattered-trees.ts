/** Trees all over a piece, as thick as height, slope, water and climate let them grow. */

import type { Point } from "../../core/geometry.js";
import { lerp } from "../../core/numbers.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import type { Climate } from "../../landscape/ground/climate.js";
import { climateOf, smooth } from "../../landscape/index.js";
import {
  buildingBlocked,
  isFarmland,
  pavedAt,
  readGrid,
  riverBankDistance,
  roadEdgeDistance,
  settlementAt,
  treeSuitability,
} from "../../terrain/index.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import { frac, inSeason, PALMS, pickPalm, pickTree } from "./tree-kinds.js";
import { isReserved, newSapling, plant, rgb, TREE_SCALE, turnOf, type Woodland } from "./woodland.js";

/** Tries per 1,000 world units of the piece's size. */
const TRIES = 2400;
/** Tries between two looks at the clock. */
const TRIES_PER_UNIT = 48;
/** Kept free beside roads, world units. */
const VERGE = 22;
/** The luck of a tree that farmers leave standing in their fields. */
const LEFT_IN_FIELDS = 0.06;

/** The numbers of one try, all drawn before any test, so that no test shifts the next tree. */
const draws = new Float64Array(7);

export function* scatterTrees(wood: Woodland): Work {
  const { piece, random } = wood;
  const tries = Math.floor((piece.size / 1000) * TRIES);
  for (let i = 0; i < tries; i++) {
    if (i % TRIES_PER_UNIT === 0) yield "go on";
    random.fill(draws);
    tryTree(wood);
  }
}

const climate: Climate = { arid: 0, cold: 0 };
const tree = newSapling();
/** The same place on the map. */
const spot: Point = { x: 0, y: 0 };
/** How far its river's bank is. */
const river = { bank: 0.5 };

function tryTree(wood: Woodland): void {
  const { piece, data, land } = wood;
  const angle = draws[0] * 2 * Math.PI;
  const distance = lerp(0.1, 0.95, draws[1]) * piece.size;
  tree.x = Math.cos(angle) * distance;
  tree.y = Math.sin(angle) * distance;
  spot.x = tree.x + data.wx;
  spot.y = tree.y + data.wy;
  if (!land.contains(spot)) return;
  readGrid(data.heights, data, tree);
  river.bank = riverBankDistance(data, tree);
  if (river.bank < 10 || !takesRoot(wood) || !isOpenGround(data, tree, draws[2])) return;
  if (!isReserved(wood.reserved, spot.x, spot.y)) plantTree(wood);
}

/** True when the tree's luck is no worse than what height, slope, water and climate ask for. */
function takesRoot({ data, kinds }: Woodland): boolean {
  const { bank } = river;
  const height = tree.value;
  const keep = draws[2];
  const onBeach = 0.55 * smooth(5, 8, height) * (1 - smooth(13, 22, height));
  const byRiver = 0.3 * (1 - smooth(10, 260, bank)) * smooth(9, 14, height);
  let growth = treeSuitability(data, tree);
  // Where no climate would let it grow, nobody asks for the climate.
  if (keep > Math.max(1.31 * growth + 2.51 * byRiver, onBeach)) return false;
  if (kinds) {
    climateOf(spot, climate);
    // Deserts are bare but for oases, highlands thickly wooded.
    const desert = smooth(0.25, 0.7, climate.arid);
    growth = growth * (1 - 0.88 * desert) * (1 + 0.3 * climate.cold) + byRiver * desert * 1.5;
  }
  return keep <= Math.max(growth + byRiver, onBeach);
}

function plantTree(wood: Woodland): void {
  const { data, kinds } = wood;
  const height = tree.value;
  const r = draws[3];
  const shade = draws[5];
  const warm = draws[6];
  tree.kind = kinds
    ? inSeason(
        kinds,
        pickTree(kinds, r, height, data.maxH, climate, river.bank < 300),
        frac(warm * 5.3 + shade),
      )
    : pickPalm(r, smooth(15, 60, height));
  const isPalm = tree.kind < PALMS;
  const bright = 0.8 + 0.24 * shade;
  const warmth = (warm - 0.5) * (isPalm ? 1 : 0.5);
  tree.turn = turnOf(draws[4]);
  tree.tint = rgb(
    Math.min(1, bright * (1 + 0.1 * warmth)) * 255,
    Math.min(1, bright) * 255,
    Math.min(1, bright * (1 - 0.22 * warmth)) * 255,
  );
  tree.scale = isPalm ? TREE_SCALE : TREE_SCALE * (0.82 + 0.36 * frac(shade * 5.7));
  plant(wood, tree);
}

/** Off towns, roads and houses; between a village's houses and in its fields stand a few trees. */
function isOpenGround(data: TerrainData, at: Readonly<Point>, keep: number): boolean {
  const { x, y } = at;
  const { citySite } = data;
  if (citySite && (x - citySite.x) ** 2 + (y - citySite.y) ** 2 < citySite.r ** 2) return false;
  if (roadEdgeDistance(data, at) < VERGE || buildingBlocked(data, at) || pavedAt(data, x, y) > -6)
    return false;
  if (keep > LEFT_IN_FIELDS && isFarmland(data, x, y)) return false;
  const settlement = settlementAt(data, x, y);
  return settlement < 0 || (data.sites[settlement].kind === "village" && keep <= 0.25);
}
