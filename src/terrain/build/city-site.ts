/** Chooses where a piece's city or main town goes: low, level, and clear of everything already there. */

import type { WorkUnit } from "../../core/time/time-sliced-job.js";
import type { HeightModel } from "../../landscape/ground/height-model.js";
import type { Flat, TerrainParams } from "../../landscape/ground/terrain-params.js";
import { LANDMASS_D0 } from "../../landscape/landmass/landmass.js";
import { plannedRivers } from "../rivers.js";
import type { TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { coastAt, texelX, texelY } from "../texels.js";
import type { CellDistance } from "./cell-distance.js";

export interface CitySite {
  x: number;
  y: number;
  r: number;
}

/** The ground under a settlement fades back to its own height over this many radii. */
export const TOWN_REACH = 1.4;
/** Kept between there and a highway, and a city and a river's bank, world units. */
export const HIGHWAY_ROOM = 300;
const RIVER_ROOM = 150;
const FLAT_ROOM = 600;
/** A landmass piece is searched on a lattice this wide, world units. */
const LATTICE = 2000;
/** A city's centre lies this many radii from its cell's edge: its reach and the ground's own fade fit inside. */
const EDGE_ROOM = 1.8;
/** The smallest city where there is hardly room, world units. */
const SMALLEST_R = 400;
/** A town keeps off the canyon and the wall by this, world units. */
const LANDFORM_ROOM = 200;

/** How much room the levelled discs leave at a point. */
function flatRoom(flats: readonly Flat[], x: number, y: number): number {
  let room = Infinity;
  for (const flat of flats) room = Math.min(room, Math.hypot(x - flat.x, y - flat.y) - 1.2 * flat.r);
  return room;
}

/** True where the theatre's canyon or wall leaves room for a town of this radius, at a point local to the piece. */
export function clearOfLandform(piece: TerrainPiece, x: number, y: number, r: number): boolean {
  const landform = piece.landmass?.relief;
  return !landform?.near(x + piece.x, y + piece.y, TOWN_REACH * r + LANDFORM_ROOM);
}

type RoomTest = (x: number, y: number) => boolean;

function roomTest(piece: TerrainPiece, flats: readonly Flat[], r: number, hasRoadNet: boolean): RoomTest {
  const reach = TOWN_REACH * r;
  const rivers = plannedRivers(piece);
  const highways = hasRoadNet ? piece.landmass?.highwayIndex : null;
  return (x, y) =>
    flatRoom(flats, x, y) >= reach + FLAT_ROOM &&
    (!highways || highways.distance(x + piece.x, y + piece.y, reach + 400) >= reach + HIGHWAY_ROOM) &&
    !rivers?.anyWithin(x + piece.x, y + piece.y, reach + RIVER_ROOM);
}

/** The best lowland of a sector's tile. */
function* tileSite(
  data: TerrainData,
  piece: TerrainPiece,
  { cityR, flats }: TerrainParams,
  { mountainRegion }: HeightModel,
  cell: CellDistance,
  hasRoom: RoomTest,
): Generator<WorkUnit, CitySite, void> {
  const { W, H, texel, sd } = data;
  const step = Math.max(1, Math.round(LATTICE / texel));
  let deepest = { depth: 0, x: 0, y: 0 };
  let roomiest = { room: -Infinity, depth: 0, x: 0, y: 0 };
  let best: CitySite | null = null;
  let bestScore = Infinity;
  for (let row = 0; row < H; row += step) {
    for (let column = 0; column < W; column += step) {
      const at = row * W + column;
      const x = texelX(data, at);
      const y = texelY(data, at);
      const depth = Math.min(sd[at], cell.at(x, y));
      if (depth <= 0 || !clearOfLandform(piece, x, y, SMALLEST_R)) continue;
      if (depth > deepest.depth) deepest = { depth, x, y };
      if (depth < EDGE_ROOM * cityR || !clearOfLandform(piece, x, y, cityR)) continue;
      if (!hasRoom(x, y)) {
        const room = flatRoom(flats, x, y);
        if (room > roomiest.room) roomiest = { room, depth, x, y };
        continue;
      }
      const score =
        mountainRegion(x, y, Math.min(1, sd[at] / LANDMASS_D0)) * 3 + Math.hypot(x, y) / piece.size;
      if (score < bestScore) {
        best = { x, y, r: cityR };
        bestScore = score;
      }
    }
    yield "go on";
  }
  if (best) return best;
  const isRoomy = roomiest.room > -Infinity;
  const { x, y, depth } = isRoomy ? roomiest : deepest;
  const room = isRoomy ? (roomiest.room - FLAT_ROOM) / TOWN_REACH : Infinity;
  let r = Math.max(SMALLEST_R, Math.min(cityR, depth / EDGE_ROOM, room));
  // At the deepest spot only the smallest city has been tried so far.
  while (r > SMALLEST_R && !clearOfLandform(piece, x, y, r)) r = Math.max(SMALLEST_R, 0.9 * r);
  return { x, y, r };
}

/** Outwards from an island's middle, on the side away from its mountains. */
function islandSite(
  data: TerrainData,
  piece: TerrainPiece,
  { S, cityR, massifAng }: TerrainParams,
  hasRoom: RoomTest,
): CitySite {
  const away = massifAng + Math.PI;
  let dry: CitySite | null = null;
  for (let share = 0.75, tries = 0; tries < 14; tries++, share -= 0.05)
    for (const offset of [0, 0.35, -0.35, 0.7, -0.7]) {
      const x = Math.cos(away + offset) * S * share;
      const y = Math.sin(away + offset) * S * share;
      if (!isOnGrid(data, x, y) || coastAt(data, x, y) <= 1.2 * cityR) continue;
      const site = { x, y, r: cityR };
      if (offset === 0) dry ??= site;
      if (hasRoom(x, y) && clearOfLandform(piece, x, y, cityR)) return site;
    }
  return dry ?? { x: Math.cos(away) * 0.05 * S, y: Math.sin(away) * 0.05 * S, r: cityR };
}

function isOnGrid({ W, H, texel, ox, oy }: TerrainData, x: number, y: number): boolean {
  return x >= ox && y >= oy && x < ox + W * texel && y < oy + H * texel;
}

export function* chooseCitySite(
  data: TerrainData,
  piece: TerrainPiece,
  params: TerrainParams,
  model: HeightModel,
  cell: CellDistance | null,
  hasRoadNet: boolean,
): Generator<WorkUnit, CitySite, void> {
  const hasRoom = roomTest(piece, params.flats, params.cityR, hasRoadNet);
  return cell
    ? yield* tileSite(data, piece, params, model, cell, hasRoom)
    : islandSite(data, piece, params, hasRoom);
}
