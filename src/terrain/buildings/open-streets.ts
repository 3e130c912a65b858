/**
 * Opens the streets that run through a house. The plan tries out a footprint at nine points, and a street fits between
 * those of a large one. A narrower house then stands beside the street, on the same ground and in the same place of the
 * list: saves know ruins by it, and no other house has to move.
 */

import type { Point } from "../../core/geometry.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import type { BuildingType } from "../building-types.js";
import { type Building, type Buildings, buildingAt, typeNumber } from "./buildings.js";
import { isByRoad, ROAD_ROOM } from "./roadsides.js";

/** No lane passes between the points of a house with smaller half extents, world units. */
const LARGE = 22;
/** Between points so near to each other no street passes, world units. */
const STEP = 15;
/** What stands beside the street, the first that fits: of a high house a tower remains. */
const TOWERS: readonly BuildingType[] = ["office_tower", "walkup", "shack"];
const HOUSES: readonly BuildingType[] = ["brownstone", "walkup", "shack"];
const HIGH: ReadonlySet<BuildingType> = new Set([
  "setback_tower",
  "postwar_slab",
  "prewar_apartment",
  "department_store",
]);
/** Houses looked at between two looks at the clock. */
const HOUSES_PER_UNIT = 64;

/** A point of a building's ground, as shares of its half extents. */
function pointOf({ x, y, ux, uy, nx, ny, hu, hn }: Readonly<Building>, u: number, n: number): Point {
  return { x: x + ux * hu * u + nx * hn * n, y: y + uy * hu * u + ny * hn * n };
}

/** True when a road runs over a building's ground. */
function isCut(building: Readonly<Building>): boolean {
  const across = Math.ceil((2 * building.hu) / STEP);
  const deep = Math.ceil((2 * building.hn) / STEP);
  for (let i = 0; i <= across; i++)
    for (let j = 0; j <= deep; j++)
      if (isByRoad(pointOf(building, (2 * i) / across - 1, (2 * j) / deep - 1), ROAD_ROOM - 1)) return true;
  return false;
}

/** A smaller house on the ground of one that a street cuts: at its front if it can be, on either side. */
function besideStreet(cut: Readonly<Building>): Building | null {
  for (const type of HIGH.has(cut.type) ? TOWERS : HOUSES)
    for (const front of [1, -1])
      for (const side of [1, -1]) {
        const { hu, hn } = buildingAt(cut, typeNumber(type), cut.k);
        if (hu > cut.hu || hn > cut.hn) continue;
        const at = pointOf(cut, side * (1 - hu / cut.hu), front * (1 - hn / cut.hn));
        const smaller = buildingAt(at, typeNumber(type), cut.k);
        if (!isCut(smaller)) return smaller;
      }
  return null;
}

export function* openStreets(buildings: Buildings): Work {
  for (let b = 0; b < buildings.count; b++) {
    const building = buildings.at(b);
    const isLarge = building.hu > LARGE || building.hn > LARGE;
    const smaller = isLarge && isCut(building) ? besideStreet(building) : null;
    if (smaller) buildings.replace(b, smaller);
    if (b % HOUSES_PER_UNIT === 0) yield "go on";
  }
}
