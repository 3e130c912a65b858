/** The player's jet in every attitude. The asset load fills the one table in place; drawing picks from it. */

import type { Texture } from "pixi.js";
import type { BANK_ANGLES } from "../constants.js";

/** The 64 headings of one attitude, in the order of `SPRITE_ANGLES`. */
export type HeadingFrames = Texture[];
export type BankName = (typeof BANK_ANGLES)[number];
export type BankSets = Record<BankName, HeadingFrames>;
export type GearState = "up" | "half" | "down";

/** The rolls past 90 degrees and the loop. */
export interface ManeuverSheet {
  /** "bank+120" … "bank+180" and "loop20" … "loop340". */
  sets: Record<string, HeadingFrames>;
  /** By set and heading: nozzle x, y and nose x, y in the full frame, px. */
  points: Record<string, number[][]>;
  /** By set and heading: left wingtip x, y and right wingtip x, y; the regular banks are there too ("bank+0"). */
  wings: Record<string, (number[] | null)[]>;
}

export interface JetSprites extends BankSets {
  /** Wings level with the nose up ("+5") or down ("-5"). */
  pitch?: Partial<Record<GearState, Record<string, HeadingFrames>>>;
  mv?: ManeuverSheet;
  /** With gear, flaps and hook half or fully down. */
  gearHalf?: BankSets;
  gearDown?: BankSets;
}

export const jetSprites: JetSprites = {
  "-90": [],
  "-60": [],
  "-30": [],
  "+00": [],
  "+30": [],
  "+60": [],
  "+90": [],
};
