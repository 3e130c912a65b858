/** Dense forest in long bands over the land: trees on a jittered grid, thinning out at the bands' edges. */

import type { Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import { smooth } from "../../landscape/index.js";
import {
  buildingBlocked,
  isFarmland,
  readRiverBank,
  readRoadEdge,
  readWoods,
  terrainHeight,
} from "../../terrain/index.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import { ownsPoint } from "../land-queries.js";
import { frac, inSeason, type TreeKinds } from "./tree-kinds.js";
import {
  isReserved,
  plant,
  plantClimate,
  reservedWithin,
  rgb,
  TREE_SCALE,
  turnOf,
  type Woodland,
} from "./woodland.js";

/** Side of a block and of the grid in it, world units. */
const BLOCK = 400;
const SPACING = 40;
/** Below this no forest is seen. */
const LEAST = 0.05;

export function* growForests(wood: Woodland): Work {
  const { piece, data, kinds } = wood;
  if (!kinds || !data.biomeTex) return;
  const random = new SeededRandom(`${piece.seed}-woods`);
  const x0 = Math.floor(data.ox / BLOCK);
  const y0 = Math.floor(data.oy / BLOCK);
  const columns = Math.ceil((data.W * data.texel) / BLOCK) + 1;
  const rows = Math.ceil((data.H * data.texel) / BLOCK) + 1;
  for (let row = y0; row < y0 + rows; row++) {
    for (let column = x0; column < x0 + columns; column++) {
      const x = column * BLOCK;
      const y = row * BLOCK;
      if (!hasWoods(data, x, y)) continue;
      growBlock(wood, kinds, random, x, y);
      yield "go on";
    }
    yield "go on";
  }
}

/** A block's corners and its middle, as shares of its side. */
const LOOKED_AT = [
  [0, 0],
  [1, 0],
  [0, 1],
  [1, 1],
  [0.5, 0.5],
] as const;

/** True when the block is wooded in its middle or at a corner. */
function hasWoods(data: TerrainData, left: number, top: number): boolean {
  return LOOKED_AT.some(
    ([east, south]) => readWoods(data, { x: left + east * BLOCK, y: top + south * BLOCK }) > LEAST,
  );
}

/** The numbers of one tree, 0 to 1 each. */
interface Luck {
  east: number;
  south: number;
  kind: number;
  turn: number;
  shade: number;
  /** The tree grows where the forest is at least so dense. */
  keep: number;
}

/** All are drawn before any test, so that no test shifts the next tree. */
function draw(random: SeededRandom): Luck {
  return {
    east: random.next(),
    south: random.next(),
    kind: random.next(),
    turn: random.next(),
    shade: random.next(),
    keep: random.next(),
  };
}

function growBlock(wood: Woodland, kinds: TreeKinds, random: SeededRandom, left: number, top: number): void {
  const { data } = wood;
  const reserved = reservedWithin(wood.reserved, left + data.wx, top + data.wy, BLOCK, BLOCK);
  for (let gy = 0; gy < BLOCK; gy += SPACING)
    for (let gx = 0; gx < BLOCK; gx += SPACING) {
      const luck = draw(random);
      const x = left + gx + (0.15 + 0.7 * luck.east) * SPACING;
      const y = top + gy + (0.15 + 0.7 * luck.south) * SPACING;
      if (luck.keep > readWoods(data, { x, y }) * 1.25) continue;
      const onMap = { x: x + data.wx, y: y + data.wy };
      if (canGrow(wood, { x, y }, onMap) && !isReserved(reserved, onMap))
        growTree(wood, kinds, { x, y }, plantClimate(data, onMap).cold, luck);
    }
}

function growTree(wood: Woodland, kinds: TreeKinds, { x, y }: Point, cold: number, luck: Luck): void {
  const { data } = wood;
  const r = luck.kind;
  const { shade } = luck;
  const height = terrainHeight(data, x, y);
  const conifers = Math.min(1, cold * 1.4 + smooth(0.25, 0.45, height / data.maxH) * 0.9);
  const evergreen = frac(r * 7.31) < 0.6 ? kinds.spruce : kinds.pine;
  const broadleaf = frac(r * 13.7) < 0.7 ? kinds.oak : kinds.poplar;
  const grey = Math.round((0.74 + 0.22 * shade) * 255);
  plant(wood, {
    x,
    y,
    height,
    kind: inSeason(kinds, r < conifers ? evergreen : broadleaf, frac(r * 29.3 + shade), height),
    turn: turnOf(luck.turn),
    tint: rgb(grey, grey, grey * 0.92),
    scale: TREE_SCALE * (0.85 + 0.35 * frac(shade * 5.7)),
  });
}

/** `at` is local to the piece. */
function canGrow({ piece, data, land }: Woodland, at: Point, onMap: Point): boolean {
  if (!ownsPoint(piece, onMap) || isFarmland(data, at)) return false;
  if (readRoadEdge(data, at) < 18 || readRiverBank(data, at) < 12) return false;
  return !buildingBlocked(data, at) && land.contains(onMap);
}
