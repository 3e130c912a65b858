/**
 * A piece's rivers, as they run and as towns and roads are planned round them: saves know houses by that plan, so it
 * stays as it is where a river's mouth has moved aside for a port.
 */

import type { RiverIndex } from "../landscape/rivers/river-index.js";
import type { TerrainPiece } from "./terrain-piece.js";

/** Null without any. */
export function riversOf({ riverIndex, landmass }: TerrainPiece): RiverIndex | null {
  const rivers = riverIndex ?? landmass?.riverIndex;
  return rivers && !rivers.empty ? rivers : null;
}

export function plannedRivers(piece: TerrainPiece): RiverIndex | null {
  return piece.landmass?.plannedRivers ?? riversOf(piece);
}
