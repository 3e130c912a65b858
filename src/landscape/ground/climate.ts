/** The theatre's climate and season: deserts, highlands and dense forest, the same for every piece of land. */

import { FbmField, seedFromString } from "./noise.js";
import { smooth } from "./smooth.js";

/** How dry and how cold a place is, 0 to 1 each. */
export interface Climate {
  arid: number;
  cold: number;
}

interface ClimateField {
  arid: FbmField;
  cold: FbmField;
  /** The forest's bands, the direction they run in, and what bends them. */
  forest: FbmField;
  cos: number;
  sin: number;
  bendX: FbmField;
  bendY: FbmField;
  /** The same climate everywhere. */
  force: Climate | null;
  /** A temperate land without deserts. */
  noArid: boolean;
}

/** Edges between which the aridity and the cold noise turn into `arid` and `cold`. */
const ARID_FROM = 0.1;
const ARID_TO = 0.3;
const COLD_FROM = 0.08;
const COLD_TO = 0.28;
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
  field = null;
  if (text === null) return;
  const seed = seedFromString(`${text}-climate`);
  const direction = ((seed % 360) * Math.PI) / 180;
  field = {
    arid: new FbmField(3, seed + 1),
    cold: new FbmField(3, seed + 2),
    forest: new FbmField(2, seed + 43),
    cos: Math.cos(direction),
    sin: Math.sin(direction),
    bendX: new FbmField(2, seed + 41),
    bendY: new FbmField(2, seed + 42),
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
  out.arid = field.noArid
    ? 0
    : smooth(ARID_FROM, ARID_TO, field.arid.at(x / ARID_SPAN + 3.7, y / ARID_SPAN - 1.3));
  // No snow on deserts.
  out.cold =
    smooth(COLD_FROM, COLD_TO, field.cold.at(x / COLD_SPAN - 6.1, y / COLD_SPAN + 2.9)) * (1 - out.arid);
  return out;
}

/** How dense the forest is at a world point, 0 to 1: long bands a few km wide, all running one way. */
export function forestSwathAt(x: number, y: number): number {
  if (!field || field.force) return 0;
  const { forest, cos, sin, bendX, bendY } = field;
  const wx = x + 4000 * bendX.at(x / 22_000 + 1.7, y / 22_000);
  const wy = y + 4000 * bendY.at(x / 22_000, y / 22_000 - 2.3);
  const along = wx * cos + wy * sin;
  const across = -wx * sin + wy * cos;
  return smooth(0.2, 0.32, forest.at(along / 9000, across / 3200));
}
