/** Trees all over a piece, as thick as height, slope, water and climate let them grow. */

import { lerp } from "../../core/numbers.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import type { Climate } from "../../landscape/ground/climate.js";
import { climateAt, smooth } from "../../landscape/index.js";
import {
  buildingBlocked,
  pavedAt,
  riverBankDistance,
  roadEdgeDistance,
  settlementAt,
  terrainHeight,
  treeSuitability,
} from "../../terrain/index.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import { frac, inSeason, PALMS, pickPalm, pickTree } from "./tree-kinds.js";
import { isReserved, plant, rgb, TREE_SCALE, turnOf, type Woodland } from "./woodland.js";

/** Tries per 1,000 world units of the piece's size. */
const TRIES = 2400;
/** Tries between two looks at the clock. */
const TRIES_PER_UNIT = 96;
/** Kept free beside roads, world units. */
const VERGE = 22;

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

function tryTree(wood: Woodland): void {
  const { piece, data, kinds, land } = wood;
  const angle = draws[0] * 2 * Math.PI;
  const distance = lerp(0.1, 0.95, draws[1]) * piece.size;
  const x = Math.cos(angle) * distance;
  const y = Math.sin(angle) * distance;
  const keep = draws[2];
  if (!land.contains(x + piece.x, y + piece.y)) return;
  const height = terrainHeight(data, x, y);
  const bank = riverBankDistance(data, x, y);
  if (bank < 10) return;
  const onBeach = 0.55 * smooth(5, 8, height) * (1 - smooth(13, 22, height));
  const byRiver = 0.3 * (1 - smooth(10, 260, bank)) * smooth(9, 14, height);
  let growth = treeSuitability(data, x, y);
  // Where no climate would let it grow, nobody asks for the climate.
  if (keep > Math.max(1.31 * growth + 2.51 * byRiver, onBeach)) return;
  if (kinds) {
    climateAt(x + piece.x, y + piece.y, climate);
    // Deserts are bare but for oases, highlands thickly wooded.
    const desert = smooth(0.25, 0.7, climate.arid);
    growth = growth * (1 - 0.88 * desert) * (1 + 0.3 * climate.cold) + byRiver * desert * 1.5;
  }
  if (keep > Math.max(growth + byRiver, onBeach)) return;
  if (!isOpenGround(data, x, y, keep) || isReserved(wood, x + piece.x, y + piece.y)) return;

  const r = draws[3];
  const shade = draws[5];
  const warm = draws[6];
  const kind = kinds
    ? inSeason(kinds, pickTree(kinds, r, height, data.maxH, climate, bank < 300), frac(warm * 5.3 + shade))
    : pickPalm(r, smooth(15, 60, height));
  const isPalm = kind < PALMS;
  const bright = 0.8 + 0.24 * shade;
  const warmth = (warm - 0.5) * (isPalm ? 1 : 0.5);
  const tint = rgb(
    Math.min(1, bright * (1 + 0.1 * warmth)) * 255,
    Math.min(1, bright) * 255,
    Math.min(1, bright * (1 - 0.22 * warmth)) * 255,
  );
  plant(
    wood,
    x,
    y,
    kind,
    turnOf(draws[4]),
    tint,
    isPalm ? TREE_SCALE : TREE_SCALE * (0.82 + 0.36 * frac(shade * 5.7)),
  );
}

/** Off towns, roads and houses; between a village's houses stand a few trees. */
function isOpenGround(data: TerrainData, x: number, y: number, keep: number): boolean {
  const { citySite } = data;
  if (citySite && (x - citySite.x) ** 2 + (y - citySite.y) ** 2 < citySite.r ** 2) return false;
  if (roadEdgeDistance(data, x, y) < VERGE || buildingBlocked(data, x, y) || pavedAt(data, x, y) > -6)
    return false;
  const site = settlementAt(data, x, y);
  return site < 0 || (data.sites[site].kind === "village" && keep <= 0.25);
}
