/** Which land is near: the streaming and the drawing of the ground go by it. */

import { convexDistance } from "../../landscape/index.js";
import { LANDMASS_MARGIN } from "../../landscape/landmass/landmass.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";

/**
 * How far a point is from where a piece draws anything: its land with the shallows round it. A piece of the mainland
 * ends at its cell besides; a cell on the coast reaches far out to sea.
 */
export function edgeDistance({ x, y, size, cell }: TerrainPiece, px: number, py: number): number {
  const reach = cell ? size + LANDMASS_MARGIN : 1.25 * size;
  const fromShallows = Math.sqrt((px - x) ** 2 + (py - y) ** 2) - reach;
  return Math.max(0, fromShallows, cell ? -convexDistance(px, py, cell) : 0);
}
