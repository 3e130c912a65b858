/** What the jet is drawn with while it rolls or loops. Points are px in its 255 px frame. */

import type { Texture } from "pixi.js";
import { BANK_ANGLES, HEADING_FRAMES } from "../../core/constants.js";
import { DEGREE } from "../../core/geometry.js";
import type { Maneuver } from "../../core/jet/maneuver.js";
import { player } from "../../core/jet/player.js";
import { clamp, lerp } from "../../core/numbers.js";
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

/** Degrees turned so far. A roll starts and ends gently. */
function turnedOf({ kind, t, dur }: Maneuver): number {
  const u = Math.min(1, t / dur);
  if (kind === "loop") return u * 360;
  return (u - Math.sin(2 * Math.PI * u) / (2 * Math.PI)) * 360 * ROLL_TURNS;
}

type Picture = Pick<ManeuverFrame, "texture" | "points" | "regularPoints">;

function regularPicture(bank: number): Picture {
  const slot = LEVEL_SLOT + clamp(bank, -MAX_REGULAR_BANK, MAX_REGULAR_BANK) / ROLL_STEP;
  return {
    texture: jetSprites[BANK_ANGLES[slot]][player.currentFrame],
    points: null,
    regularPoints: Q71_SPRITE_DATA[slot * HEADING_FRAMES + player.currentFrame] ?? null,
  };
}

function pictureFromSheet(set: string): Picture | null {
  const texture = jetSprites.mv?.sets[set]?.[player.currentFrame];
  if (!texture) return null;
  const points = jetSprites.mv?.points[set]?.[player.currentFrame] ?? null;
  return { texture, points, regularPoints: null };
}

/** The wingtips between the two pictures next to an angle: their vapour draws a curve, not the pictures' steps. */
function wingtipsAt(sets: readonly string[], angle: number): readonly number[] | null {
  const step = 360 / sets.length;
  const steps = Math.floor(angle / step);
  const wings = jetSprites.mv?.wings;
  const from = wings?.[setAfter(sets, steps)]?.[player.currentFrame];
  const to = wings?.[setAfter(sets, steps + 1)]?.[player.currentFrame];
  if (!from || !to) return null;
  return from.map((value, i) => lerp(value, to[i], (angle - steps * step) / step));
}

function loopFrame(turned: number): ManeuverFrame {
  const steps = Math.round(turned / LOOP_STEP);
  const isLevel = steps % LOOP_SETS.length === 0;
  return {
    turned,
    ...((isLevel ? null : pictureFromSheet(setAfter(LOOP_SETS, steps))) ?? regularPicture(0)),
    wings: wingtipsAt(LOOP_SETS, turned),
    scale: 1 + (LOOP_GROW * (1 - Math.cos(turned * DEGREE))) / 2,
  };
}

function rollFrame(turned: number, side: 1 | -1): ManeuverFrame {
  const steps = side * Math.round(turned / ROLL_STEP);
  const bank = bankOf(steps * ROLL_STEP);
  const isRegular = Math.abs(bank) <= MAX_REGULAR_BANK;
  return {
    turned,
    ...((isRegular ? null : pictureFromSheet(setAfter(ROLL_SETS, steps))) ?? regularPicture(bank)),
    wings: wingtipsAt(ROLL_SETS, side * turned),
    scale: 1,
  };
}

/** The frame to draw now; null while the jet flies straight. */
export function maneuverFrame(): ManeuverFrame | null {
  const { maneuver } = player;
  if (!maneuver || jetSprites["+00"].length === 0) return null;
  const turned = turnedOf(maneuver);
  return maneuver.kind === "loop" ? loopFrame(turned) : rollFrame(turned, maneuver.kind === "rollL" ? 1 : -1);
}

/** The jet is drawn belly up. */
export function maneuverInverted(): boolean {
  if (!player.maneuver) return false;
  const angle = turnedOf(player.maneuver) % 360;
  return angle > 90 && angle < 270;
}

/** The wingtips of the regular frame for a bank in steps of 30 degrees; null where none were measured. */
export function bankWings(bank: number, headingFrame: number): readonly number[] | null {
  return jetSprites.mv?.wings[`bank${signed(bank)}`]?.[headingFrame] ?? null;
}
