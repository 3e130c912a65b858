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

/** The sites' places side by side, as the search for the nearest one wants them. */
interface Places {
  x_s: Float64Array;
  y_s: Float64Array;
}

function placesOf(sites: readonly Point[]): Places {
  return { x_s: Float64Array.from(sites, (site) => site.x), y_s: Float64Array.from(sites, (site) => site.y) };
}

/** The index of the site nearest to a point; of equally near ones the first. */
function nearestSite({ x_s, y_s }: Places, x: number, y: number): number {
  let best = 0;
  let least = Infinity;
  for (let s = 0; s < x_s.length; s++) {
    const dx = x_s[s] - x;
    const dy = y_s[s] - y;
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
  const places = placesOf(sites);
  const own_s: number[][] = sites.map(() => []);
  for (const cell of cells) own_s[nearestSite(places, cellX(grid, cell), cellY(grid, cell))].push(cell);
  return own_s.map((own) => Int32Array.from(own));
}

/** Moves every site to the middle of the cells nearest to it, `rounds` times. */
export function relaxSites(sites: Point[], grid: LandmassGrid, cells: Int32Array, rounds: number): void {
  const places = placesOf(sites);
  const x_k = new Float64Array(cells.length);
  const y_k = new Float64Array(cells.length);
  for (let k = 0; k < cells.length; k++) {
    x_k[k] = cellX(grid, cells[k]);
    y_k[k] = cellY(grid, cells[k]);
  }
  const sumX_s = new Float64Array(sites.length);
  const sumY_s = new Float64Array(sites.length);
  const cells_s = new Int32Array(sites.length);
  for (let round = 0; round < rounds; round++) {
    sumX_s.fill(0);
    sumY_s.fill(0);
    cells_s.fill(0);
    for (let k = 0; k < cells.length; k++) {
      const s = nearestSite(places, x_k[k], y_k[k]);
      sumX_s[s] += x_k[k];
      sumY_s[s] += y_k[k];
      cells_s[s]++;
    }
    for (let s = 0; s < sites.length; s++) {
      if (cells_s[s] === 0) continue;
      places.x_s[s] = sumX_s[s] / cells_s[s];
      places.y_s[s] = sumY_s[s] / cells_s[s];
    }
  }
  for (const [s, site] of sites.entries()) {
    site.x = places.x_s[s];
    site.y = places.y_s[s];
  }
}
