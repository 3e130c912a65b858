/** Sites spread evenly over land cells: drawn at random, then relaxed (Lloyd) until each sits amid its own cells. */

import type { Point } from "../../core/geometry.js";
import type { SeededRandom } from "../../core/seeded-random.js";
import type { LandmassGrid } from "./landmass.js";
import { cellX, cellY } from "./planning-grid.js";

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

/** The cells' middles, as the sharing wants them. The cells must be in the grid's own order. */
interface Middles {
  x_k: Float64Array;
  y_k: Float64Array;
  /** Where each row of cells begins, and after them where the last one ends. */
  row_r: number[];
}

function middlesOf(grid: LandmassGrid, cells: Int32Array): Middles {
  const x_k = new Float64Array(cells.length);
  const y_k = new Float64Array(cells.length);
  const row_r: number[] = [];
  for (let k = 0; k < cells.length; k++) {
    x_k[k] = cellX(grid, cells[k]);
    y_k[k] = cellY(grid, cells[k]);
    if (k === 0 || y_k[k] !== y_k[k - 1]) row_r.push(k);
  }
  row_r.push(cells.length);
  return { x_k, y_k, row_r };
}

/** Is told the site that a stretch of the cells lies nearest to: those from `from` up to, not including, `end`. */
type VisitStretch = (site: number, from: number, end: number) => void;

/**
 * Shares cells out among the nearest sites. What lies nearest to a site is convex: where a row's stretch begins and ends
 * by the same site, no cell between needs looking at.
 */
function eachStretch(places: Places, { x_k, y_k, row_r }: Middles, visit: VisitStretch): void {
  const siteOf = (k: number): number => nearestSite(places, x_k[k], y_k[k]);
  const share = (from: number, first: number, last: number, to: number): void => {
    if (first === last) {
      visit(first, from, to + 1);
      return;
    }
    const middle = (from + to) >> 1;
    share(from, first, siteOf(middle), middle);
    share(middle + 1, siteOf(middle + 1), last, to);
  };
  for (let r = 0; r + 1 < row_r.length; r++) {
    const to = row_r[r + 1] - 1;
    share(row_r[r], siteOf(row_r[r]), siteOf(to), to);
  }
}

/** The cells nearest to each site. */
export function shareCells(sites: readonly Point[], grid: LandmassGrid, cells: Int32Array): Int32Array[] {
  const own_s: number[][] = sites.map(() => []);
  eachStretch(placesOf(sites), middlesOf(grid, cells), (site, from, end) => {
    for (let k = from; k < end; k++) own_s[site].push(cells[k]);
  });
  return own_s.map((own) => Int32Array.from(own));
}

/** Moves every site to the middle of the cells nearest to it, `rounds` times. */
export function relaxSites(sites: Point[], grid: LandmassGrid, cells: Int32Array, rounds: number): void {
  const places = placesOf(sites);
  const middles = middlesOf(grid, cells);
  const { x_k, y_k } = middles;
  /** The sum of all x before each cell. Middles are whole numbers: no order of adding them up rounds anything. */
  const before_k = new Float64Array(cells.length + 1);
  for (let k = 0; k < cells.length; k++) before_k[k + 1] = before_k[k] + x_k[k];
  const sumX_s = new Float64Array(sites.length);
  const sumY_s = new Float64Array(sites.length);
  const cells_s = new Int32Array(sites.length);
  const add: VisitStretch = (site, from, end) => {
    sumX_s[site] += before_k[end] - before_k[from];
    sumY_s[site] += (end - from) * y_k[from];
    cells_s[site] += end - from;
  };
  for (let round = 0; round < rounds; round++) {
    sumX_s.fill(0);
    sumY_s.fill(0);
    cells_s.fill(0);
    eachStretch(places, middles, add);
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
