/** The coarse ground heights that rivers, highways and the relief map are worked out on. */

import type { Point } from "../../core/geometry.js";
import { coastDistance } from "../grids/coast-distance.js";
import { rasterize } from "../grids/grid-fill.js";
import { groundRow, ROW_POINTS } from "../ground/ground-row.js";
import { type HeightModel, heightFns } from "../ground/height-model.js";
import { terrainParams } from "../ground/terrain-params.js";
import type { Landmass, LandmassGrid, Polygon } from "../landmass/landmass.js";
import type { HeightGrid } from "./river.js";

/** A sea island's outline in world units, its centre, reach and seed. */
export interface IslandShape {
  x: number;
  y: number;
  size: number;
  points: Polygon;
  seed: string;
}

/** Sea cells kept round an island's outline. */
const SEA_MARGIN = 2;
/** The share of its box that an island's land covers, roughly. */
const LAND_SHARE = 0.6;

export function islandHeightGrid({ x, y, size, points, seed }: IslandShape): HeightGrid {
  const cs = Math.max(150, size / 55);
  let left = Infinity;
  let top = Infinity;
  let right = -Infinity;
  let bottom = -Infinity;
  for (const p of points) {
    left = Math.min(left, p.x);
    top = Math.min(top, p.y);
    right = Math.max(right, p.x);
    bottom = Math.max(bottom, p.y);
  }
  const x0 = left - SEA_MARGIN * cs;
  const y0 = top - SEA_MARGIN * cs;
  const W = Math.ceil((right - left) / cs) + 2 * SEA_MARGIN;
  const H = Math.ceil((bottom - top) / cs) + 2 * SEA_MARGIN;
  const land = rasterize(points, W, H, cs, x0, y0);
  const dist = coastDistance(land, W, H, cs);
  let deepest = 1;
  for (const d of dist) if (d > deepest) deepest = d;
  const model = heightFns(terrainParams({ landmass: null, x, y, size, seed }), () => deepest);
  const area = ((right - left) * (bottom - top) * LAND_SHARE) / 1e6;
  const grid = { x0, y0, cs, W, H, land, h: new Float32Array(W * H), area };
  raiseLand(grid, dist, model, x, y);
  return grid;
}

/** Fills in the heights of a grid's land, whose model has its origin at (ox, oy). */
export function raiseLand(
  grid: HeightGrid,
  dist: ArrayLike<number>,
  model: HeightModel,
  ox: number,
  oy: number,
): void {
  const { x0, y0, cs, W, H, land, h } = grid;
  const row = groundRow();
  for (let j = 0; j < H; j++) {
    row.y = y0 + (j + 0.5) * cs - oy;
    for (let i = 0; i < W; ) {
      row.count = 0;
      for (; i < W && row.count < ROW_POINTS; i++) {
        const cell = j * W + i;
        if (!land[cell]) continue;
        row.cell_i[row.count] = cell;
        row.x_i[row.count] = x0 + (i + 0.5) * cs - ox;
        row.d_i[row.count++] = dist[cell];
      }
      model.raiseRow(row);
      for (let k = 0; k < row.count; k++) h[row.cell_i[k]] = row.height_i[k];
    }
  }
}

/** The height model of a whole landmass at the origin, so that local points are world points. */
export function landmassModel(landmass: Landmass, landform = landmass.relief): HeightModel {
  const owner = { landmass, x: 0, y: 0, size: 0, seed: landmass.seed };
  return heightFns({ ...terrainParams(owner), landform }, () => 1);
}

/** The heights of a landmass's grid, computed the first time and kept on it. */
export function landmassHeights(landmass: Landmass): Float32Array {
  const { grid, relief } = landmass;
  if (grid.h) return grid.h;
  const { G, cs, x0, y0, land, dist } = grid;
  const h = new Float32Array(G * G);
  raiseLand({ x0, y0, cs, W: G, H: G, land, h }, dist, landmassModel(landmass), 0, 0);
  if (relief?.kind === "wall") digTrench(grid, h, relief.riverPath);
  grid.h = h;
  return h;
}

/** How much a trench through the wall falls to the km, and its height at the bay's shore. */
const TRENCH_FALL = 0.2;
const TRENCH_MOUTH = 2;
/** How much higher the cells beside the trench's line may lie, by how many cells off it they are. */
const TRENCH_SIDES = [0, 3, 45, 100] as const;

/** Lowers the ground along the way through the wall's low pass, so that the drainage runs through it to the bay. */
function digTrench({ G, cs, x0, y0, land }: LandmassGrid, h: Float32Array, path: readonly Point[]): void {
  const isLand = (i: number, j: number): boolean =>
    i >= 0 && j >= 0 && i < G && j < G && land[j * G + i] === 1;
  const cells = path.map(({ x, y }) => ({ i: Math.floor((x - x0) / cs), j: Math.floor((y - y0) / cs) }));
  const sea = cells.findIndex(({ i, j }) => !isLand(i, j));
  const end = sea < 0 ? cells.length - 1 : sea - 1;
  const reach = TRENCH_SIDES.length - 1;
  for (let k = 0; k <= end; k++) {
    const guide = TRENCH_MOUTH + ((end - k) * cs * TRENCH_FALL) / 1000;
    for (let dj = -reach; dj <= reach; dj++)
      for (let di = -reach; di <= reach; di++) {
        const i = cells[k].i + di;
        const j = cells[k].j + dj;
        if (!isLand(i, j)) continue;
        const top = guide + TRENCH_SIDES[Math.max(Math.abs(di), Math.abs(dj))];
        h[j * G + i] = Math.min(h[j * G + i], top);
      }
  }
}
