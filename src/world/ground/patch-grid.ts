/**
 * The ground's mesh: square patches of one size, so that a tile of the cache draws only those under it, and so that all
 * share one list of corners. Rows run from north to south: without a depth test, nearer ground must paint over farther
 * ground.
 */

import { Buffer, BufferUsage, Geometry } from "pixi.js";
import type { TerrainData } from "../../terrain/terrain-data.js";

/** Quads to a side of a patch: a canyon's rims and towers want small ones. */
export const QUADS = { usual: 32, canyon: 128 } as const;
/** Texels to a side of a landmass's patches: the pieces' corners lie on one lattice, so their meshes meet. */
const LANDMASS_TEXELS = 16;
/** About as wide as those are a sea island's, world units. */
const ISLAND_PATCH = 1850;

/** Texels of the piece's grid to a side of its patches. */
export function patchTexels({ owned, texel }: Pick<TerrainData, "owned" | "texel">): number {
  return owned ? LANDMASS_TEXELS : Math.round(ISLAND_PATCH / texel);
}

/** Corners are given in shares of the patch's side. */
function squareOfQuads(quads: number): Geometry {
  const side = quads + 1;
  const corners = new Float32Array(2 * side * side);
  for (let i = 0; i < side * side; i++) {
    corners[2 * i] = (i % side) / quads;
    corners[2 * i + 1] = Math.floor(i / side) / quads;
  }
  const triangles = new Uint16Array(6 * quads * quads);
  for (let quad = 0; quad < quads * quads; quad++) {
    const northWest = Math.floor(quad / quads) * side + (quad % quads);
    const southWest = northWest + side;
    triangles.set([northWest, northWest + 1, southWest, northWest + 1, southWest + 1, southWest], 6 * quad);
  }
  return new Geometry({
    attributes: { aCorner: { buffer: corners, format: "float32x2" } },
    indexBuffer: new Buffer({ data: triangles, usage: BufferUsage.INDEX | BufferUsage.COPY_DST }),
  });
}

const squares = new Map<number, Geometry>();

/** Made for the first patch and kept for the whole run. */
export function patchGeometry(quads: number): Geometry {
  let square = squares.get(quads);
  if (!square) {
    square = squareOfQuads(quads);
    squares.set(quads, square);
  }
  return square;
}
