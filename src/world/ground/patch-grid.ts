/**
 * The ground's geometry: a grid over a whole piece, cut into patches so that a tile of the cache runs the vertex
 * program only for the patches under it. Rows run from north to south: without a depth test, nearer ground must
 * paint over farther ground.
 */

import { Buffer, BufferUsage, Geometry } from "pixi.js";
import { clamp } from "../../core/numbers.js";

/** Quads to a side of a patch. */
export const CHUNK = 32;

/** Quads i0 to i1 by j0 to j1 of an n by m grid, with the edges as shares of it. */
export interface GridPatch {
  n: number;
  m: number;
  i0: number;
  j0: number;
  i1: number;
  j1: number;
  west: number;
  north: number;
  east: number;
  south: number;
  /** Made when it is first drawn. */
  geometry: Geometry | null;
}

/** Every patch of an n by m grid, north to south and west to east. */
export function terrainGrid(n: number, m: number = n): GridPatch[] {
  const patches: GridPatch[] = [];
  for (let j0 = 0; j0 < m; j0 += CHUNK)
    for (let i0 = 0; i0 < n; i0 += CHUNK) {
      const i1 = Math.min(n, i0 + CHUNK);
      const j1 = Math.min(m, j0 + CHUNK);
      const edges = { west: i0 / n, north: j0 / m, east: i1 / n, south: j1 / m };
      patches.push({ n, m, i0, j0, i1, j1, ...edges, geometry: null });
    }
  return patches;
}

/** Triangles by the patch's columns and rows of quads: nearly all patches share one list. */
const triangles = new Map<number, Buffer>();

function trianglesOf(columns: number, rows: number): Buffer {
  const key = columns * (CHUNK + 1) + rows;
  const known = triangles.get(key);
  if (known) return known;
  const corners = new Uint32Array(columns * rows * 6);
  let at = 0;
  for (let j = 0; j < rows; j++)
    for (let i = 0; i < columns; i++) {
      const northWest = j * (columns + 1) + i;
      const southWest = northWest + columns + 1;
      corners.set([northWest, northWest + 1, southWest, northWest + 1, southWest + 1, southWest], at);
      at += 6;
    }
  const buffer = new Buffer({ data: corners, usage: BufferUsage.INDEX | BufferUsage.COPY_DST });
  triangles.set(key, buffer);
  return buffer;
}

/** Corners are given as shares of the whole grid. */
export function patchGeometry(patch: GridPatch): Geometry {
  if (patch.geometry) return patch.geometry;
  const { n, m, i0, j0, i1, j1 } = patch;
  const corners = new Float32Array((i1 - i0 + 1) * (j1 - j0 + 1) * 2);
  let at = 0;
  for (let j = j0; j <= j1; j++)
    for (let i = i0; i <= i1; i++) {
      corners[at++] = i / n;
      corners[at++] = j / m;
    }
  patch.geometry = new Geometry({
    attributes: { aUV: { buffer: corners, format: "float32x2" } },
    indexBuffer: trianglesOf(i1 - i0, j1 - j0),
  });
  return patch.geometry;
}

/** Stands in until a patch is first drawn. */
export const noGeometry = new Geometry({
  attributes: { aUV: { buffer: new Float32Array(6), format: "float32x2" } },
});

/** Frees a patch that only one piece has; the triangles are everyone's. */
export function freePatch(patch: GridPatch): void {
  const corners = patch.geometry?.attributes.aUV.buffer;
  patch.geometry?.destroy();
  corners?.destroy();
  patch.geometry = null;
}

/** A corner about every 70 world units keeps ridges in the silhouette. */
const QUAD_SIDE = 70;

/** Quads to a side of a sea island's grid of this extent. */
export function gridResolution(span: number): number {
  const rounded = Math.round(span / QUAD_SIDE / CHUNK) * CHUNK;
  return clamp(rounded, 96, 448);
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
