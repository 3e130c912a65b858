/** Which piece of a sector holds its city. */

import type { Island } from "../../core/world/island.js";
import { polygonArea } from "../../landscape/index.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";

/** The one with the most land; a sea island is its only piece itself. */
export function cityPiece(owner: Island): TerrainPiece {
  let best: TerrainPiece = owner;
  let most = -1;
  for (const piece of owner.pieces ?? []) {
    const land = Math.abs(polygonArea(piece.points));
    if (land <= most) continue;
    best = piece;
    most = land;
  }
  return best;
}
