/** What the jet is drawn with while it rolls or loops. Points are px in its 255 px frame. */

import type { Texture } from "pixi.js";
import { BANK_ANGLES, HEADING_FRAMES } from "../../core/constants.js";
import type { Maneuver } from "../../core/jet/maneuver.js";
import { player } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import { type BankName, jetSprites } from "../../core/pictures/jet-sprites.js";
import { type JetFramePoints, Q71_SPRITE_DATA } from "../../core/pictures/sprite-registry.js";

export interface ManeuverFrame {
  texture: Texture;
  /** Nozzle x, y and nose x, y of a frame from the manoeuvre sheet. */
  points: readonly number[] | null;
  /** A regular frame's own points. */
  regularPoints: JetFramePoints | null;
  /** Left wingtip x, y and right wingtip x, y. */
  wings: readonly number[] | null;
  /** Drawn size: a loop's top is nearer the camera. */
  scale: number;
}

const ROLL_TURNS = 2;
const ROLL_STEP = 30;
const LOOP_STEP = 20;
/** The regular sheet ends at this bank. */
const MAX_REGULAR_BANK = 90;
/** The jet is drawn this much larger at the top of a loop. */
const LOOP_GROW = 0.35;

/** How far it has turned about its own axis, or pitched up, degrees. A roll starts and ends gently. */
function turnedAngle({ kind, t, dur }: Maneuver): number {
  const u = Math.min(1, t / dur);
  if (kind === "loop") return u * 360;
  return (u - Math.sin(2 * Math.PI * u) / (2 * Math.PI)) * 360 * ROLL_TURNS;
}

/** The sheet's name of a bank or a pitch: "+90", "-120". */
const signed = (angle: number): string => (angle < 0 ? String(angle) : `+${angle}`);

function regularBankName(bank: number): BankName {
  const digits = String(Math.abs(bank)).padStart(2, "0");
  return `${bank < 0 ? "-" : "+"}${digits}` as BankName;
}

/** One record, filled anew for each question. */
const shown: ManeuverFrame = {
  texture: undefined as unknown as Texture,
  points: null,
  regularPoints: null,
  wings: null,
  scale: 1,
};

function showRegular(bank: number): void {
  const name = regularBankName(clamp(bank, -MAX_REGULAR_BANK, MAX_REGULAR_BANK));
  shown.texture = jetSprites[name][player.currentFrame];
  shown.points = null;
  shown.regularPoints =
    Q71_SPRITE_DATA[BANK_ANGLES.indexOf(name) * HEADING_FRAMES + player.currentFrame] ?? null;
}

function showFromSheet(set: string): boolean {
  const texture = jetSprites.mv?.sets[set]?.[player.currentFrame];
  if (!texture) return false;
  shown.texture = texture;
  shown.points = jetSprites.mv?.points[set]?.[player.currentFrame] ?? null;
  shown.regularPoints = null;
  return true;
}

/** The sheet's name of a pitch or a bank in its own steps. */
const loopSet = (pitch: number): string => (pitch % 360 === 0 ? "bank+0" : `loop${pitch % 360}`);
/** Banks run from −150 to 180. */
const bankOf = (turned: number): number => ((((turned + 150) % 360) + 360) % 360) - 150;
const rollSet = (turned: number): string => `bank${signed(bankOf(turned))}`;

const tips = [0, 0, 0, 0];

/** The wingtips between the two pictures next to an angle: their vapour draws a curve, not the pictures' steps. */
function wingtips(setAt: (angle: number) => string, angle: number, step: number): readonly number[] | null {
  const wings = jetSprites.mv?.wings;
  const below = Math.floor(angle / step) * step;
  const from = wings?.[setAt(below)]?.[player.currentFrame];
  const to = wings?.[setAt(below + step)]?.[player.currentFrame];
  if (!from || !to) return null;
  const share = (angle - below) / step;
  for (let i = 0; i < tips.length; i++) tips[i] = from[i] + (to[i] - from[i]) * share;
  return tips;
}

function showLoop(angle: number): void {
  const pitch = (Math.round(angle / LOOP_STEP) * LOOP_STEP) % 360;
  if (pitch === 0 || !showFromSheet(`loop${pitch}`)) showRegular(0);
  shown.wings = wingtips(loopSet, angle, LOOP_STEP);
  shown.scale = 1 + (LOOP_GROW * (1 - Math.cos((angle * Math.PI) / 180))) / 2;
}

function showRoll(angle: number, side: 1 | -1): void {
  const bank = bankOf(side * Math.round(angle / ROLL_STEP) * ROLL_STEP);
  if (Math.abs(bank) <= MAX_REGULAR_BANK || !showFromSheet(`bank${signed(bank)}`)) showRegular(bank);
  shown.wings = wingtips(rollSet, side * angle, ROLL_STEP);
  shown.scale = 1;
}

/** The frame to draw now; null while the jet flies straight. The record is used again by the next call. */
export function maneuverFrame(): ManeuverFrame | null {
  const { maneuver } = player;
  if (!maneuver || jetSprites["+00"].length === 0) return null;
  const angle = turnedAngle(maneuver);
  if (maneuver.kind === "loop") showLoop(angle);
  else showRoll(angle, maneuver.kind === "rollL" ? 1 : -1);
  return shown;
}

/** The jet is drawn belly up. */
export function maneuverInverted(): boolean {
  if (!player.maneuver) return false;
  const angle = turnedAngle(player.maneuver) % 360;
  return angle > 90 && angle < 270;
}

/** The wingtips of the regular frame for a bank in steps of 30 degrees; null where none were measured. */
export function bankWings(bank: number, headingFrame: number): readonly number[] | null {
  return jetSprites.mv?.wings[`bank${signed(bank)}`]?.[headingFrame] ?? null;
}
