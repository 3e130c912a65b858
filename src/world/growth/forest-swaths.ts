/** Dense forest in long bands over the land: trees on a jittered grid, thinning out at the bands' edges. */

import type { Point } from "../../core/geometry.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import type { Climate } from "../../landscape/ground/climate.js";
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
  newSapling,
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

/** True when the block is wooded in its middle or at a corner. */
function hasWoods(data: TerrainData, left: number, top: number): boolean {
  for (let i = 0; i < 5; i++) {
    tree.x = left + (i === 4 ? BLOCK / 2 : (i & 1) * BLOCK);
    tree.y = top + (i === 4 ? BLOCK / 2 : (i >> 1) * BLOCK);
    if (readWoods(data, tree) > LEAST) return true;
  }
  return false;
}

/** The numbers of one tree, always drawn, so that no test shifts the next one. */
const draws = new Float64Array(6);
const tree = newSapling();
/** The same place on the map. */
const spot: Point = { x: 0.5, y: 0.5 };

function growBlock(wood: Woodland, kinds: TreeKinds, random: SeededRandom, left: number, top: number): void {
  const { data } = wood;
  const reserved = reservedWithin(wood.reserved, left + data.wx, top + data.wy, BLOCK, BLOCK);
  for (let gy = 0; gy < BLOCK; gy += SPACING)
    for (let gx = 0; gx < BLOCK; gx += SPACING) {
      random.fill(draws);
      tree.x = left + gx + (0.15 + 0.7 * draws[0]) * SPACING;
      tree.y = top + gy + (0.15 + 0.7 * draws[1]) * SPACING;
      if (draws[5] <= readWoods(data, tree) * 1.25 && canGrow(wood) && !isReserved(reserved, spot))
        growTree(wood, kinds);
    }
}

const climate: Climate = { arid: 0.5, cold: 0.5 };

/** Plants the tree that the numbers stand for. */
function growTree(wood: Woodland, kinds: TreeKinds): void {
  const { data } = wood;
  const r = draws[2];
  const shade = draws[4];
  plantClimate(data, spot, climate);
  tree.height = terrainHeight(data, tree.x, tree.y);
  const height = tree.height / data.maxH;
  const conifers = Math.min(1, climate.cold * 1.4 + smooth(0.25, 0.45, height) * 0.9);
  const evergreen = frac(r * 7.31) < 0.6 ? kinds.spruce : kinds.pine;
  const broadleaf = frac(r * 13.7) < 0.7 ? kinds.oak : kinds.poplar;
  const grey = Math.round((0.74 + 0.22 * shade) * 255);
  tree.kind = inSeason(kinds, r < conifers ? evergreen : broadleaf, frac(r * 29.3 + shade), tree.height);
  tree.turn = turnOf(draws[3]);
  tree.tint = rgb(grey, grey, grey * 0.92);
  tree.scale = TREE_SCALE * (0.85 + 0.35 * frac(shade * 5.7));
  plant(wood, tree);
}

function canGrow({ piece, data, land }: Woodland): boolean {
  spot.x = tree.x + data.wx;
  spot.y = tree.y + data.wy;
  if (!ownsPoint(piece, spot) || isFarmland(data, tree)) return false;
  if (readRoadEdge(data, tree) < 18 || readRiverBank(data, tree) < 12) return false;
  return !buildingBlocked(data, tree) && land.contains(spot);
}
