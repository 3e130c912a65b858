/**
 * The ground's geometry: a grid over a whole piece, cut into patches so that a tile of the cache runs the vertex
 * program only for the patches under it. Rows run from north to south: without a depth test, nearer ground must
 * paint over farther ground.
 */

import { Geometry } from "pixi.js";

/** Quads to a side of a patch. */
const CHUNK = 32;

/** A patch with its edges as shares of the grid. */
export interface GridPatch {
  geometry: Geometry;
  west: number;
  north: number;
  east: number;
  south: number;
}

/** Quads i0 to i1 by j0 to j1 of an n by m grid. */
export function gridPatch(n: number, m: number, i0: number, j0: number, i1: number, j1: number): Geometry {
  const columns = i1 - i0 + 1;
  const corners = new Float32Array(columns * (j1 - j0 + 1) * 2);
  let corner = 0;
  for (let j = j0; j <= j1; j++)
    for (let i = i0; i <= i1; i++) {
      corners[corner++] = i / n;
      corners[corner++] = j / m;
    }
  const triangles = new Uint32Array((i1 - i0) * (j1 - j0) * 6);
  let at = 0;
  for (let j = 0; j < j1 - j0; j++)
    for (let i = 0; i < i1 - i0; i++) {
      const northWest = j * columns + i;
      const southWest = northWest + columns;
      triangles[at++] = northWest;
      triangles[at++] = northWest + 1;
      triangles[at++] = southWest;
      triangles[at++] = northWest + 1;
      triangles[at++] = southWest + 1;
      triangles[at++] = southWest;
    }
  return new Geometry({
    attributes: { aUV: { buffer: corners, format: "float32x2" } },
    indexBuffer: triangles,
  });
}

/** Every patch of an n by m grid, north to south and west to east, but for those that `keep` refuses. */
export function terrainGrid(
  n: number,
  m: number = n,
  keep?: (i0: number, j0: number, i1: number, j1: number) => boolean,
): GridPatch[] {
  const patches: GridPatch[] = [];
  for (let j0 = 0; j0 < m; j0 += CHUNK)
    for (let i0 = 0; i0 < n; i0 += CHUNK) {
      const i1 = Math.min(n, i0 + CHUNK);
      const j1 = Math.min(m, j0 + CHUNK);
      if (keep && !keep(i0, j0, i1, j1)) continue;
      const geometry = gridPatch(n, m, i0, j0, i1, j1);
      patches.push({ geometry, west: i0 / n, north: j0 / m, east: i1 / n, south: j1 / m });
    }
  return patches;
}

/** A corner about every 70 world units keeps ridges in the silhouette. */
const QUAD_SIDE = 70;

/** Quads to a side of a sea island's grid of this extent. */
export function gridResolution(span: number): number {
  const rounded = Math.round(span / QUAD_SIDE / CHUNK) * CHUNK;
  return Math.max(96, Math.min(448, rounded));
}

const islandGrids = new Map<number, GridPatch[]>();

/** Sea islands of one resolution share one grid, kept for the whole run. */
export function islandGrid(quads: number): readonly GridPatch[] {
  let grid = islandGrids.get(quads);
  if (!grid) {
    grid = terrainGrid(quads);
    islandGrids.set(quads, grid);
  }
  return grid;
}
