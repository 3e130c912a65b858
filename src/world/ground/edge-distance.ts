/** Which land is near: the streaming and the drawing of the ground go by it. */

import { convexDistance } from "../../landscape/index.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";

/**
 * How far a point is from a piece. An island's size leaves out its shallows; a piece of the mainland ends at its cell
 * besides, which on the coast reaches far out to sea, and its `shallows` count only where they are asked for.
 */
export function edgeDistance(
  { x, y, size, cell }: TerrainPiece,
  px: number,
  py: number,
  shallows = 0,
): number {
  const reach = cell ? size + shallows : 1.25 * size;
  const fromLand = Math.sqrt((px - x) ** 2 + (py - y) ** 2) - reach;
  return Math.max(0, fromLand, cell ? -convexDistance(px, py, cell) : 0);
}
