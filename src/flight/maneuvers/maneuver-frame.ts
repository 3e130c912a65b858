/** What the jet is drawn with while it rolls or loops. Points are px in its 255 px frame. */

import type { Texture } from "pixi.js";
import { BANK_ANGLES, HEADING_FRAMES } from "../../core/constants.js";
import type { Maneuver } from "../../core/jet/maneuver.js";
import { player } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import { jetSprites } from "../../core/pictures/jet-sprites.js";
import { type JetFramePoints, Q71_SPRITE_DATA } from "../../core/pictures/sprite-registry.js";

export interface ManeuverFrame {
  /** How far it has turned about its own axis, or pitched up, degrees. */
  turned: number;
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
const LEVEL_SLOT = BANK_ANGLES.indexOf("+00");
/** The regular sheet ends at this bank. */
const MAX_REGULAR_BANK = 90;
/** The jet is drawn this much larger at the top of a loop. */
const LOOP_GROW = 0.35;

/** The sheet's name of a bank or a pitch: "+90", "-120". */
const signed = (angle: number): string => (angle < 0 ? String(angle) : `+${angle}`);
/** Banks run from −150 to 180. */
const bankOf = (turned: number): number => ((((turned + 150) % 360) + 360) % 360) - 150;

/** The sheet's sets on the way once round, from level flight on. */
const LOOP_SETS = Array.from({ length: 360 / LOOP_STEP }, (_, step) =>
  step === 0 ? "bank+0" : `loop${step * LOOP_STEP}`,
);
const ROLL_SETS = Array.from(
  { length: 360 / ROLL_STEP },
  (_, step) => `bank${signed(bankOf(step * ROLL_STEP))}`,
);

/** The set after so many steps of a turn, either way round. */
function setAfter(sets: readonly string[], steps: number): string {
  return sets[((steps % sets.length) + sets.length) % sets.length];
}

/** One record, filled anew for each question. */
const shown: ManeuverFrame = {
  turned: 0,
  texture: undefined as unknown as Texture,
  points: null,
  regularPoints: null,
  wings: null,
  scale: 1,
};

/** A roll starts and ends gently. */
function findTurned({ kind, t, dur }: Maneuver): void {
  const u = Math.min(1, t / dur);
  shown.turned =
    kind === "loop" ? u * 360 : (u - Math.sin(2 * Math.PI * u) / (2 * Math.PI)) * 360 * ROLL_TURNS;
}

function showRegular(bank: number): void {
  const slot = LEVEL_SLOT + clamp(bank, -MAX_REGULAR_BANK, MAX_REGULAR_BANK) / ROLL_STEP;
  shown.texture = jetSprites[BANK_ANGLES[slot]][player.currentFrame];
  shown.points = null;
  shown.regularPoints = Q71_SPRITE_DATA[slot * HEADING_FRAMES + player.currentFrame] ?? null;
}

function showFromSheet(set: string): boolean {
  const texture = jetSprites.mv?.sets[set]?.[player.currentFrame];
  if (!texture) return false;
  shown.texture = texture;
  shown.points = jetSprites.mv?.points[set]?.[player.currentFrame] ?? null;
  shown.regularPoints = null;
  return true;
}

const tips = [0, 0, 0, 0];

/** The wingtips between the two pictures next to an angle: their vapour draws a curve, not the pictures' steps. */
function findWingtips(sets: readonly string[], side: 1 | -1): void {
  const step = 360 / sets.length;
  const angle = side * shown.turned;
  const steps = Math.floor(angle / step);
  const wings = jetSprites.mv?.wings;
  const from = wings?.[setAfter(sets, steps)]?.[player.currentFrame];
  const to = wings?.[setAfter(sets, steps + 1)]?.[player.currentFrame];
  shown.wings = null;
  if (!from || !to) return;
  const share = (angle - steps * step) / step;
  for (let i = 0; i < tips.length; i++) tips[i] = from[i] + (to[i] - from[i]) * share;
  shown.wings = tips;
}

function showLoop(): void {
  const steps = Math.round(shown.turned / LOOP_STEP);
  if (steps % LOOP_SETS.length === 0 || !showFromSheet(setAfter(LOOP_SETS, steps))) showRegular(0);
  findWingtips(LOOP_SETS, 1);
  shown.scale = 1 + (LOOP_GROW * (1 - Math.cos((shown.turned * Math.PI) / 180))) / 2;
}

function showRoll(side: 1 | -1): void {
  const steps = side * Math.round(shown.turned / ROLL_STEP);
  const bank = bankOf(steps * ROLL_STEP);
  if (Math.abs(bank) <= MAX_REGULAR_BANK || !showFromSheet(setAfter(ROLL_SETS, steps))) showRegular(bank);
  findWingtips(ROLL_SETS, side);
  shown.scale = 1;
}

/** The frame to draw now; null while the jet flies straight. The record is used again by the next call. */
export function maneuverFrame(): ManeuverFrame | null {
  const { maneuver } = player;
  if (!maneuver || jetSprites["+00"].length === 0) return null;
  findTurned(maneuver);
  if (maneuver.kind === "loop") showLoop();
  else showRoll(maneuver.kind === "rollL" ? 1 : -1);
  return shown;
}

/** The jet is drawn belly up. */
export function maneuverInverted(): boolean {
  if (!player.maneuver) return false;
  findTurned(player.maneuver);
  const angle = shown.turned % 360;
  return angle > 90 && angle < 270;
}

/** The wingtips of the regular frame for a bank in steps of 30 degrees; null where none were measured. */
export function bankWings(bank: number, headingFrame: number): readonly number[] | null {
  return jetSprites.mv?.wings[`bank${signed(bank)}`]?.[headingFrame] ?? null;
}
