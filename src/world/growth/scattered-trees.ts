/** Trees all over a piece, as thick as height, slope, water and climate let them grow. */

import { palmSprites } from "../../core/palm-sprites.js";
import type { Work } from "../../core/time-sliced-job.js";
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
import { isReserved, plant, rgb, TREE_SCALE, type Woodland } from "./woodland.js";

/** Tries per 1,000 world units of the piece's size. */
const TRIES = 2400;
/** Tries between two looks at the clock. */
const TRIES_PER_UNIT = 96;
/** Kept free beside roads, world units. */
const VERGE = 22;

/** The numbers of one try, always drawn in this order, so that no test shifts the next tree. */
interface Draws {
  keep: number;
  kind: number;
  turn: number;
  shade: number;
  warm: number;
}

export function* scatterTrees(wood: Woodland): Work {
  const { piece, random } = wood;
  const { rotations } = palmSprites;
  const tries = Math.floor((piece.size / 1000) * TRIES);
  const draws: Draws = { keep: 0, kind: 0, turn: 0, shade: 0, warm: 0 };
  for (let i = 0; i < tries; i++) {
    if (i % TRIES_PER_UNIT === 0) yield "go on";
    const angle = random.next() * 2 * Math.PI;
    const distance = random.range(0.1, 0.95) * piece.size;
    draws.keep = random.next();
    draws.kind = random.next();
    draws.turn = Math.floor(random.next() * rotations) % rotations;
    draws.shade = random.next();
    draws.warm = random.next();
    tryTree(wood, Math.cos(angle) * distance, Math.sin(angle) * distance, draws);
  }
}

const climate: Climate = { arid: 0, cold: 0 };

function tryTree(wood: Woodland, x: number, y: number, draws: Draws): void {
  const { piece, data, kinds, land } = wood;
  if (!land.contains(x + piece.x, y + piece.y)) return;
  const height = terrainHeight(data, x, y);
  const bank = riverBankDistance(data, x, y);
  if (bank < 10) return;
  const onBeach = 0.55 * smooth(5, 8, height) * (1 - smooth(13, 22, height));
  const byRiver = 0.3 * (1 - smooth(10, 260, bank)) * smooth(9, 14, height);
  let growth = treeSuitability(data, x, y);
  // Where no climate would let it grow, nobody asks for the climate.
  if (draws.keep > Math.max(1.31 * growth + 2.51 * byRiver, onBeach)) return;
  if (kinds) {
    climateAt(x + piece.x, y + piece.y, climate);
    // Deserts are bare but for oases, highlands thickly wooded.
    const desert = smooth(0.25, 0.7, climate.arid);
    growth = growth * (1 - 0.88 * desert) * (1 + 0.3 * climate.cold) + byRiver * desert * 1.5;
  }
  if (draws.keep > Math.max(growth + byRiver, onBeach)) return;
  if (!isOpenGround(data, x, y, draws.keep) || isReserved(wood, x + piece.x, y + piece.y)) return;

  const { kind: r, shade, warm } = draws;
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
    draws.turn,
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
