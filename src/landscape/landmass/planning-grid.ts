/** Where the cells of a landmass's planning grid lie, and what it knows of a place. */

import { clamp } from "../../core/numbers.js";
import type { LandmassGrid } from "./landmass.js";

/** A cell's middle, world units. */
export function cellX({ x0, cs, G }: LandmassGrid, cell: number): number {
  return x0 + ((cell % G) + 0.5) * cs;
}

export function cellY({ y0, cs, G }: LandmassGrid, cell: number): number {
  return y0 + (Math.floor(cell / G) + 0.5) * cs;
}

/** The cell that holds a point, −1 off the grid. */
export function cellAt({ x0, y0, cs, G }: LandmassGrid, x: number, y: number): number {
  const column = Math.floor((x - x0) / cs);
  const row = Math.floor((y - y0) / cs);
  return column >= 0 && row >= 0 && column < G && row < G ? row * G + column : -1;
}

export function isOnLand(grid: LandmassGrid, x: number, y: number): boolean {
  const cell = cellAt(grid, x, y);
  return cell >= 0 && grid.land[cell] === 1;
}

/** Distance to the coast, world units; off the grid that of its nearest cell. */
export function coastDistanceAt({ G, cs, x0, y0, dist }: LandmassGrid, x: number, y: number): number {
  const column = clamp(Math.floor((x - x0) / cs), 0, G - 1);
  const row = clamp(Math.floor((y - y0) / cs), 0, G - 1);
  return dist[row * G + column];
}
