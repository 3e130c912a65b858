/**
 * How a parish's farmland is parted into blocks between lanes: the ground's program works out the same lines (`fields.ts`),
 * so hedge trees and farmsteads stand where it paints hedges and yards. All lengths are world units.
 */

import type { Parish } from "./parishes.js";

export const BAND = 430;
export const COLUMN = 640;

/** A number from 0 to 1 for a lattice point: whole numbers are the same here and on every graphics card. */
export function farmHash(x: number, y: number, salt: number): number {
  let h = Math.imul(x, 0x9e3779b1) ^ Math.imul(y, 0x85ebca77) ^ Math.imul(salt, 0xc2b2ae3d);
  h = Math.imul(h ^ (h >>> 15), 0x2c1b3c6d);
  h = Math.imul(h ^ (h >>> 12), 0x297a2d39);
  return ((h ^ (h >>> 15)) >>> 8) / 16_777_216;
}

/** Each parish counts its blocks from a number of its own. */
export const NUMBERS = 16;

/** Farm lines and parish borders bend a little with the land. */
export function bend(u: number, v: number): [number, number] {
  return [
    64 * Math.sin(v / 1150 + 0.7) + 24 * Math.sin(v / 430),
    58 * Math.sin(u / 1310 + 2) + 20 * Math.sin(u / 390 + 1),
  ];
}

/** A point in noise units (local plus noise offset) to a parish's farm units, and back. */
export function toFarm(
  { x, y, turn, column, row }: Readonly<Parish>,
  gx: number,
  gy: number,
): [number, number] {
  const u = (gx - x) * Math.cos(turn) + (gy - y) * Math.sin(turn);
  const v = (gy - y) * Math.cos(turn) - (gx - x) * Math.sin(turn);
  const [du, dv] = bend(u, v);
  return [u + du + NUMBERS * column * COLUMN, v + dv + NUMBERS * row * BAND];
}
export function fromFarm(
  { x, y, turn, column, row }: Readonly<Parish>,
  a: number,
  b: number,
): [number, number] {
  const ownA = a - NUMBERS * column * COLUMN;
  const ownB = b - NUMBERS * row * BAND;
  let u = ownA;
  let v = ownB;
  for (let i = 0; i < 5; i++) {
    const [du, dv] = bend(u, v);
    u = ownA - du;
    v = ownB - dv;
  }
  return [x + u * Math.cos(turn) - v * Math.sin(turn), y + u * Math.sin(turn) + v * Math.cos(turn)];
}

/** The line between two bands, and between two blocks of one band. */
export const bandLine = (band: number): number => (band + 0.4 * farmHash(0, band, 1)) * BAND;
export const columnLine = (column: number, band: number): number =>
  (column + 0.55 * farmHash(column, band, 2)) * COLUMN;
/** A lane runs along some of the lines between bands; the others are hedges. */
export const hasLane = (band: number): boolean => farmHash(0, band, 3) < 0.6;
/** So are most of the lines between two blocks of a band: this is the western one. */
export const isHedged = (column: number, band: number): boolean => farmHash(column, band, 14) < 0.72;
/** Every so many blocks one has a farmstead at its southern lane. */
export const hasFarmstead = (column: number, band: number): boolean =>
  hasLane(band + 1) && farmHash(column, band, 4) < 0.42;
