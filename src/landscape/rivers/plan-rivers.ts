/** Finds the rivers of a landmass or a sea island: the largest basins, traced from their mouths up to the springs. */

import { clamp } from "../../core/numbers.js";
import { SeededRandom } from "../../core/seeded-random.js";
import type { Landmass } from "../landmass/landmass.js";
import { type Drainage, drain } from "./drainage.js";
import { type IslandShape, islandHeightGrid, landmassHeights } from "./height-grid.js";
import type { HeightGrid, River } from "./river.js";
import { courseOf, type RiverPath } from "./river-course.js";

/** Sea islands smaller than this have no rivers, world units. */
const MIN_RIVER_ISLAND = 6000;
/** A chain of fewer cells, its mouth or junction included, is no river. */
const FEWEST_CELLS = 5;
/** Noise on the ground that breaks ties on flats, height units. */
const JITTER = 0.6;

interface RiverOptions {
  /** The least area that a tributary and a river to the sea drain, km². */
  minTrib: number;
  minOutlet: number;
  maxSystems: number;
  /** Rivers may leave over the grid's border. */
  edgeOutlets?: boolean;
}

export function planIslandRivers(island: IslandShape, grid = islandHeightGrid(island)): River[] {
  if (island.size < MIN_RIVER_ISLAND) return [];
  const area = grid.area ?? 0;
  return planRivers(grid, island.seed, {
    minTrib: Math.max(15, 0.022 * area),
    minOutlet: Math.max(40, 0.05 * area),
    maxSystems: clamp(Math.round(area / 600), 1, 4),
  });
}

export function planLandmassRivers(landmass: Landmass): River[] {
  const { cs, G, x0, y0, land } = landmass.grid;
  let cells = 0;
  for (let cell = 0; cell < land.length; cell++) cells += land[cell];
  const area = (cells * cs * cs) / 1e6;
  const grid: HeightGrid = { x0, y0, cs, W: G, H: G, land, h: landmassHeights(landmass) };
  return planRivers(grid, landmass.seed, {
    minTrib: 140,
    minOutlet: 300,
    maxSystems: Math.max(2, Math.round(area / 3500)),
    edgeOutlets: landmass.edgeOutlets,
  });
}

function planRivers(grid: HeightGrid, seed: string, options: RiverOptions): River[] {
  const { W, H, cs, h } = grid;
  const land = options.edgeOutlets ? withoutBorder(grid) : grid.land;
  const random = new SeededRandom(`${seed}-rivers`);
  const rough_c = new Float64Array(W * H);
  for (let cell = 0; cell < rough_c.length; cell++) rough_c[cell] = h[cell] + JITTER * random.next();
  const drainage = drain(land, rough_c, W, H, (cs * cs) / 1e6);
  const paths = tracePaths(drainage, land, options);
  const rivers: River[] = [];
  for (const path of paths) rivers.push(courseOf(path, rivers, grid, drainage.area_c, random));
  return rivers;
}

/** The land without the grid's outer ring of cells, which counts as sea. */
function withoutBorder({ land, W, H }: HeightGrid): Uint8Array {
  const inner = land.slice();
  inner.fill(0, 0, W);
  inner.fill(0, (H - 1) * W);
  for (let y = 0; y < H; y++) {
    inner[y * W] = 0;
    inner[y * W + W - 1] = 0;
  }
  return inner;
}

/** Follows the largest flow upstream from each mouth; every side stream large enough becomes a path of its own. */
function tracePaths(drainage: Drainage, land: Uint8Array, options: RiverOptions): RiverPath[] {
  const { order, down_c, area_c } = drainage;
  const mouths = Array.from(order.filter((cell) => area_c[cell] >= options.minOutlet && !land[down_c[cell]]))
    .sort((a, b) => area_c[b] - area_c[a])
    .slice(0, options.maxSystems);
  const paths: RiverPath[] = [];
  const queue: RiverPath[] = mouths.map((cell) => ({ cells: [down_c[cell], cell], parent: -1 }));
  for (let next = 0; next < queue.length; next++) {
    const path = queue[next];
    const branches = climb(path.cells, drainage, options.minTrib);
    if (path.cells.length < FEWEST_CELLS) continue;
    path.cells.reverse();
    for (const cells of branches) queue.push({ cells, parent: paths.length });
    paths.push(path);
  }
  return paths;
}

/** Extends a chain to its spring; answers the side streams it passes, each as a chain from its junction. */
function climb(cells: number[], { area_c, up_c, nextUp_c }: Drainage, minTrib: number): number[][] {
  const branches: number[][] = [];
  for (;;) {
    const cell = cells[cells.length - 1];
    let main = -1;
    for (let up = up_c[cell]; up >= 0; up = nextUp_c[up])
      if (area_c[up] >= minTrib && (main < 0 || area_c[up] > area_c[main])) main = up;
    if (main < 0) return branches;
    for (let up = up_c[cell]; up >= 0; up = nextUp_c[up])
      if (up !== main && area_c[up] >= minTrib) branches.push([cell, up]);
    cells.push(main);
  }
}
