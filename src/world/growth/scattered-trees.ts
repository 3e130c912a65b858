/** Trees all over a piece, as thick as height, slope, water and climate let them grow. */

import type { Point } from "../../core/geometry.js";
import { lerp } from "../../core/numbers.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import type { Climate } from "../../landscape/ground/climate.js";
import { smooth } from "../../landscape/index.js";
import {
  buildingBlocked,
  growthAt,
  isFarmland,
  readPaving,
  readRiverBank,
  readRoadEdge,
  settlementAt,
  terrainHeight,
  treeSpots,
} from "../../terrain/index.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import { MOST_SPOTS } from "../../terrain/tree-growth.js";
import { frac, inSeason, PALMS, pickPalm, pickTree } from "./tree-kinds.js";
import {
  isReserved,
  newSapling,
  plant,
  plantClimate,
  rgb,
  TREE_SCALE,
  turnOf,
  type Woodland,
} from "./woodland.js";

/** Tries per 1,000 world units of the piece's size. */
const TRIES = 2400;
/** No tree stands this near to a river, world units. */
const BANK = 10;
/** Kept free beside roads, world units. */
const VERGE = 22;
/** The luck of a tree that farmers leave standing in their fields. */
const LEFT_IN_FIELDS = 0.06;

/** Each try takes so many numbers, all drawn before any test, so that no test shifts the next tree. */
const DRAWS = 7;
const draws = new Float64Array(DRAWS * MOST_SPOTS);

export function* scatterTrees(wood: Woodland): Work {
  const { piece, random } = wood;
  const tries = Math.floor((piece.size / 1000) * TRIES);
  for (let tried = 0; tried < tries; tried += MOST_SPOTS) {
    yield "go on";
    const count = Math.min(MOST_SPOTS, tries - tried);
    random.fill(count === MOST_SPOTS ? draws : draws.subarray(0, DRAWS * count));
    findSpots(wood, count);
    yield "go on";
    growthAt(wood.data, spots);
    yield "go on";
    for (let i = 0; i < spots.count; i++) tryTree(wood, i);
  }
}

/** The tries on dry land, of one piece at a time; how far each one's river's bank is, and where its numbers begin. */
const spots = treeSpots();
const bank_i = new Float64Array(MOST_SPOTS);
const draw_i = new Uint16Array(MOST_SPOTS);

const climate: Climate = { arid: 0.5, cold: 0.5 };
const tree = newSapling();
/** The same place on the map. */
const spot: Point = { x: 0.5, y: 0.5 };

function findSpots({ piece, data, land }: Woodland, tries: number): void {
  const { x_i, y_i, height_i } = spots;
  let count = 0;
  for (let draw = 0; draw < DRAWS * tries; draw += DRAWS) {
    const angle = draws[draw] * 2 * Math.PI;
    const distance = lerp(0.1, 0.95, draws[draw + 1]) * piece.size;
    tree.x = Math.cos(angle) * distance;
    tree.y = Math.sin(angle) * distance;
    spot.x = tree.x + data.wx;
    spot.y = tree.y + data.wy;
    if (!land.contains(spot)) continue;
    const bank = readRiverBank(data, tree);
    if (bank < BANK) continue;
    bank_i[count] = bank;
    x_i[count] = tree.x;
    y_i[count] = tree.y;
    height_i[count] = terrainHeight(data, tree.x, tree.y);
    draw_i[count++] = draw;
  }
  spots.count = count;
}

function tryTree(wood: Woodland, i: number): void {
  const { data } = wood;
  tree.x = spots.x_i[i];
  tree.y = spots.y_i[i];
  spot.x = tree.x + data.wx;
  spot.y = tree.y + data.wy;
  if (!takesRoot(wood, i) || !isOpenGround(data, draws[draw_i[i] + 2])) return;
  if (!isReserved(wood.reserved, spot)) plantTree(wood, i);
}

/** True when the tree's luck is no worse than what height, slope, water and climate ask for. */
function takesRoot({ data, kinds }: Woodland, i: number): boolean {
  const height = spots.height_i[i];
  const keep = draws[draw_i[i] + 2];
  const onBeach = 0.55 * smooth(5, 8, height) * (1 - smooth(13, 22, height));
  const byRiver = 0.3 * (1 - smooth(10, 260, bank_i[i])) * smooth(9, 14, height);
  let growth = spots.growth_i[i];
  // Where no climate would let it grow, nobody asks for the climate.
  if (keep > Math.max(1.31 * growth + 2.51 * byRiver, onBeach)) return false;
  if (kinds) {
    plantClimate(data, spot, climate);
    // Deserts are bare but for oases, highlands thickly wooded.
    const desert = smooth(0.25, 0.7, climate.arid);
    growth = growth * (1 - 0.88 * desert) * (1 + 0.3 * climate.cold) + byRiver * desert * 1.5;
  }
  return keep <= Math.max(growth + byRiver, onBeach);
}

function plantTree(wood: Woodland, i: number): void {
  const { data, kinds } = wood;
  const height = spots.height_i[i];
  const draw = draw_i[i];
  const r = draws[draw + 3];
  const shade = draws[draw + 5];
  const warm = draws[draw + 6];
  tree.kind = kinds
    ? inSeason(
        kinds,
        pickTree(kinds, r, height, data.maxH, climate, bank_i[i] < 300),
        frac(warm * 5.3 + shade),
        height,
      )
    : pickPalm(r, smooth(15, 60, height));
  const isPalm = tree.kind < PALMS;
  const bright = 0.8 + 0.24 * shade;
  const warmth = (warm - 0.5) * (isPalm ? 1 : 0.5);
  tree.turn = turnOf(draws[draw + 4]);
  tree.tint = rgb(
    Math.min(1, bright * (1 + 0.1 * warmth)) * 255,
    Math.min(1, bright) * 255,
    Math.min(1, bright * (1 - 0.22 * warmth)) * 255,
  );
  tree.height = height;
  tree.scale = isPalm ? TREE_SCALE : TREE_SCALE * (0.82 + 0.36 * frac(shade * 5.7));
  plant(wood, tree);
}

/** Off towns, roads and houses; between a village's houses and in its fields stand a few trees. */
function isOpenGround(data: TerrainData, keep: number): boolean {
  const { x, y } = tree;
  const { citySite } = data;
  if (citySite && (x - citySite.x) ** 2 + (y - citySite.y) ** 2 < citySite.r ** 2) return false;
  if (readRoadEdge(data, tree) < VERGE || buildingBlocked(data, tree)) return false;
  if (readPaving(data, tree) > -6 || (keep > LEFT_IN_FIELDS && isFarmland(data, tree))) return false;
  const settlement = settlementAt(data, x, y);
  return settlement < 0 || (data.sites[settlement].kind === "village" && keep <= 0.25);
}
