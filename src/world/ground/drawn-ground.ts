/** The records of a piece's drawn ground. */

import type { BufferImageSource, Container, Geometry, Mesh, Shader, UniformGroup } from "pixi.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import type { GridPatch } from "./patch-grid.js";

export interface GroundTextures {
  uTerrain: BufferImageSource;
  uRoads: BufferImageSource;
  uRiver: BufferImageSource;
  uBiome: BufferImageSource;
}

/** Local to the piece, world-layer units: where a patch is drawn, lifted ground included. */
export interface PatchRect {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

export interface GroundPatch {
  mesh: Mesh<Geometry, Shader>;
  rect: PatchRect;
  grid: GridPatch;
  /** Its highest ground, height units. */
  highest: number;
}

export interface GroundMesh {
  /** Holds the patches' meshes, north to south. */
  container: Container;
  patches: GroundPatch[];
  data: TerrainData;
  textures: GroundTextures;
  pieceUniforms: UniformGroup;
  shaders: Shader[];
  /** Patches that only this piece has; a sea island's are shared. */
  ownGrid: GridPatch[] | null;
}
