/** What everything that plans a piece's towns and roads works on. */

import type { Airport } from "../../core/airfields/airport.js";
import type { Point } from "../../core/geometry.js";
import type { Compound } from "../../core/world/world-target.js";
import type { Flat } from "../../landscape/ground/terrain-params.js";
import { chaikin, pointInPolygon, simplify } from "../../landscape/index.js";
import { plannedRivers } from "../rivers.js";
import type { Road, RoadKind, Settlement, TerrainData } from "../terrain-data.js";
import type { RoadOptions, TerrainPiece } from "../terrain-piece.js";
import { texelX, texelY } from "../texels.js";

export interface RoadPlan {
  data: TerrainData;
  piece: TerrainPiece;
  flats: readonly Flat[];
  /** Those of the whole landmass: one beside the border can have its gate in the neighbouring piece. */
  airports: readonly Airport[];
  compounds: readonly Compound[];
  /** The piece's one stream for its towns and roads: the order of its draws fixes them. */
  random: () => number;
  options: RoadOptions;
  /** The campaign has the road network: roads meet at nodes, and rivers have bridges. */
  hasRoadNet: boolean;
  /** The landmass's highways where they cross the grid, local to the piece. */
  highways: number[][];
}

/** Highways belong to a piece this far past its grid, world units. */
const HIGHWAY_MARGIN = 300;
/** Roads keep this far from the canyon and the wall, world units. */
const LANDFORM_ROOM = 200;

/** The piece's stretches of the landmass's highways. */
export function highwayStretches(
  { W, H, texel, ox, oy, wx, wy }: TerrainData,
  piece: TerrainPiece,
): number[][] {
  const stretches: number[][] = [];
  const right = ox + W * texel + HIGHWAY_MARGIN;
  const bottom = oy + H * texel + HIGHWAY_MARGIN;
  for (const { pts } of piece.landmass?.highways ?? []) {
    let run: number[] = [];
    for (let k = 0; k <= pts.length; k += 2) {
      const x = pts[k] - wx;
      const y = pts[k + 1] - wy;
      const isInside =
        k < pts.length && x >= ox - HIGHWAY_MARGIN && x <= right && y >= oy - HIGHWAY_MARGIN && y <= bottom;
      if (isInside) run.push(x, y);
      else {
        if (run.length >= 4) stretches.push(run);
        run = [];
      }
    }
  }
  return stretches;
}

/** Distance to the nearest highway within `reach`; Infinity without any. */
export function highwayDistance(
  { piece, hasRoadNet }: RoadPlan,
  x: number,
  y: number,
  reach: number,
): number {
  const index = hasRoadNet ? piece.landmass?.highwayIndex : null;
  return index ? index.distance(x + piece.x, y + piece.y, reach) : Infinity;
}

/** True when a river's bank lies within `radius` of a point local to the piece. */
export function riverWithin({ piece }: RoadPlan, x: number, y: number, radius: number): boolean {
  return plannedRivers(piece)?.anyWithin(x + piece.x, y + piece.y, radius) ?? false;
}

/** True where the ground at a point of the world is the piece's own. */
export function ownsGround({ cell }: TerrainPiece, { x, y }: Readonly<Point>): boolean {
  return !cell || pointInPolygon(x, y, cell);
}

/** Adds a road; one without a length is none. */
export function addRoad(data: TerrainData, kind: RoadKind, pts: number[]): Road | null {
  if (pts.length < 4) return null;
  const road = { kind, pts };
  data.roads.push(road);
  return road;
}

/** A path over texels, made into a road that bends: its ends stay. */
export function smoothPath({ texel }: TerrainData, path: readonly number[]): number[] {
  return path.length < 6 ? [...path] : chaikin(simplify(path, 0.6 * texel), 2);
}

/**
 * Tells, for a texel, whether the canyon or the wall closes it to roads. Each texel is worked out once: `known` holds 0
 * for one not yet asked for, 1 for a free one, 2 for a closed one.
 */
export function landformTest({ data, piece }: RoadPlan, known: Uint8Array): (texel: number) => boolean {
  const landform = piece.landmass?.relief;
  if (!landform) return () => false;
  return (texel) => {
    if (known[texel] === 0) {
      const x = texelX(data, texel) + piece.x;
      const y = texelY(data, texel) + piece.y;
      known[texel] = landform.near(x, y, LANDFORM_ROOM) ? 2 : 1;
    }
    return known[texel] === 2;
  };
}

/** Towns and villages apart: a village has lanes, a town has streets. */
export function isVillage({ kind }: Settlement): boolean {
  return kind === "village";
}
