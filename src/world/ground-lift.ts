/** How far up the screen the built ground is drawn, and so where a thing that stands on it is drawn. */

import { LIFT_PER_HEIGHT } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import { terrainHeight } from "../terrain/index.js";
import type { TerrainData } from "../terrain/terrain-data.js";
import type { TerrainPiece } from "../terrain/terrain-piece.js";
import { ownsPoint } from "./land-queries.js";

/** The pieces of the theatre, north first. */
export const terrainIslands: TerrainPiece[] = [];
/** The pieces whose terrain is built, in the order in which they finished. */
export const builtIslands: TerrainPiece[] = [];

/** The lift at a point local to a piece, world-layer units. */
export function terrainLift(data: TerrainData, x: number, y: number): number {
  return terrainHeight(data, x, y) * LIFT_PER_HEIGHT;
}

/**
 * Where a thing is drawn that stands on the terrain at a map point: right there at sea and on unbuilt ground, else as
 * far up the screen as the ground lifts it.
 */
export function onTerrain({ x, y }: Readonly<Point>): Point {
  for (const piece of builtIslands) {
    const data = piece.terrain!;
    const localX = x - data.wx;
    const localY = y - data.wy;
    if (localX < data.ox || localY < data.oy) continue;
    if (localX > data.ox + data.W * data.texel || localY > data.oy + data.H * data.texel) continue;
    if (ownsPoint(piece, { x, y })) return { x, y: y - terrainLift(data, localX, localY) };
  }
  return { x, y };
}

/** The ground's lift at a world point: take it from `y` to stand a thing there. 0 at sea and on unbuilt ground. */
export function terrainLiftAt(x: number, y: number): number {
  return y - onTerrain({ x, y }).y;
}

/** True where a piece of the mainland still waits to be built. */
export function waitsForGround(at: Readonly<Point>): boolean {
  return terrainIslands.some(
    (piece) => piece.cell && !piece.terrain && !piece.isFlat && ownsPoint(piece, at),
  );
}

/** The ground is drawn no farther up the screen than this, and in a canyon no farther down; looked through in steps. */
const HIGHEST = 500;
const LOWEST = -1500;
const SEEK_STEP = 50;

/** The map point of the ground that is seen at a point of the picture. */
export function groundSeenAt(x: number, y: number): Point {
  // From the camera's side on: the first ground that reaches up to the point hides what lies behind it.
  let south = y + HIGHEST;
  let below = HIGHEST;
  while (south > y + LOWEST) {
    const next = south - SEEK_STEP;
    const nextBelow = next - terrainLiftAt(x, next) - y;
    if (nextBelow <= 0) return { x, y: south - (SEEK_STEP * below) / (below - nextBelow) };
    south = next;
    below = nextBelow;
  }
  return { x, y: south };
}
