/** What the highways connect: a hub in every sector, through crossings on the borders that sectors share. */

import { clamp } from "../../core/numbers.js";
import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import type { Island } from "../../core/world/island.js";
import type { Polygon } from "../landmass/landmass.js";
import { convexDistance } from "../landmass/polygon.js";
import type { RoadGrid } from "./road-grid.js";

/** A hub lies this far inside its sector; near the sea it counts as this much farther off. */
const HUB_INSIDE = 1500;
const NEAR_SEA = 2500;
const SEA_PENALTY = 8000;
/** Borders are sampled at this step; a shared one this long gets two highways, one of fewer samples none. */
const BORDER_STEP = 500;
const LONG_BORDER = 30_000;
const FEWEST_SAMPLES = 6;
/** How near two cells' borders must run to be one, world units. */
const SAME_BORDER = 80;

/** Two hubs and the border cell between them. */
export interface Link {
  from: number;
  to: number;
  crossing: number;
  /** Distance between the hubs: short links are built first. */
  length: number;
}

/**
 * A sector's hub: the free cell nearest to its middle, but rather inland, low and clear of what stands there; −1 where none
 * is possible.
 */
export function findHub(grid: RoadGrid, { x, y, size, cell: border }: Island): number {
  const { G, cs, x0, y0, free, dist } = grid;
  const clamped = (v: number): number => clamp(Math.floor(v / cs), 0, G - 1);
  const left = clamped(x - size - x0);
  const right = clamped(x + size - x0);
  const bottom = clamped(y + size - y0);
  let hub = -1;
  let least = Infinity;
  for (let j = clamped(y - size - y0); j <= bottom; j++) {
    const dy = y0 + (j + 0.5) * cs - y;
    for (let i = left; i <= right; i++) {
      const cell = j * G + i;
      if (!free[cell]) continue;
      const dx = x0 + (i + 0.5) * cs - x;
      const away = Math.sqrt(dx * dx + dy * dy);
      if (away > size || away >= least) continue;
      const score = away + (dist[cell] < NEAR_SEA ? SEA_PENALTY : 0) + grid.unfitness(cell);
      if (score >= least || !border || convexDistance(grid.x(cell), grid.y(cell), border) < HUB_INSIDE)
        continue;
      least = score;
      hub = cell;
    }
  }
  return hub;
}

/** Every pair of neighbouring sectors with hubs, the nearest ones first. */
export function* findLinks(
  grid: RoadGrid,
  islands: readonly Island[],
  hubs: readonly number[],
): Generator<WorkUnit, Link[]> {
  const links: Link[] = [];
  for (let a = 0; a < islands.length; a++) {
    yield "go on";
    for (let b = a + 1; b < islands.length; b++) {
      const [from, to] = [hubs[a], hubs[b]];
      const [cellA, cellB] = [islands[a].cell, islands[b].cell];
      if (from < 0 || to < 0 || !cellA || !cellB) continue;
      const length = Math.hypot(grid.x(from) - grid.x(to), grid.y(from) - grid.y(to));
      for (const crossing of findCrossings(grid, cellA, cellB)) links.push({ from, to, crossing, length });
    }
  }
  return links.sort((p, q) => p.length - q.length);
}

/** The border cells where highways pass from one sector to the other: none, one in the middle or two at the thirds. */
function findCrossings(grid: RoadGrid, a: Polygon, b: Polygon): number[] {
  const border = sharedBorder(grid, a, b);
  if (border.length < FEWEST_SAMPLES) return [];
  const shares = border.length * BORDER_STEP >= LONG_BORDER ? [1 / 3, 2 / 3] : [1 / 2];
  return shares.map((share) => {
    const wanted = border[Math.min(border.length - 1, Math.floor(border.length * share))];
    let best = wanted.cell;
    let least = Infinity;
    for (const { x, y, cell } of border) {
      const score = Math.hypot(x - wanted.x, y - wanted.y) + grid.unfitness(cell);
      if (score < least) {
        least = score;
        best = cell;
      }
    }
    return best;
  });
}

/** Points along the border that both polygons share, where a highway may cross it. */
function sharedBorder(grid: RoadGrid, a: Polygon, b: Polygon): { x: number; y: number; cell: number }[] {
  const border: { x: number; y: number; cell: number }[] = [];
  a.forEach((p, i) => {
    const q = a[i + 1 < a.length ? i + 1 : 0];
    const steps = Math.max(1, Math.round(Math.hypot(q.x - p.x, q.y - p.y) / BORDER_STEP));
    for (let k = 0; k <= steps; k++) {
      const x = p.x + ((q.x - p.x) * k) / steps;
      const y = p.y + ((q.y - p.y) * k) / steps;
      const cell = grid.cellAt(x, y);
      if (cell < 0 || !grid.free[cell] || grid.dist[cell] < HUB_INSIDE) continue;
      if (Math.abs(convexDistance(x, y, b)) <= SAME_BORDER) border.push({ x, y, cell });
    }
  });
  return border;
}
