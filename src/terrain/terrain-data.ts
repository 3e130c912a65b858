/** A built terrain piece. Every position in it is local to its piece: world units less the piece's `x`, `y`. */

import type { Climate } from "../landscape/ground/climate.js";
import type { Buildings } from "./buildings/buildings.js";
import type { Rectangle } from "./buildings/rectangles.js";
import type { Parishes } from "./fields/parishes.js";
import type { Junctions } from "./roads/junctions.js";
import type { SparseGrid } from "./textures/sparse-grid.js";

/** Texel (i, j) of the W × H grid has its centre at (ox + (i + 0.5) texel, oy + (j + 0.5) texel); rows run south. */
export interface TerrainData {
  W: number;
  H: number;
  /** Texel side, world units. */
  texel: number;
  ox: number;
  oy: number;
  /** World position of the local origin. */
  wx: number;
  wy: number;
  /** Noise seed and noise offset: shared by all pieces of a landmass, so that they join without a seam. */
  seed: number;
  nox: number;
  noy: number;
  /** A landmass piece: only texels of its own cell are drawn. */
  owned: boolean;
  /** Width of the shallows and of the beach's rise. */
  fringe: number;
  beachW: number;
  /** Top of the ordinary relief, and the tree line where mountains rise beyond it (else 0). */
  maxH: number;
  treeTop: number;
  massif: { x: number; y: number; r: number };
  /** A small island's one climate, for colours and plants. */
  climate: Climate | null;
  /** Ground height by texel, 0 at sea. */
  heights: Float32Array;
  /** Signed coast distance by texel, positive on land, until the piece's trees stand. */
  sd: Float32Array;
  maxDepth: number;
  /** Where the city or main town goes. */
  citySite: { x: number; y: number; r: number } | null;
  /** Distance to the own cell's edge by texel, until the textures are packed. */
  cellD?: Float32Array | null;
  /** River bank distance by texel, until the piece's trees stand. */
  riverD?: Float32Array | null;
  riverTex?: Uint8Array | null;
  /** The climate by texel, until the textures are packed. */
  arid?: Float32Array | null;
  cold?: Float32Array | null;
  packed?: PackedTerrain | null;
  /** The height range of the packed texture. */
  hLo?: number;
  hHi?: number;
  biomeTex?: Uint8Array | null;

  sites: Settlement[];
  roads: Road[];
  /**
   * Signed distance to the edge of paved ground by texel, until the piece's trees stand, and world units to a step of
   * its packed form.
   */
  urban?: Float32Array | null;
  urbanScale: number;
  /** Up to four settlements' street grids: x, y, angle. */
  urbanGrids: [number, number, number][];
  /** Street blocks left green. */
  parks: Rectangle[];
  road?: RoadTexture | null;
  junctions?: Junctions | null;
  /** How its farmland lies. */
  parishes?: Parishes;
  bridges: RoadBridge[];
  deckSpans: DeckSpan[];
  brokenSpans: BrokenDeck[];

  buildings?: Buildings;
}

/** The terrain texture, RGBA by texel: height, coast distance, paved distance and ownership. */
export interface PackedTerrain {
  pixels: Uint8Array;
  /** World units to a step of the coast distance. */
  sdScale: number;
}

export interface Settlement {
  kind: "city" | "town" | "village";
  x: number;
  y: number;
  r: number;
  /** The street grid's direction, radians, and its streets' offsets along and across. */
  angle: number;
  gridA?: number[];
  gridB?: number[];
  /** Where through roads meet it, and the radius they keep out of. */
  gates?: SettlementGate[];
  blockR?: number;
}

/** Where through roads meet a settlement. */
export interface SettlementGate {
  /** The street's end; of an airfield or compound, its gate. */
  x: number;
  y: number;
  /** Unit direction out of the settlement. */
  ox: number;
  oy: number;
  /** Where roads begin and end, outside the settlement's disc. */
  ax: number;
  ay: number;
  /** A road or spur leaves or reaches it. */
  used: boolean;
  /** A single point: no street end joins its roads. */
  isPoint: boolean;
}

export type RoadKind = "main" | "secondary" | "street" | "lane" | "track" | "taxiway" | "highway";

export interface Road {
  kind: RoadKind;
  /** Flat x, y. */
  pts: number[];
}

/** Offsets to the nearest road, RGBA by road texel, over the piece's own land. */
export interface RoadTexture {
  W: number;
  H: number;
  texel: number;
  ox: number;
  oy: number;
  texels: SparseGrid;
  /** Signed distance to the nearest road's edge as the bits of a 32-bit float, until the piece's trees stand. */
  edge: SparseGrid | null;
}

/** A deck from bank to bank with its road's half width. */
export interface DeckSpan {
  ax: number;
  ay: number;
  bx: number;
  by: number;
  hw: number;
}

export interface BrokenDeck extends DeckSpan {
  id: string;
}

export interface RoadBridge extends DeckSpan {
  /** `br:<piece seed>:<x>:<y>`: the save remembers it. */
  id: string;
  x: number;
  y: number;
  kind: RoadKind;
  len: number;
}
