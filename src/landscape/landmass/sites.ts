/** Sites spread evenly over land cells: drawn at random, then relaxed (Lloyd) until each sits amid its own cells. */

import type { Point } from "../../core/geometry.js";
import type { SeededRandom } from "../../core/seeded-random.js";
import type { LandmassGrid } from "./landmass.js";

function cellX({ x0, cs, G }: LandmassGrid, cell: number): number {
  return x0 + ((cell % G) + 0.5) * cs;
}

function cellY({ y0, cs, G }: LandmassGrid, cell: number): number {
  return y0 + (Math.floor(cell / G) + 0.5) * cs;
}

/** The centres of `count` different cells of the list. */
export function spreadSites(
  random: SeededRandom,
  grid: LandmassGrid,
  cells: Int32Array,
  count: number,
): Point[] {
  const taken = new Set<number>();
  while (taken.size < Math.min(count, cells.length))
    taken.add(cells[Math.floor(random.next() * cells.length)]);
  return Array.from(taken, (cell) => ({ x: cellX(grid, cell), y: cellY(grid, cell) }));
}

/** The index of the site nearest to a point; of equally near ones the first. */
function nearestSite(sites: readonly Point[], x: number, y: number): number {
  let best = 0;
  let least = Infinity;
  for (let s = 0; s < sites.length; s++) {
    const dx = sites[s].x - x;
    const dy = sites[s].y - y;
    const square = dx * dx + dy * dy;
    if (square < least) {
      least = square;
      best = s;
    }
  }
  return best;
}

/** The cells nearest to each site. */
export function shareCells(sites: readonly Point[], grid: LandmassGrid, cells: Int32Array): Int32Array[] {
  const own_s: number[][] = sites.map(() => []);
  for (const cell of cells) own_s[nearestSite(sites, cellX(grid, cell), cellY(grid, cell))].push(cell);
  return own_s.map((own) => Int32Array.from(own));
}

/** Moves every site to the middle of the cells nearest to it, `rounds` times. */
export function relaxSites(sites: Point[], grid: LandmassGrid, cells: Int32Array, rounds: number): void {
  const x_k = Float64Array.from(cells, (cell) => cellX(grid, cell));
  const y_k = Float64Array.from(cells, (cell) => cellY(grid, cell));
  const sumX_s = new Float64Array(sites.length);
  const sumY_s = new Float64Array(sites.length);
  const cells_s = new Int32Array(sites.length);
  for (let round = 0; round < rounds; round++) {
    sumX_s.fill(0);
    sumY_s.fill(0);
    cells_s.fill(0);
    for (let k = 0; k < cells.length; k++) {
      const s = nearestSite(sites, x_k[k], y_k[k]);
      sumX_s[s] += x_k[k];
      sumY_s[s] += y_k[k];
      cells_s[s]++;
    }
    for (const [s, site] of sites.entries()) {
      if (cells_s[s] === 0) continue;
      site.x = sumX_s[s] / cells_s[s];
      site.y = sumY_s[s] / cells_s[s];
    }
  }
}
