/** A vehicle's first place on a road: the nearest one of its island, once that is built. */

import { VEHICLE_KINDS } from "../../core/world/target-kinds.js";
import type { LandUnit } from "../../core/world/world-target.js";
import type { Road } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { builtIslands, ownsPoint } from "../../world/index.js";

/** World units. */
const REACH = 3000;
/** Only jeeps like tracks: to all others they seem this many times as far, squared. */
const TRACK_PENALTY = 4;

/** The built piece that a vehicle stands on; never its neighbour's, whose grid may reach over it. */
function pieceUnder(unit: LandUnit): TerrainPiece | null {
  for (let i = 0; i < builtIslands.length; i++) {
    const piece = builtIslands[i];
    if ((!unit.home || piece.name === unit.home) && ownsPoint(piece, unit)) return piece;
  }
  return null;
}

/** Stands a vehicle on the road's vertex at `k` of its points, headed along the road. */
function standOn(vehicle: LandUnit, piece: TerrainPiece, { pts }: Road, k: number): void {
  const next = k + 2 < pts.length ? k + 2 : k - 2;
  vehicle.x = piece.x + pts[k];
  vehicle.y = piece.y + pts[k + 1];
  vehicle.heading = Math.atan2(pts[next + 1] - pts[k + 1], pts[next] - pts[k]);
  vehicle.rotation = vehicle.heading + Math.PI / 2;
}

/**
 * Puts a vehicle that has no road yet on the nearest; without one in reach it stays where it is for good. True when it
 * had to search, which goes through every road of the piece.
 */
export function joinRoad(vehicle: LandUnit): boolean {
  // Whoever has been sent somewhere has his own way onto the roads.
  if (vehicle.moved || vehicle.goal) return false;
  if (vehicle.parked || vehicle.noRoad || typeof vehicle.road === "number") return false;
  const piece = pieceUnder(vehicle);
  if (!piece) return false;
  const x = vehicle.x - piece.x;
  const y = vehicle.y - piece.y;
  const { roads } = piece.terrain!;
  let nearest = REACH ** 2;
  let number = -1;
  let vertex = 0;
  for (let i = 0; i < roads.length; i++) {
    const { kind, pts } = roads[i];
    if (kind === "taxiway") continue;
    const penalty = kind === "track" && !VEHICLE_KINDS[vehicle.vehicle!].likesTracks ? TRACK_PENALTY : 1;
    for (let k = 0; k < pts.length; k += 2) {
      const dx = pts[k] - x;
      const dy = pts[k + 1] - y;
      const distance = penalty * (dx * dx + dy * dy);
      if (distance > nearest || (distance === nearest && number >= 0)) continue;
      nearest = distance;
      number = i;
      vertex = k;
    }
  }
  vehicle.noRoad = number < 0;
  if (vehicle.noRoad) return true;
  vehicle.road = number;
  standOn(vehicle, piece, roads[number], vertex);
  return true;
}
