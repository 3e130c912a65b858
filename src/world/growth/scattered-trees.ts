/** Trees all over a piece, as thick as height, slope, water and climate let them grow. */

import type { Point } from "../../core/geometry.js";
import { lerp } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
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
} from "../../terrain/index.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import { frac, inSeason, PALMS, pickPalm, pickTree } from "./tree-kinds.js";
import { isReserved, plant, plantClimate, rgb, TREE_SCALE, turnOf, type Woodland } from "./woodland.js";

/** Tries per 1,000 world units of the piece's size, and between two looks at the clock. */
const TRIES = 2400;
const TRIES_PER_UNIT = 32;
/** Trees are tried this far from the piece's centre, as shares of its size: the nearer, the thicker they stand. */
const FROM = 0.1;
const TO = 0.95;
/** As many tries again, as a share, make the middle within as thick as its rim. */
const MIDDLE = FROM / (2 * (TO - FROM));
/** No tree stands this near to a river, world units. */
const BANK = 10;
/** Kept free beside roads, world units. */
const VERGE = 22;
/** The luck of a tree that farmers leave standing in their fields. */
const LEFT_IN_FIELDS = 0.06;

export function* scatterTrees(wood: Woodland): Work {
  const { piece, random } = wood;
  const tries = Math.floor((piece.size / 1000) * TRIES);
  yield* tryTrees(wood, tries, random, (draw) => lerp(FROM, TO, draw));
  // From a stream of its own: no other tree moves for it.
  const middle = new SeededRandom(`${piece.seed}-middle-trees`);
  yield* tryTrees(wood, tries * MIDDLE, middle, (draw) => FROM * Math.sqrt(draw));
}

/** `reach` makes a draw the distance from the piece's centre, as a share of its size. */
function* tryTrees(
  wood: Woodland,
  tries: number,
  random: SeededRandom,
  reach: (draw: number) => number,
): Work {
  for (let tried = 0; tried < tries; tried++) {
    if (tried % TRIES_PER_UNIT === 0) yield "go on";
    tryTree(wood, random, reach);
  }
}

/** Where a tree may stand, local to the piece. */
interface Spot extends Point {
  /** The ground's. */
  height: number;
  /** From the next river's bank. */
  bank: number;
}

/** What a tree's looks are drawn from, 0 to 1 each. */
interface Luck {
  kind: number;
  turn: number;
  shade: number;
  warm: number;
}

function tryTree(wood: Woodland, random: SeededRandom, reach: (draw: number) => number): void {
  const { piece, data, land } = wood;
  // All numbers are drawn before any test, so that no test shifts the next tree.
  const angle = random.next() * 2 * Math.PI;
  const distance = reach(random.next()) * piece.size;
  const keep = random.next();
  const luck = { kind: random.next(), turn: random.next(), shade: random.next(), warm: random.next() };
  const x = Math.cos(angle) * distance;
  const y = Math.sin(angle) * distance;
  const onMap = { x: x + data.wx, y: y + data.wy };
  if (!land.contains(onMap)) return;
  const bank = readRiverBank(data, { x, y });
  if (bank < BANK) return;
  const spot = { x, y, height: terrainHeight(data, x, y), bank };
  const climate = plantClimate(data, onMap);
  if (!takesRoot(wood, spot, climate, keep) || !isOpenGround(data, spot, keep)) return;
  if (!isReserved(wood.reserved, onMap)) plantTree(wood, spot, climate, luck);
}

/** True when the tree's luck is no worse than what height, slope, water and climate ask for. */
function takesRoot({ data, kinds }: Woodland, spot: Spot, climate: Climate, keep: number): boolean {
  const { height, bank } = spot;
  const onBeach = 0.55 * smooth(5, 8, height) * (1 - smooth(13, 22, height));
  const byRiver = 0.3 * (1 - smooth(10, 260, bank)) * smooth(9, 14, height);
  const growth = growthAt(data, spot);
  if (!kinds) return keep <= Math.max(growth + byRiver, onBeach);
  // Deserts are bare but for oases, highlands thickly wooded.
  const desert = smooth(0.25, 0.7, climate.arid);
  const inClimate = growth * (1 - 0.88 * desert) * (1 + 0.3 * climate.cold) + byRiver * desert * 1.5;
  return keep <= Math.max(inClimate + byRiver, onBeach);
}

function plantTree(wood: Woodland, { x, y, height, bank }: Spot, climate: Climate, luck: Luck): void {
  const { data, kinds } = wood;
  const { shade, warm } = luck;
  const kind = kinds
    ? inSeason(
        kinds,
        pickTree(kinds, luck.kind, height, data.maxH, climate, bank < 300),
        frac(warm * 5.3 + shade),
        height,
      )
    : pickPalm(luck.kind, smooth(15, 60, height));
  const isPalm = kind < PALMS;
  const bright = 0.8 + 0.24 * shade;
  const warmth = (warm - 0.5) * (isPalm ? 1 : 0.5);
  const tint = rgb(
    Math.min(1, bright * (1 + 0.1 * warmth)) * 255,
    Math.min(1, bright) * 255,
    Math.min(1, bright * (1 - 0.22 * warmth)) * 255,
  );
  const scale = isPalm ? TREE_SCALE : TREE_SCALE * (0.82 + 0.36 * frac(shade * 5.7));
  plant(wood, { x, y, height, kind, turn: turnOf(luck.turn), tint, scale });
}

/** Off towns, roads and houses; between a village's houses and in its fields stand a few trees. */
function isOpenGround(data: TerrainData, at: Readonly<Point>, keep: number): boolean {
  const { x, y } = at;
  const { citySite } = data;
  if (citySite && (x - citySite.x) ** 2 + (y - citySite.y) ** 2 < citySite.r ** 2) return false;
  if (readRoadEdge(data, at) < VERGE || buildingBlocked(data, at)) return false;
  if (readPaving(data, at) > -6 || (keep > LEFT_IN_FIELDS && isFarmland(data, at))) return false;
  const settlement = settlementAt(data, x, y);
  return settlement < 0 || (data.sites[settlement].kind === "village" && keep <= 0.25);
}
