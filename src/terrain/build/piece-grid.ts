/** Where a piece's grid lies and which land it shows. */

import type { Point } from "../../core/geometry.js";
import { clipToConvex } from "../../landscape/index.js";
import { LANDMASS_MARGIN, type Landmass, type Polygon } from "../../landscape/landmass/landmass.js";
import { SECTOR_VERTEX_STEP } from "../scales.js";
import type { TerrainPiece } from "../terrain-piece.js";

/** Most texels a side of a sea island's grid, and its finest texel, world units: the ground's shader adds detail. */
const MAX_TEX = 768;
const MIN_TEXEL = 40;
/** Texels kept free round a sea island's shallows. */
const ISLAND_BORDER = 2;

export interface PieceGrid {
  W: number;
  H: number;
  /** World units. */
  texel: number;
  /** The grid's corner, local to the piece. */
  ox: number;
  oy: number;
  /** The land that the grid shows, world units. */
  outline: Polygon;
}

interface Box {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

function boxOf(points: readonly Point[]): Box {
  const box = { x0: Infinity, y0: Infinity, x1: -Infinity, y1: -Infinity };
  for (const { x, y } of points) {
    box.x0 = Math.min(box.x0, x);
    box.y0 = Math.min(box.y0, y);
    box.x1 = Math.max(box.x1, x);
    box.y1 = Math.max(box.y1, y);
  }
  return box;
}

function islandGrid(piece: TerrainPiece): PieceGrid {
  const { x0, y0, x1, y1 } = boxOf(piece.fringePoints);
  const texel = Math.max(MIN_TEXEL, Math.max(x1 - x0, y1 - y0) / (MAX_TEX - 2 * ISLAND_BORDER));
  return {
    W: Math.ceil((x1 - x0) / texel) + 2 * ISLAND_BORDER,
    H: Math.ceil((y1 - y0) / texel) + 2 * ISLAND_BORDER,
    texel,
    ox: x0 - piece.x - ISLAND_BORDER * texel,
    oy: y0 - piece.y - ISLAND_BORDER * texel,
    outline: piece.points,
  };
}

/** The grids of a landmass's pieces lie on one lattice, so that neighbours agree texel by texel. */
function landmassGrid(piece: TerrainPiece, { texel, outline }: Landmass): PieceGrid {
  const box = boxOf(piece.points);
  const step = texel * SECTOR_VERTEX_STEP;
  const column0 = Math.floor((box.x0 - LANDMASS_MARGIN) / step);
  const row0 = Math.floor((box.y0 - LANDMASS_MARGIN) / step);
  const column1 = Math.ceil((box.x1 + LANDMASS_MARGIN) / step);
  const row1 = Math.ceil((box.y1 + LANDMASS_MARGIN) / step);
  const x0 = column0 * step;
  const y0 = row0 * step;
  const west = x0 - texel;
  const north = y0 - texel;
  const east = column1 * step + texel;
  const south = row1 * step + texel;
  return {
    W: (column1 - column0) * SECTOR_VERTEX_STEP,
    H: (row1 - row0) * SECTOR_VERTEX_STEP,
    texel,
    ox: x0 - piece.x,
    oy: y0 - piece.y,
    outline: clipToConvex(outline, [
      { x: west, y: north },
      { x: east, y: north },
      { x: east, y: south },
      { x: west, y: south },
    ]),
  };
}

export function pieceGrid(piece: TerrainPiece): PieceGrid {
  return piece.landmass ? landmassGrid(piece, piece.landmass) : islandGrid(piece);
}
