/**
 * Puts a sector's headquarters, and its drone factory where it has one, into its city. A sector of several pieces
 * gives them to the one with the most land, so that they stand in the same town after every load, whichever piece is
 * built first.
 */

import type { Island } from "../core/world/island.js";
import { worldTargets } from "../core/world/world-lists.js";
import type { Compound, CompoundType } from "../core/world/world-target.js";
import { placeCityCompound } from "../enemy/index.js";
import { readGrid } from "../terrain/index.js";
import type { TerrainData } from "../terrain/terrain-data.js";
import type { TerrainPiece } from "../terrain/terrain-piece.js";
import { cityPiece } from "../theatre/index.js";

/** The street direction where the piece has no settlement, radians. */
const DEFAULT_ANGLE = 0.3;
/** The factory stands this far from the headquarters, on one of the streets' diagonals, turned a little, radians. */
const FACTORY_DISTANCE = 1000;
const FACTORY_TURN = 0.25;

/** Who owns a piece's compounds: its sector, or the sea island that the piece is itself. */
function ownerOf(piece: TerrainPiece): Island | null {
  if (piece.outer) return null;
  return piece.sector ?? (piece as Island);
}

function place(
  compound: Compound,
  piece: TerrainPiece,
  owner: Island,
  x: number,
  y: number,
  angle: number,
): void {
  placeCityCompound(compound, x, y, angle);
  if (piece !== owner) piece.structures.push(compound);
  if (worldTargets.includes(compound)) worldTargets.push(...compound.parts);
}

/** The most inland of the four places a street's diagonal away from the headquarters. */
function factorySite(
  data: TerrainData | null,
  x: number,
  y: number,
  angle: number,
): { x: number; y: number } {
  let best = { x, y };
  let inland = -Infinity;
  for (let quarter = 0; quarter < 4; quarter++) {
    const direction = angle + Math.PI / 4 + (quarter * Math.PI) / 2;
    const site = {
      x: x + Math.cos(direction) * FACTORY_DISTANCE,
      y: y + Math.sin(direction) * FACTORY_DISTANCE,
    };
    const distance = data ? readGrid(data.sd, data, site) : 0;
    if (distance <= inland) continue;
    best = site;
    inland = distance;
  }
  return best;
}

/**
 * When the city's piece is finished. Without a city, or without data since its build failed, they stand at the piece's
 * centre: their sector could never be cleared otherwise.
 */
export function placeHQ(piece: TerrainPiece, data: TerrainData | null): void {
  const owner = ownerOf(piece);
  const waiting = (type: CompoundType): Compound | undefined =>
    owner?.structures.find((structure) => structure.type === type && structure.unplaced);
  const headquarters = waiting("city_hq");
  if (!owner || !headquarters || cityPiece(owner) !== piece) return;
  const town = data?.sites.find(({ kind }) => kind === "city" || kind === "town");
  const site = town ?? data?.citySite ?? { x: 0, y: 0 };
  const angle = town?.angle ?? DEFAULT_ANGLE;
  place(headquarters, piece, owner, piece.x + site.x, piece.y + site.y, angle);
  const factory = waiting("drone_factory");
  if (!factory) return;
  const { x, y } = factorySite(data, site.x, site.y, angle);
  place(factory, piece, owner, piece.x + x, piece.y + y, angle + FACTORY_TURN);
}
