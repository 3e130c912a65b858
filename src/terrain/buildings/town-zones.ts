/** What is built where in a settlement: towers in a city's middle, shops and houses further out, shacks in villages. */

import type { SeededRandom } from "../../core/seeded-random.js";
import type { BuildingType } from "../building-types.js";
import type { Settlement } from "../terrain-data.js";

/** Types with their weights; their order decides the pick. */
export type Mix = readonly (readonly [BuildingType, number])[];

const CORE: Mix = [
  ["setback_tower", 3],
  ["postwar_slab", 3],
  ["prewar_apartment", 3],
  ["office_tower", 3],
  ["department_store", 2],
  ["bank", 1],
  ["parking_garage", 1],
];
const MIDRISE: Mix = [
  ["prewar_apartment", 2],
  ["postwar_slab", 1],
  ["office_tower", 1.5],
  ["tenement", 2],
  ["corner_tenement", 1.5],
  ["department_store", 3],
  ["bank", 2],
  ["parking_garage", 2],
];
const INNER: Mix = [
  ["tenement", 1.5],
  ["corner_tenement", 1],
  ["walkup", 0.5],
  ["brownstone", 3],
  ["corner_shop", 3],
  ["shop_row", 3],
  ["auto_garage", 1],
];
const OUTER: Mix = [
  ["brownstone", 1.5],
  ["walkup", 0.3],
  ["shop_row", 3],
  ["corner_shop", 3],
  ["diner", 0.5],
  ["auto_garage", 2],
];
const TOWN_MIDDLE: Mix = [
  ["tenement", 1],
  ["corner_tenement", 1],
  ["department_store", 0.5],
  ["bank", 1],
  ["shop_row", 3],
  ["corner_shop", 3],
  ["brownstone", 2],
];
const VILLAGE: Mix = [
  ["shack", 8],
  ["warehouse", 1],
];
const VILLAGE_COAST: Mix = [
  ["shack", 6],
  ["warehouse", 2],
  ["boat_shed", 3],
];

/** A village this near to the coast has boats, world units. */
const BOATS_WITHIN = 1600;

/** `t` is the distance from the centre as a share of the radius. */
export function zoneMix({ kind }: Settlement, t: number, coast: number): Mix {
  if (kind === "village") return coast < BOATS_WITHIN ? VILLAGE_COAST : VILLAGE;
  if (kind === "town") return t < 0.3 ? TOWN_MIDDLE : OUTER;
  if (t < 0.12) return CORE;
  if (t < 0.24) return MIDRISE;
  return t < 0.5 ? INNER : OUTER;
}

export function pick(mix: Mix, random: SeededRandom): BuildingType {
  let left = random.next() * mix.reduce((sum, [, share]) => sum + share, 0);
  for (const [type, share] of mix) {
    left -= share;
    if (left <= 0) return type;
  }
  return mix[0][0];
}

/** A settlement's own few, and the part of its radius they stand in. */
interface Landmark {
  type: BuildingType;
  from: number;
  to: number;
}

const VILLAGE_LANDMARKS: readonly Landmark[] = [
  { type: "tavern", from: 0, to: 0.5 },
  { type: "watchtower", from: 0.5, to: 1 },
];
const TOWN_LANDMARKS: readonly Landmark[] = (["church", "school", "fire_station", "theater"] as const).map(
  (type) => ({ type, from: 0.12, to: 0.5 }),
);

export function landmarks({ kind }: Settlement): readonly Landmark[] {
  return kind === "village" ? VILLAGE_LANDMARKS : TOWN_LANDMARKS;
}
