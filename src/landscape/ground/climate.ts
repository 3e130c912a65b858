/** The theatre's climate and season: deserts, highlands and dense forest, the same for every piece of land. */

import { fbm, seedFromString } from "./noise.js";
import { smooth } from "./smooth.js";

/** How dry and how cold a place is, 0 to 1 each. */
export interface Climate {
  arid: number;
  cold: number;
}

interface ClimateField {
  seed: number;
  /** The same climate everywhere. */
  force: Climate | null;
  /** A temperate land without deserts. */
  noArid: boolean;
}

/** Edges between which the aridity and the cold noise turn into `arid` and `cold`. */
const ARID = [0.1, 0.3] as const;
const COLD = [0.08, 0.28] as const;
/** Deserts and highlands are about this far across, world units. */
const ARID_SPAN = 95_000;
const COLD_SPAN = 115_000;

let field: ClimateField | null = null;

/** 0 summer, 1 autumn, 2 winter, 3 spring. */
export let SEASON = 0;

export function setSeason(season = 0): void {
  SEASON = season;
}

/** Sets the theatre's climate from a text, or fixes it everywhere; without a text there is none. */
export function setClimate(
  text: string | null,
  force: Partial<Climate> | null = null,
  { noArid = false } = {},
): void {
  field =
    text === null
      ? null
      : {
          seed: seedFromString(`${text}-climate`),
          force: force && { arid: force.arid ?? 0, cold: force.cold ?? 0 },
          noArid,
        };
}

export function climateOn(): boolean {
  return field !== null;
}

/** Fills and returns `out` with the climate at a world point. */
export function climateAt(x: number, y: number, out: Climate): Climate {
  if (!field || field.force) {
    out.arid = field?.force?.arid ?? 0;
    out.cold = field?.force?.cold ?? 0;
    return out;
  }
  const { seed, noArid } = field;
  out.arid = noArid ? 0 : smooth(...ARID, fbm(x / ARID_SPAN + 3.7, y / ARID_SPAN - 1.3, 3, seed + 1));
  // No snow on deserts.
  out.cold = smooth(...COLD, fbm(x / COLD_SPAN - 6.1, y / COLD_SPAN + 2.9, 3, seed + 2)) * (1 - out.arid);
  return out;
}

/** How dense the forest is at a world point, 0 to 1: long bands a few km wide, all running one way. */
export function forestSwathAt(x: number, y: number): number {
  if (!field || field.force) return 0;
  const { seed } = field;
  const direction = ((seed % 360) * Math.PI) / 180;
  const cos = Math.cos(direction);
  const sin = Math.sin(direction);
  const wx = x + 4000 * fbm(x / 22_000 + 1.7, y / 22_000, 2, seed + 41);
  const wy = y + 4000 * fbm(x / 22_000, y / 22_000 - 2.3, 2, seed + 42);
  const along = wx * cos + wy * sin;
  const across = -wx * sin + wy * cos;
  return smooth(0.2, 0.32, fbm(along / 9000, across / 3200, 2, seed + 43));
}
