/** Where a building can stand: along a road, on level paved ground, clear of everything else. */

import { UNITS_PER_METRE } from "../../core/constants.js";
import type { Compound } from "../../core/world-target.js";
import { inAirport } from "../../theatre/index.js";
import { BUILDING_TYPES, type BuildingType } from "../building-types.js";
import { pavedAt } from "../ground-queries.js";
import { segmentDistance } from "../roads/trunk-roads.js";
import type { Building, TerrainData } from "../terrain-data.js";
import type { TerrainPiece } from "../terrain-piece.js";
import { bankAt, texelOf } from "../texels.js";
import { buildingBlocked, buildingCell, overlap, someCell } from "./building-map.js";
import type { Slot } from "./slots.js";

/** Ground that a compound keeps free of houses, world units. */
const HQ_R = 300;
const FACTORY_R = 560;
const COMPOUND_R = 600;
/** Houses keep this far from an airfield's outline, world units. */
const AIRFIELD_ROOM = 80;
/** Houses stand at least this far from any road's edge, world units. */
const ROAD_ROOM = 4;
/** The pictures show 16 fronts, this far apart; the first points here, radians from east with y south. */
const FRONT_STEP = Math.PI / 8;
const FIRST_FRONT = 0.75 * Math.PI;
/** Only the diagonal fronts are used: a town's road may lie this far off one, in steps. */
const DIAGONAL = 4;
const MOST_OFF = 12 / 22.5;

interface Segment {
  ax: number;
  ay: number;
  bx: number;
  by: number;
  hw: number;
}

export interface Plots {
  data: TerrainData;
  piece: TerrainPiece;
  /** Compounds' discs, local to the piece. */
  discs: { x: number; y: number; r: number }[];
  /** Road segments by building cell. */
  roads: Map<number, Segment[]>;
}

function discRadius({ type, clearR }: Compound): number {
  if (clearR) return clearR;
  return type === "city_hq" ? HQ_R : type === "drone_factory" ? FACTORY_R : COMPOUND_R;
}

export function newPlots(data: TerrainData, piece: TerrainPiece): Plots {
  const discs = piece.structures
    .filter(({ unplaced }) => !unplaced)
    .map((compound) => ({ x: compound.x - piece.x, y: compound.y - piece.y, r: discRadius(compound) }));
  return { data, piece, discs, roads: new Map() };
}

/** Lists a road's segment in the cells that it can matter to. */
export function listSegment({ roads }: Plots, segment: Segment): void {
  const { ax, ay, bx, by, hw } = segment;
  const reach = Math.max(Math.abs(bx - ax), Math.abs(by - ay)) / 2 + hw + ROAD_ROOM;
  someCell((ax + bx) / 2, (ay + by) / 2, reach, (cell) => {
    const listed = roads.get(cell);
    if (listed) listed.push(segment);
    else roads.set(cell, [segment]);
    return false;
  });
}

/** True when a road's edge comes within `room` of a point. */
function isByRoad({ roads }: Plots, x: number, y: number, room: number): boolean {
  const segments = roads.get(buildingCell(x, y));
  if (!segments) return false;
  for (let i = 0; i < segments.length; i++) {
    const { ax, ay, bx, by, hw } = segments[i];
    if (segmentDistance(x, y, ax, ay, bx, by) < hw + room) return true;
  }
  return false;
}

/** The picture that faces a road, `nx`, `ny` pointing away from it; −1 in a town where none does closely enough. */
export function frontTo(nx: number, ny: number, isVillage: boolean): number {
  const exact = (FIRST_FRONT - Math.atan2(-ny, -nx)) / FRONT_STEP;
  const diagonal = Math.round(exact / DIAGONAL) * DIAGONAL;
  if (!isVillage && Math.abs(exact - diagonal) > MOST_OFF) return -1;
  return ((diagonal % 16) + 16) % 16;
}

/** Unit vectors that the pictures' fronts face away along, flat x, y. */
const away_k = Float64Array.from({ length: 32 }, (_, i) => {
  const angle = FIRST_FRONT - (i >> 1) * FRONT_STEP;
  return i % 2 === 0 ? Math.cos(angle) : Math.sin(angle);
});

/** The building that is tried out: most don't fit, and each would be garbage. */
const tried: Building = { x: 0, y: 0, ux: 0, uy: 0, nx: 0, ny: 0, hu: 0, hn: 0, type: "diner", k: 0 };

/** A building on a slot, `setback` from the road's edge; null when it doesn't fit. */
export function fit(
  plots: Plots,
  type: BuildingType,
  slot: Readonly<Slot>,
  isVillage: boolean,
  setback: number,
  margin: number,
): Building | null {
  const k = slot.front;
  if (k < 0) return null;
  const { w, d } = BUILDING_TYPES[type];
  const hu = (w * UNITS_PER_METRE) / 2;
  const hn = (d * UNITS_PER_METRE) / 2;
  const away = slot.hw + setback + hn;
  const x = slot.x + slot.nx * away;
  const y = slot.y + slot.ny * away;
  // Most slots lie beside a house that stands already.
  if (buildingBlocked(plots.data, x, y, 0)) return null;
  const nx = away_k[2 * k];
  const ny = away_k[2 * k + 1];
  tried.x = x;
  tried.y = y;
  tried.ux = -ny;
  tried.uy = nx;
  tried.nx = nx;
  tried.ny = ny;
  tried.hu = hu;
  tried.hn = hn;
  tried.type = type;
  tried.k = k;
  const stands =
    !touchesHouse(plots, tried, margin) &&
    isBuildable(plots, tried, isVillage, Math.min(setback, ROAD_ROOM) - 0.5) &&
    isFree(plots, tried);
  return stands ? { x, y, ux: -ny, uy: nx, nx, ny, hu, hn, type, k } : null;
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
  const { x, y, ux, uy, nx, ny, hu, hn } = building;
  let low = Infinity;
  let high = -Infinity;
  for (let i = -1; i <= 1; i++)
    for (let j = -1; j <= 1; j++) {
      const px = x + ux * hu * i + nx * hn * j;
      const py = y + uy * hu * i + ny * hn * j;
      const at = texelOf(data, px, py);
      if (data.sd[at] < (isVillage ? 40 : 70)) return false;
      if (!isVillage && pavedAt(data, px, py) < 1) return false;
      if (bankAt(data, px, py) < 8 || isByRoad(plots, px, py, roadRoom)) return false;
      low = Math.min(low, data.heights[at]);
      high = Math.max(high, data.heights[at]);
    }
  return high - low <= 6 + hu * 0.08;
}

function touchesHouse({ data }: Plots, building: Building, margin: number): boolean {
  const { x, y, hu, hn } = building;
  return someCell(x, y, hu + hn + margin, (cell) => {
    const houses = data.buildingHash!.get(cell);
    if (houses) for (let i = 0; i < houses.length; i++) if (overlap(building, houses[i], margin)) return true;
    return false;
  });
}
