/** Finds a piece's buildings by place. Points are local to the piece. */

import type { Building, TerrainData } from "../terrain-data.js";

/** Side of the squares that buildings are listed in, world units. */
export const BUILDING_CELL = 128;
/** Cells reach this far either side of the piece's origin. */
const HALF_RANGE = 4096;

export function buildingCell(x: number, y: number): number {
  const column = Math.floor(x / BUILDING_CELL) + HALF_RANGE;
  return column * 4 * HALF_RANGE + Math.floor(y / BUILDING_CELL) + HALF_RANGE;
}

/** Visits the cells of the square `reach` round a point until one says stop; true when one did. */
export function someCell(x: number, y: number, reach: number, isFound: (cell: number) => boolean): boolean {
  const x1 = Math.floor((x + reach) / BUILDING_CELL);
  const y1 = Math.floor((y + reach) / BUILDING_CELL);
  for (let column = Math.floor((x - reach) / BUILDING_CELL); column <= x1; column++)
    for (let row = Math.floor((y - reach) / BUILDING_CELL); row <= y1; row++)
      if (isFound(buildingCell(column * BUILDING_CELL, row * BUILDING_CELL))) return true;
  return false;
}

export function addBuilding(data: TerrainData, building: Building): void {
  data.buildings!.push(building);
  const hash = data.buildingHash!;
  someCell(building.x, building.y, building.hu + building.hn, (cell) => {
    const listed = hash.get(cell);
    if (listed) listed.push(building);
    else hash.set(cell, [building]);
    return false;
  });
}

const NONE: readonly Building[] = [];

/** The buildings that reach into the cell that holds a point. */
export function buildingsInCell({ buildingHash }: TerrainData, x: number, y: number): readonly Building[] {
  return buildingHash?.get(buildingCell(x, y)) ?? NONE;
}

/** True on a building's footprint grown by `margin`. */
export function buildingBlocked(data: TerrainData, x: number, y: number, margin = 6): boolean {
  const buildings = buildingsInCell(data, x, y);
  for (let i = 0; i < buildings.length; i++) {
    const building = buildings[i];
    const dx = x - building.x;
    const dy = y - building.y;
    if (
      Math.abs(dx * building.ux + dy * building.uy) < building.hu + margin &&
      Math.abs(dx * building.nx + dy * building.ny) < building.hn + margin
    )
      return true;
  }
  return false;
}

/** A rectangle turned any way: half extents `hu` along (ux, uy) and `hn` along (nx, ny). */
export type Rectangle = Pick<Building, "x" | "y" | "ux" | "uy" | "nx" | "ny" | "hu" | "hn">;

function halfWidthAlong(r: Rectangle, x: number, y: number): number {
  return r.hu * Math.abs(r.ux * x + r.uy * y) + r.hn * Math.abs(r.nx * x + r.ny * y);
}

function isApartAlong(a: Rectangle, b: Rectangle, x: number, y: number, margin: number): boolean {
  const away = Math.abs((b.x - a.x) * x + (b.y - a.y) * y);
  return away > halfWidthAlong(a, x, y) + halfWidthAlong(b, x, y) + margin;
}

/** True when two rectangles come within `margin` of each other: no axis of either separates them. */
export function overlap(a: Rectangle, b: Rectangle, margin: number): boolean {
  return !(
    isApartAlong(a, b, a.ux, a.uy, margin) ||
    isApartAlong(a, b, a.nx, a.ny, margin) ||
    isApartAlong(a, b, b.ux, b.uy, margin) ||
    isApartAlong(a, b, b.nx, b.ny, margin)
  );
}
