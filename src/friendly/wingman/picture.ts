/** Which of the jet's pictures shows her: she flies the player's type. */

import {
  BANK_ANGLES,
  HEADING_FRAMES,
  JET_FLIGHT_SCALE,
  JET_FRAME_PX,
  UNSQUASH,
} from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import type { BankName } from "../../core/pictures/jet-sprites.js";
import { type JetFramePoints, Q71_SPRITE_DATA } from "../../core/pictures/sprite-registry.js";

const BANK_STEP = 30;
const MOST_BANK = 60;
const LEVEL = BANK_ANGLES.indexOf("+00");
const MIDDLE = JET_FRAME_PX / 2;

/** The bank that her picture shows, degrees. */
export function shownBank(bank: number): number {
  return Math.round(clamp(bank, -MOST_BANK, MOST_BANK) / BANK_STEP) * BANK_STEP;
}

export function bankName(bank: number): BankName {
  return BANK_ANGLES[LEVEL + shownBank(bank) / BANK_STEP];
}

/** Where the nozzle is in her picture. */
export function framePoints(bank: number, frame: number): JetFramePoints | undefined {
  return Q71_SPRITE_DATA[(LEVEL + shownBank(bank) / BANK_STEP) * HEADING_FRAMES + frame];
}

/** The map point at which a pixel of a picture is drawn, `at` being the picture's middle. */
export function drawnAt(at: Readonly<Point>, column: number, row: number): Point {
  return {
    x: at.x + (column - MIDDLE) * JET_FLIGHT_SCALE,
    y: at.y + (row - MIDDLE) * JET_FLIGHT_SCALE * UNSQUASH,
  };
}
