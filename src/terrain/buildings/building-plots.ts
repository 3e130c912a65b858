/** Where a building can stand: along a road, on level paved ground, clear of everything else. */

import { inAirport } from "../../core/airfields/airport-geometry.js";
import type { Point } from "../../core/geometry.js";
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
  buildingAt,
  FIRST_FRONT,
  FRONT_STEP,
  halfDepth,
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

/** The direction away from a road, on one side of it. */
type RoadSide = Readonly<Pick<Slot, "nx" | "ny">>;

/** How far round the pictures a front lies that faces a road. */
const exactFront = ({ nx, ny }: RoadSide): number => (FIRST_FRONT - Math.atan2(-ny, -nx)) / FRONT_STEP;

export const FRONTS = 16;
const turned = (front: number): number => ((front % FRONTS) + FRONTS) % FRONTS;

/** The picture that faces a road most closely. */
export const countryFront = (side: RoadSide): number => turned(Math.round(exactFront(side)));

/** The same of a town's diagonal fronts; −1 in a town where none does closely enough. */
export function frontTo(side: RoadSide, isVillage: boolean): number {
  const exact = exactFront(side);
  const diagonal = Math.round(exact / DIAGONAL) * DIAGONAL;
  if (!isVillage && Math.abs(exact - diagonal) > MOST_OFF) return -1;
  return turned(diagonal);
}

/** How far a building stands from the road's edge, and from its neighbours at least, world units. */
export interface Room {
  setback: number;
  margin: number;
}

/** A building on a slot; null when it doesn't fit. */
export function fit(
  plots: Plots,
  type: BuildingType,
  slot: Readonly<Slot>,
  isVillage: boolean,
  { setback, margin }: Readonly<Room>,
): Building | null {
  if (slot.front < 0) return null;
  const { buildings } = plots;
  const t = typeNumber(type);
  const away = slot.hw + setback + halfDepth(t);
  const at = { x: slot.x + slot.nx * away, y: slot.y + slot.ny * away };
  // Most slots lie beside a house that stands already.
  if (buildings.cover(at, 0)) return null;
  const building = buildingAt(at, t, slot.front);
  const stands =
    !buildings.touch(building, margin) &&
    isBuildable(plots, building, isVillage, Math.min(setback, ROAD_ROOM) - 0.5) &&
    isFree(plots, building);
  return stands ? building : null;
}

function isFree({ data, piece, discs }: Plots, building: Building): boolean {
  const { x, y, hu, hn } = building;
  const isOnDisc = discs.some((disc) => (x - disc.x) ** 2 + (y - disc.y) ** 2 < disc.r ** 2);
  if (isOnDisc || piece.airports.some((field) => inAirport(field, x + piece.x, y + piece.y, AIRFIELD_ROOM)))
    return false;
  return !data.parks.some((park) => {
    const reach = hu + hn + park.hu + park.hn;
    const isNear = Math.abs(x - park.x) < reach && Math.abs(y - park.y) < reach;
    return isNear && overlap(building, park, 2);
  });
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
export function placeFreely(plots: Plots, type: BuildingType, at: Readonly<Point>, front: number): void {
  const building = buildingAt(at, typeNumber(type), front);
  const stands =
    !plots.buildings.touch(building, 5) &&
    isBuildable(plots, building, true, ROAD_ROOM) &&
    isFree(plots, building);
  if (stands) plots.buildings.add(building);
}
