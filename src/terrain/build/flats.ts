/** The discs that a piece's ground is levelled under: airfields and compounds. */

import type { Airport } from "../../core/airfields/airport.js";
import type { Compound } from "../../core/world/world-target.js";
import type { Flat } from "../../landscape/ground/terrain-params.js";
import type { TerrainPiece } from "../terrain-piece.js";
import type { PieceGrid } from "./piece-grid.js";

/** Level ground kept beyond an airfield's corners, and round a compound that names no radius, world units. */
const AIRFIELD_MARGIN = 120;
const COMPOUND_R = 650;
/** The ground rises back to its own height over this many radii. */
export const FADE = 1.8;

/** How far what stands in such a compound reaches, world units. */
const COMPOUND_BUILT = 360;

/** A levelled disc that says how far what stands on it reaches. */
export interface BuiltFlat extends Flat {
  built: number;
}

function flatsOf(
  airports: readonly Airport[],
  groundworks: readonly Compound[],
  piece: TerrainPiece,
): BuiltFlat[] {
  return [
    ...airports.map(({ flat }) => ({
      x: flat.x - piece.x,
      y: flat.y - piece.y,
      r: flat.r + AIRFIELD_MARGIN,
      built: flat.r,
    })),
    // Pads at an airfield name their radius, and fill it.
    ...groundworks.map(({ x, y, clearR }) => ({
      x: x - piece.x,
      y: y - piece.y,
      r: clearR ?? COMPOUND_R,
      built: clearR ?? COMPOUND_BUILT,
    })),
  ];
}

/** A sea island's own; a landmass piece's are those of every sector that reach its grid, the same in all pieces. */
export function pieceFlats(piece: TerrainPiece, grid: Omit<PieceGrid, "outline">): BuiltFlat[] {
  if (!piece.landmass) return flatsOf(piece.airports, piece.groundworks, piece);
  const right = grid.ox + grid.W * grid.texel;
  const bottom = grid.oy + grid.H * grid.texel;
  return piece.landmass.islands
    .flatMap(({ airports, groundworks }) => flatsOf(airports, groundworks, piece))
    .filter(
      ({ x, y, r }) =>
        x + FADE * r >= grid.ox && x - FADE * r <= right && y + FADE * r >= grid.oy && y - FADE * r <= bottom,
    );
}
