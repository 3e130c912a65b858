/** The town buildings: their sizes and the order of their picture frames. */

import { UNITS_PER_METRE } from "../core/constants.js";
import { clamp } from "../core/numbers.js";

/** Building frames are drawn at 9 px a metre. */
export const BUILDING_SCALE = UNITS_PER_METRE / 9;

export type RuinClass = "shack" | "house" | "row" | "block" | "tower";

/** Width along the street, depth back from it and height, metres, and the ruin it falls to. */
interface BuildingSize {
  w: number;
  d: number;
  h: number;
  cls: RuinClass;
}

export const BUILDING_TYPES = {
  office_tower: { w: 8, d: 8, h: 32, cls: "tower" },
  setback_tower: { w: 16, d: 16, h: 60, cls: "tower" },
  postwar_slab: { w: 16, d: 12, h: 50, cls: "tower" },
  prewar_apartment: { w: 16, d: 12, h: 41, cls: "tower" },
  department_store: { w: 16, d: 12.75, h: 23, cls: "block" },
  bank: { w: 12, d: 12, h: 10, cls: "block" },
  parking_garage: { w: 12, d: 12, h: 17, cls: "block" },
  tenement: { w: 8, d: 9.2, h: 23, cls: "tower" },
  corner_tenement: { w: 8.61, d: 13.2, h: 20, cls: "tower" },
  walkup: { w: 4, d: 9.37, h: 13, cls: "house" },
  brownstone: { w: 8, d: 8, h: 17, cls: "house" },
  corner_shop: { w: 8.85, d: 8.85, h: 7, cls: "house" },
  shop_row: { w: 12, d: 8.92, h: 5, cls: "row" },
  diner: { w: 8, d: 4, h: 5, cls: "house" },
  auto_garage: { w: 12, d: 8, h: 7, cls: "row" },
  church: { w: 8, d: 12, h: 16, cls: "row" },
  school: { w: 20, d: 12, h: 13, cls: "block" },
  fire_station: { w: 8, d: 8, h: 7, cls: "house" },
  theater: { w: 12, d: 8, h: 13, cls: "row" },
  shack: { w: 4.72, d: 4.26, h: 5, cls: "shack" },
  tavern: { w: 6.95, d: 6, h: 9, cls: "shack" },
  warehouse: { w: 6, d: 8, h: 5, cls: "shack" },
  boat_shed: { w: 5, d: 6, h: 4, cls: "shack" },
  watchtower: { w: 2.5, d: 2.84, h: 10, cls: "shack" },
} as const satisfies Record<string, BuildingSize>;

export type BuildingType = keyof typeof BUILDING_TYPES;

/** The footprint, metres, that each ruin's picture was made for. */
const RUIN_FOOTPRINT: Readonly<Record<RuinClass, { w: number; d: number }>> = {
  shack: { w: 6.95, d: 6 },
  house: { w: 8.85, d: 8.85 },
  row: { w: 12, d: 8 },
  block: { w: 16, d: 12.75 },
  tower: { w: 16, d: 12 },
};

/** The pictures' frame order: every type, then every ruin, 16 rotations each. */
export const BUILDING_KEYS: readonly string[] = [
  ...Object.keys(BUILDING_TYPES),
  ...Object.keys(RUIN_FOOTPRINT).map((ruin) => `d_${ruin}`),
];

/** How large a building's ruin is drawn, times `BUILDING_SCALE`. */
export function ruinScale(type: BuildingType): number {
  const { w, d, cls } = BUILDING_TYPES[type];
  const ruin = RUIN_FOOTPRINT[cls];
  return clamp(Math.sqrt((w * d) / (ruin.w * ruin.d)), 0.5, 1.4);
}
