/** Heavy fragments that a blast throws up: white-hot at first, black when they come down inside the shock's ring. */

import { between, chance } from "../../core/chance.js";
import { asShare, clamp } from "../../core/numbers.js";
import { ShortLived } from "../../core/short-lived.js";
import type { Blast } from "./blast-parts.js";

/** (x, y) is its map point, z its height. Lengths are world units, times ticks. */
export interface ShrapnelPiece {
  x: number;
  y: number;
  z: number;
  /** A tick ago. */
  px: number;
  py: number;
  pz: number;
  lift: number;
  vx: number;
  vy: number;
  vz: number;
  g: number;
  /** Its time in the air, and how much of it is over. */
  T: number;
  t: number;
  /** An index of `SHAPES`. */
  shape: number;
  rot: number;
  vr: number;
  /** Lighter or darker than the others, −1 to 1. */
  hue: number;
  /** Ticks since it came down; 0 in the air. */
  landed: number;
  /** It sinks where it comes down. */
  sea: boolean;
}

type Cells = readonly (readonly [x: number, y: number])[];

/** The pixels of which a piece consists: one, two in a row, a corner of three, three in a row. */
export const SHAPES: readonly Cells[] = [
  [[0, 0]],
  [
    [0, 0],
    [1, 0],
  ],
  [
    [0, 0],
    [1, 0],
    [0, 1],
  ],
  [
    [0, 0],
    [1, 0],
    [2, 0],
  ],
];
/** Below each of these draws a piece has the shape of the same place. */
const SHAPE_CHANCES = [0.7, 0.85, 0.95, 1] as const;

/** How long a landed piece lies, ticks. */
export const LYING_TICKS = 50;
/** How high the highest fly from a blast of strength 1. */
const APEX = 250;
/** Final radius of the shock's ring at strength 1, and the share of it that the farthest pieces reach. */
const RING = 260;
const REACH = 0.4;
/** Most pieces fall nearly straight back down. */
const REACH_BIAS = 2.2;

export const shrapnel = new ShortLived<ShrapnelPiece>();

/** 20 pieces of a small bomb, 50 of a large one. */
function usualCount(strength: number): number {
  return Math.round(10 + 15 * asShare((strength - 0.35) / 1.85));
}

function drawShape(): number {
  const draw = chance();
  let shape = 0;
  while (draw >= SHAPE_CHANCES[shape]) shape++;
  return shape;
}

function throwPiece({ x, y, lift, strength, k, onWater }: Blast): void {
  const T = between(120, 180);
  const apex = APEX * k * between(0.45, 1);
  const reach = RING * strength * REACH * chance() ** REACH_BIAS;
  const angle = between(0, 2 * Math.PI);
  const start = between(0, 10) * k;
  const shape = drawShape();
  // Up to the apex in half its time, and back down in the other half.
  const g = (8 * apex) / T ** 2;
  const turns = between(3, 5) * (chance() < 0.5 ? -1 : 1);
  const fromX = x + Math.cos(angle) * start;
  const fromY = y + Math.sin(angle) * start;
  shrapnel.add({
    x: fromX,
    px: fromX,
    y: fromY,
    py: fromY,
    z: 2,
    pz: 2,
    lift,
    vx: (Math.cos(angle) * reach) / T,
    vy: (Math.sin(angle) * reach) / T,
    vz: (g * T) / 2,
    g,
    T,
    t: 0,
    shape,
    rot: between(0, 2 * Math.PI),
    vr: shape === 0 ? 0 : (turns * 2 * Math.PI) / T,
    hue: between(-1, 1),
    landed: 0,
    sea: onWater,
  });
}

/** `count` is doubled; without one the strength decides. */
export function throwShrapnel(blast: Blast, count = usualCount(blast.strength)): void {
  for (let left = 2 * count; left > 0; left--) throwPiece(blast);
}

function movePiece(piece: ShrapnelPiece): boolean {
  piece.px = piece.x;
  piece.py = piece.y;
  piece.pz = piece.z;
  if (piece.landed > 0) return ++piece.landed <= LYING_TICKS;
  piece.t++;
  piece.x += piece.vx;
  piece.y += piece.vy;
  piece.z += piece.vz;
  piece.vz -= piece.g;
  piece.rot += piece.vr;
  if (piece.z > 0 || piece.vz >= 0) return true;
  piece.z = 0;
  piece.landed = 1;
  return !piece.sea;
}

export function updateShrapnel(): void {
  shrapnel.advance(movePiece);
}

/** White-hot, yellow, orange, dark red, black: by the share of the flight that is over. */
const COOLING: readonly (readonly [at: number, red: number, green: number, blue: number])[] = [
  [0, 255, 250, 215],
  [0.15, 255, 214, 90],
  [0.5, 240, 90, 25],
  [0.72, 150, 40, 20],
  [1, 48, 46, 44],
];
/** How much lighter or darker a piece can be than the others, of 255. */
const HUE_SPREAD = 12;

/** The colour of a piece: it cools in flight, and is black once it has landed. */
export function shrapColour({ landed, t, T, hue }: Readonly<ShrapnelPiece>): number {
  const u = landed ? 1 : Math.min(1, t / T);
  let i = 1;
  while (i < COOLING.length - 1 && u > COOLING[i][0]) i++;
  const from = COOLING[i - 1];
  const to = COOLING[i];
  const share = asShare((u - from[0]) / (to[0] - from[0]));
  let colour = 0;
  for (let channel = 1; channel <= 3; channel++) {
    const level = from[channel] + (to[channel] - from[channel]) * share + HUE_SPREAD * hue;
    colour = (colour << 8) | clamp(Math.round(level), 0, 255);
  }
  return colour;
}
