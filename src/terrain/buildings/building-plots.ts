/** Where a building can stand: along a road, on level paved ground, clear of everything else. */

import { inAirport } from "../../core/airfields/airport-geometry.js";
import { COMPOUND_KINDS } from "../../core/world/target-kinds.js";
import type { Compound } from "../../core/world/world-target.js";
import type { BuildingType } from "../building-types.js";
import { readPaving } from "../ground-queries.js";
import type { TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { texelOf } from "../texels.js";
import {
  type Building,
  type Buildings,
  FIRST_FRONT,
  FRONT_STEP,
  halfDepth,
  newBuilding,
  setBuilding,
  typeNumber,
} from "./buildings.js";
import { overlap } from "./rectangles.js";
import { isByRoad, ROAD_ROOM } from "./roadsides.js";
import type { Slot } from "./slots.js";

/** Houses keep this far from an airfield's outline, world units. */
const AIRFIELD_ROOM = 80;
/** Only the diagonal fronts are used: a town's road may lie this far off one, in steps. */
const DIAGONAL = 4;
const MOST_OFF = 12 / 22.5;

/** Where a piece's houses may not stand. */
export interface Plots {
  data: TerrainData;
  buildings: Buildings;
  piece: TerrainPiece;
  /** Compounds' discs, local to the piece. */
  discs: { x: number; y: number; r: number }[];
}

function discRadius({ type, clearR }: Compound): number {
  return clearR || COMPOUND_KINDS[type].houseRoom;
}

export function newPlots(data: TerrainData, buildings: Buildings, piece: TerrainPiece): Plots {
  const discs = piece.structures
    .filter(({ unplaced }) => !unplaced)
    .map((compound) => ({ x: compound.x - piece.x, y: compound.y - piece.y, r: discRadius(compound) }));
  return { data, buildings, piece, discs };
}

/** How far round the pictures a front lies that faces a road, `nx`, `ny` pointing away from it. */
const exactFront = ({ nx, ny }: Readonly<Slot>): number => (FIRST_FRONT - Math.atan2(-ny, -nx)) / FRONT_STEP;

export const FRONTS = 16;
const turned = (front: number): number => ((front % FRONTS) + FRONTS) % FRONTS;

/** The picture that faces a road most closely. */
export const countryFront = (slot: Readonly<Slot>): number => turned(Math.round(exactFront(slot)));

/** The same of a town's diagonal fronts; −1 in a town where none does closely enough. */
export function frontTo(slot: Readonly<Slot>, isVillage: boolean): number {
  const exact = exactFront(slot);
  const diagonal = Math.round(exact / DIAGONAL) * DIAGONAL;
  if (!isVillage && Math.abs(exact - diagonal) > MOST_OFF) return -1;
  return turned(diagonal);
}

/** The building that is tried out. */
const tried = newBuilding();

/** How far a building stands from the road's edge, and from its neighbours at least, world units. */
export interface Room {
  setback: number;
  margin: number;
}

/** A building on a slot, until the next one is tried; null when it doesn't fit. */
export function fit(
  plots: Plots,
  type: BuildingType,
  slot: Readonly<Slot>,
  isVillage: boolean,
  { setback, margin }: Readonly<Room>,
): Readonly<Building> | null {
  if (slot.front < 0) return null;
  const { buildings } = plots;
  const t = typeNumber(type);
  const away = slot.hw + setback + halfDepth(t);
  tried.x = slot.x + slot.nx * away;
  tried.y = slot.y + slot.ny * away;
  // Most slots lie beside a house that stands already.
  if (buildings.cover(tried, 0)) return null;
  setBuilding(tried, tried.x, tried.y, t, slot.front);
  const stands =
    !buildings.touch(tried, margin) &&
    isBuildable(plots, tried, isVillage, Math.min(setback, ROAD_ROOM) - 0.5) &&
    isFree(plots, tried);
  return stands ? tried : null;
}

function isFree({ data, piece, discs }: Plots, building: Building): boolean {
  const { x, y, hu, hn } = building;
  for (let i = 0; i < discs.length; i++) {
    const disc = discs[i];
    if ((x - disc.x) ** 2 + (y - disc.y) ** 2 < disc.r ** 2) return false;
  }
  for (let i = 0; i < data.parks.length; i++) {
    const park = data.parks[i];
    const reach = hu + hn + park.hu + park.hn;
    if (Math.abs(x - park.x) < reach && Math.abs(y - park.y) < reach && overlap(building, park, 2))
      return false;
  }
  for (let i = 0; i < piece.airports.length; i++)
    if (inAirport(piece.airports[i], x + piece.x, y + piece.y, AIRFIELD_ROOM)) return false;
  return true;
}

/** Dry, paved in a town, off every road, and level, at nine points of the footprint. */
function isBuildable(plots: Plots, building: Building, isVillage: boolean, roadRoom: number): boolean {
  const { data } = plots;
  const { heights, sd, riverD } = data;
  const { x, y, ux, uy, nx, ny, hu, hn } = building;
  let low = Infinity;
  let high = -Infinity;
  for (let i = -1; i <= 1; i++)
    for (let j = -1; j <= 1; j++) {
      const corner = { x: x + ux * hu * i + nx * hn * j, y: y + uy * hu * i + ny * hn * j };
      const at = texelOf(data, corner.x, corner.y);
      if (sd[at] < (isVillage ? 40 : 70) || (riverD && riverD[at] < 8)) return false;
      if ((!isVillage && readPaving(data, corner) < 1) || isByRoad(corner, roadRoom)) return false;
      low = Math.min(low, heights[at]);
      high = Math.max(high, heights[at]);
    }
  return high - low <= 6 + hu * 0.08;
}

/** Adds a building off the roads, on farmland; nothing where it doesn't fit. */
export function placeFreely(plots: Plots, type: BuildingType, x: number, y: number, front: number): boolean {
  setBuilding(tried, x, y, typeNumber(type), front);
  if (plots.buildings.touch(tried, 5) || !isBuildable(plots, tried, true, ROAD_ROOM) || !isFree(plots, tried))
    return false;
  plots.buildings.add(tried);
  return true;
}
