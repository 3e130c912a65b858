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

const drawn: Point = { x: 0, y: 0 };

/**
 * Where a thing is drawn that stands on the terrain at a map point: right there at sea and on unbuilt ground, else as
 * far up the screen as the ground lifts it. Every call fills the same record.
 */
export function onTerrain({ x, y }: Readonly<Point>): Readonly<Point> {
  drawn.x = x;
  drawn.y = y;
  for (let i = 0; i < builtIslands.length; i++) {
    const piece = builtIslands[i];
    const data = piece.terrain!;
    const localX = x - data.wx;
    const localY = y - data.wy;
    if (localX < data.ox || localY < data.oy) continue;
    if (localX > data.ox + data.W * data.texel || localY > data.oy + data.H * data.texel) continue;
    if (!ownsPoint(piece, drawn)) continue;
    drawn.y -= terrainLift(data, localX, localY);
    break;
  }
  return drawn;
}

const under: Point = { x: 0, y: 0 };

/** The ground's lift at a world point: take it from `y` to stand a thing there. 0 at sea and on unbuilt ground. */
export function terrainLiftAt(x: number, y: number): number {
  under.x = x;
  under.y = y;
  return y - onTerrain(under).y;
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
const seen: Point = { x: 0, y: 0 };

/** The map point of the ground that is seen at a point of the picture. Every call fills the same record. */
export function groundSeenAt(x: number, y: number): Readonly<Point> {
  seen.x = x;
  seen.y = y + HIGHEST;
  // From the camera's side on: the first ground that reaches up to the point hides what lies behind it.
  let below = HIGHEST;
  while (seen.y > y + LOWEST) {
    const next = seen.y - SEEK_STEP;
    const nextBelow = next - terrainLiftAt(x, next) - y;
    if (nextBelow <= 0) {
      seen.y -= (SEEK_STEP * below) / (below - nextBelow);
      break;
    }
    seen.y = next;
    below = nextBelow;
  }
  return seen;
}
