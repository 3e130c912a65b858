/** Cuts the jet's sheets into the one table of its pictures: banks, pitch, landing gear and manoeuvres. */

import type { Texture } from "pixi.js";
import { BANK_ANGLES, HEADING_FRAMES, JET_FRAME_PX } from "../core/constants.js";
import { type AssetFiles, loadPages } from "../core/pictures/asset-files.js";
import {
  type BankSets,
  type GearState,
  type HeadingFrames,
  jetSprites,
  type ManeuverSheet,
} from "../core/pictures/jet-sprites.js";
import { cutFrame, type PageRow } from "../core/pictures/sheet-frames.js";

interface PagedSheet {
  /** Side of the full frame, px. */
  frame: number;
  /**
   * How many numbered pictures the sheet is spread over; a row's first number picks one of them.
   */
  pages: number;
}
interface StateSheet extends PagedSheet {
  states: Record<string, PageRow[]>;
}
/**
 * The file holds rows still to be cut where the finished sheet holds frames, and may lack the
 * wings, so these two members are declared anew.
 */
interface ManeuverData extends PagedSheet, Omit<ManeuverSheet, "sets" | "wings"> {
  sets: Record<string, PageRow[]>;
  wings?: ManeuverSheet["wings"];
}

/** Frames in one row of the regular sheet. */
const SHEET_COLUMNS = 32;

/** The regular sheet: every bank in every heading, untrimmed, in the order of the atlas index. */
export function cutRegularSheet(picture: Texture): void {
  // The index runs through the headings of one bank, then goes on to the next bank. With 64
  // headings, slot 3 and heading 61 give 3 × 64 + 61 = 253, which is row 7, column 29 of 32.
  BANK_ANGLES.forEach((bank, slot) => {
    jetSprites[bank] = Array.from({ length: HEADING_FRAMES }, (_, heading) => {
      const index = slot * HEADING_FRAMES + heading;
      const x = (index % SHEET_COLUMNS) * JET_FRAME_PX;
      const y = Math.floor(index / SHEET_COLUMNS) * JET_FRAME_PX;
      return cutFrame(picture, x, y, JET_FRAME_PX, JET_FRAME_PX);
    });
  });
}

/**
 * The sheet stores frames without their empty margin. The trim offsets and the full side go along,
 * so that a trimmed frame still measures as the whole square and the jet does not jump between
 * frames.
 */
function cutRows(pages: Texture[], rows: readonly PageRow[], side: number): HeadingFrames {
  return rows.map(([page, x, y, w, h, trimX, trimY]) =>
    cutFrame(pages[page], x, y, w, h, { trimX, trimY, frameW: side, frameH: side }),
  );
}

/** "up+5": a gear state and the pitch in degrees, nose up positive. */
const PITCH_KEY = /^(up|half|down)([+-]\d+)$/;

export async function loadPitchedJet(files: AssetFiles): Promise<void> {
  const sheet = await files.data<StateSheet>("sprites/q71-pitch-data.json");
  const pages = await loadPages(files, sheet.pages, (page) => `sprites/q71-pitch-${page}.png`);
  const pitch: NonNullable<typeof jetSprites.pitch> = {};
  // Keys of another form are skipped without a word. The number is written anew, so "up+05" and
  // "up+5" both land under "+5", and the spread keeps the angles already gathered for that gear.
  for (const [key, rows] of Object.entries(sheet.states)) {
    const match = PITCH_KEY.exec(key);
    if (!match) continue;
    const gear = match[1] as GearState;
    const degrees = Number(match[2]);
    const angle = `${degrees > 0 ? "+" : "-"}${Math.abs(degrees)}`;
    pitch[gear] = { ...pitch[gear], [angle]: cutRows(pages, rows, sheet.frame) };
  }
  // Set only once each row is cut: if a file is missing or does not fit, the table stays as it
  // was.
  jetSprites.pitch = pitch;
}

export async function loadManeuverJet(files: AssetFiles): Promise<void> {
  const sheet = await files.data<ManeuverData>("sprites/q71-mv-data.json");
  const pages = await loadPages(files, sheet.pages, (page) => `sprites/q71-mv-${page}.png`);
  const sets = Object.entries(sheet.sets).map(
    ([name, rows]) => [name, cutRows(pages, rows, sheet.frame)] as const,
  );
  // Missing wings become an empty object, so that readers of `mv` need not check for them.
  jetSprites.mv = { sets: Object.fromEntries(sets), points: sheet.points, wings: sheet.wings ?? {} };
}

export async function loadGearJet(files: AssetFiles): Promise<void> {
  const sheet = await files.data<StateSheet>("sprites/q71-gear-data.json");
  const pages = await loadPages(files, sheet.pages, (page) => `sprites/q71-gear-${page}.png`);
  // The rows of one gear state are a flat list, bank after bank in the order of BANK_ANGLES. With
  // 64 headings, slot 1 takes frames 64 to 127; another order in the file would show the wrong
  // bank.
  const byBank = (rows: readonly PageRow[]): BankSets => {
    const frames = cutRows(pages, rows, sheet.frame);
    const banks = BANK_ANGLES.map(
      (bank, slot) => [bank, frames.slice(slot * HEADING_FRAMES, (slot + 1) * HEADING_FRAMES)] as const,
    );
    return Object.fromEntries(banks) as BankSets;
  };
  // Both states are cut before either is handed over, so a fault in one never leaves the jet with
  // half of its gear pictures.
  const [half, down] = [byBank(sheet.states.half), byBank(sheet.states.down)];
  jetSprites.gearHalf = half;
  jetSprites.gearDown = down;
}
