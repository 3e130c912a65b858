/** The drones' pictures: every heading at a few banks, and pitched for the canyon. */

import type { Texture } from "pixi.js";
import { AIRCRAFT_SCALE, UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import {
  type AtlasFrame,
  type AtlasRow,
  type BankedAtlas,
  bankedAtlas,
  frameForCompass,
} from "../../core/pictures/heading-atlas.js";

const BANK_STEP = 30;
const MOST_BANK = 60;

let level: BankedAtlas | null = null;
let pitched: BankedAtlas | null = null;
/** Where its one engine ends, from the model's point, px of each picture. */
let nozzles: Record<string, Point[]> = {};

/** A row goes on with the ends of the left and the right nozzle: the flame comes out between them. */
function nozzleOf([, , , , , , , , x, y, leftX, leftY, rightX, rightY]: AtlasRow): Point {
  return { x: (leftX + rightX) / 2 - x, y: (leftY + rightY) / 2 - y };
}

/** `sprites/fq42-data.json`. */
export function initUavSprites(page: Texture | null, data: unknown): void {
  if (!page) return;
  level = bankedAtlas(page, data);
  const { banks } = data as { banks: Record<string, AtlasRow[]> };
  nozzles = Object.fromEntries(Object.entries(banks).map(([bank, rows]) => [bank, rows.map(nozzleOf)]));
}

/** `sprites/fq42-pitch-data.json`. */
export function initUavPitchSprites(page: Texture | null, data: unknown): void {
  if (page && data) pitched = bankedAtlas(page, data);
}

/** The sheet counts a bank to the right as positive, the drones one to the left. */
function bankName(bank: number): string {
  return String(clamp(Math.round(-bank / BANK_STEP) * BANK_STEP, -MOST_BANK, MOST_BANK) + 0);
}

export function dronePicture(heading: number, bank: number, pitch = 0): AtlasFrame | null {
  if (!level) return null;
  const frame = frameForCompass(heading, level.headings);
  const name = bankName(bank);
  if (pitch !== 0 && name === "0" && pitched) return pitched.banks[pitch > 0 ? "+5" : "-5"][frame];
  return level.banks[name][frame];
}

/** On the map, from the drone's point. */
export function droneNozzle(heading: number, bank: number): Point | null {
  if (!level) return null;
  const { x, y } = nozzles[bankName(bank)][frameForCompass(heading, level.headings)];
  return { x: x * AIRCRAFT_SCALE, y: y * AIRCRAFT_SCALE * UNSQUASH };
}
