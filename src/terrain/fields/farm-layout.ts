/**
 * How farmland is parted into blocks between lanes: the ground's program works out the same lines (`fields.ts`), so
 * hedge trees and farmsteads stand where it paints hedges and yards. All lengths are world units.
 */

export const BAND = 430;
export const COLUMN = 640;

/** A number from 0 to 1 for a lattice point: whole numbers are the same here and on every graphics card. */
export function farmHash(x: number, y: number, salt: number): number {
  let h = Math.imul(x, 0x9e3779b1) ^ Math.imul(y, 0x85ebca77) ^ Math.imul(salt, 0xc2b2ae3d);
  h = Math.imul(h ^ (h >>> 15), 0x2c1b3c6d);
  h = Math.imul(h ^ (h >>> 12), 0x297a2d39);
  return ((h ^ (h >>> 15)) >>> 8) / 16_777_216;
}

/** Farm lines bend a little with the land. */
function bend(u: number, v: number): [number, number] {
  return [
    64 * Math.sin(v / 1150 + 0.7) + 24 * Math.sin(v / 430),
    58 * Math.sin(u / 1310 + 2) + 20 * Math.sin(u / 390 + 1),
  ];
}

/** A point in noise units (local plus noise offset) to farm units, and back. */
export function toFarm(gx: number, gy: number): [number, number] {
  const u = (gx + gy) * Math.SQRT1_2;
  const v = (gy - gx) * Math.SQRT1_2;
  const [du, dv] = bend(u, v);
  return [u + du, v + dv];
}
export function fromFarm(a: number, b: number): [number, number] {
  let u = a;
  let v = b;
  for (let i = 0; i < 5; i++) {
    const [du, dv] = bend(u, v);
    u = a - du;
    v = b - dv;
  }
  return [(u - v) * Math.SQRT1_2, (u + v) * Math.SQRT1_2];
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
