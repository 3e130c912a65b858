/** The records of a piece's drawn ground. */

import type { BufferImageSource, Container, Geometry, Mesh, Shader, UniformGroup } from "pixi.js";
import type { CanyonTower } from "../../landscape/landform/landform.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import type { ReliefSheet } from "./relief-sheets.js";

export interface GroundTextures {
  uTerrain: BufferImageSource;
  uRoads: BufferImageSource;
  uRiver: BufferImageSource;
  uBiome: BufferImageSource;
  uJunctionCells: BufferImageSource;
  uJunctions: BufferImageSource;
  uParishes: BufferImageSource;
}

/** Local to the piece, world-layer units: where a patch is drawn, lifted ground included. */
export interface PatchRect {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

export interface GroundPatch {
  /** Its north-western corner, local to the piece, and its side, world units. */
  x: number;
  y: number;
  side: number;
  /** The same in texels of the piece's grid, as the programs take it: column, row and side. */
  place: readonly [number, number, number];
  rect: PatchRect;
  /** Its highest ground, height units. */
  highest: number;
  hasLand: boolean;
  /** The shape and light of its rock, from when it is first drawn until others need the room. */
  relief: ReliefSheet | null;
}

/** A piece's ground as the graphics card knows it. */
export interface PieceGround {
  data: TerrainData;
  textures: GroundTextures;
  pieceUniforms: UniformGroup;
  /** North to south, each row from the west. */
  patches: GroundPatch[];
  /** The landmass has a canyon. */
  isCanyon: boolean;
  /** Its towers round the piece, local to it. */
  towers: CanyonTower[];
}

export interface GroundMesh extends PieceGround {
  /** What the cached tiles show of it. */
  cached: GroundCopy;
}

/** A part of a piece's ground, as the cached tiles or the live peaks draw it. */
export interface GroundCopy {
  ground: PieceGround;
  /** Holds the patches at hand, north to south. */
  container: Container;
  /** Which part it is; see the programs' inputs of the same names. */
  part: UniformGroup;
  mesh_p: Map<GroundPatch, Mesh<Geometry, Shader>>;
}
