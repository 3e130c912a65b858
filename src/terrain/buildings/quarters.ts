/**
 * A town's quarters: each has its own kind of house. What a building is, how large its ground and how much it bears stay
 * as they are; only the picture changes, and its tone.
 */

import { SEASON, WINTER } from "../../landscape/ground/climate.js";
import type { BuildingType } from "../building-types.js";
import { farmHash } from "../fields/farm-layout.js";
import type { Settlement } from "../terrain-data.js";

export type Quarter = "old" | "garden" | "works" | "pale";

/** Side of a quarter, world units; each row is shifted. The ground's program uses the same ones (`roads.ts`). */
export const QUARTER = 820;

export function quarterAt({ x, y, angle, kind, r }: Settlement, px: number, py: number): Quarter {
  if (kind === "village") return "garden";
  const dx = px - x;
  const dy = py - y;
  const t = Math.hypot(dx, dy) / r;
  if (t < (kind === "city" ? 0.22 : 0.24)) return "old";
  const c = Math.cos(angle);
  const s = Math.sin(angle);
  const row = Math.floor((c * dy - s * dx) / QUARTER);
  const column = Math.floor((c * dx + s * dy) / QUARTER + 0.5 * farmHash(row, 0, 31));
  const luck = farmHash(column, row, 32);
  if (t > 0.72 && luck < 0.8) return "garden";
  return luck < 0.42 ? "garden" : luck < 0.6 ? "works" : luck < 0.8 ? "pale" : "old";
}

type Dress = readonly [type: BuildingType, scale: number, chance: number];
/**
 * Any bomb brings down the small house that it hits, whatever its kind; blocks and towers bear more. So these always look
 * like what they are, and nothing small passes for one.
 */
const DRESSES: Readonly<Record<Quarter, Partial<Record<BuildingType, readonly Dress[]>>>> = {
  // Tall red brick, wall to wall.
  old: {
    corner_shop: [["brownstone", 1.08, 0.75]],
  },
  // Small houses under steep roofs.
  garden: {
    brownstone: [["tavern", 1.17, 0.94]],
    corner_shop: [
      ["tavern", 1.26, 0.78],
      ["warehouse", 1.3, 0.14],
    ],
    shop_row: [
      ["tavern", 1.4, 0.35],
      ["auto_garage", 0.98, 0.45],
    ],
    walkup: [["boat_shed", 0.9, 0.7]],
    diner: [["shack", 0.95, 0.6]],
  },
  // Sheds and halls.
  works: {
    brownstone: [
      ["warehouse", 1.28, 0.7],
      ["auto_garage", 0.68, 0.3],
    ],
    corner_shop: [
      ["warehouse", 1.4, 0.55],
      ["auto_garage", 0.74, 0.3],
    ],
    shop_row: [["auto_garage", 1, 0.85]],
  },
  // Public buildings and shops in stone.
  pale: {
    brownstone: [
      ["theater", 0.67, 0.45],
      ["fire_station", 1, 0.15],
    ],
    corner_shop: [["theater", 0.74, 0.35]],
    shop_row: [["theater", 1, 0.45]],
  },
};

/** Brick, plaster and slate: multiplied over the picture. */
const TONES: Readonly<Record<Quarter, readonly number[]>> = {
  old: [0xffffff, 0xffeedd, 0xe8dcd2, 0xf4e2cc],
  garden: [0xffffff, 0xfff0c8, 0xd2d8de, 0xe4dcc8, 0xdcc4a4, 0xc4c8c4],
  works: [0xe4e8ee, 0xd8dce0, 0xf0ece4, 0xdccfc0],
  pale: [0xffffff, 0xfff8ec, 0xf4f6fa, 0xece4d4],
};

export interface Look {
  type: BuildingType;
  scale: number;
  tint: number;
}

/** Beside its neighbour, up to this far, a quarter has some of that one's houses, world units. */
const MINGLING = 130;

export function lookOf(site: Settlement | undefined, type: BuildingType, x: number, y: number): Look {
  const astray = (salt: number): number => MINGLING * (2 * farmHash(Math.round(x), Math.round(y), salt) - 1);
  const quarter = site ? quarterAt(site, x + astray(35), y + astray(36)) : "garden";
  const luck = farmHash(Math.round(x), Math.round(y), 33);
  const tones = TONES[quarter];
  const tone = tones[Math.floor(farmHash(Math.round(x), Math.round(y), 34) * tones.length)];
  // Snow stays white.
  const tint = SEASON === WINTER ? 0xffffff : tone;
  let left = luck;
  for (const [shown, scale, chance] of DRESSES[quarter][type] ?? []) {
    if (left < chance) return { type: shown, scale, tint };
    left -= chance;
  }
  return { type, scale: 1, tint };
}
