/**
 * Lends the large arrays that the ground is made of. A piece takes sixty of them, most only for a moment, and asking
 * the system for as much memory each time would hold up a frame. So the game asks once for a reserve, behind the loading
 * screen, and shares it out itself.
 */

import type { WorkUnit } from "../core/time/time-sliced-job.js";

type Grid = Float64Array | Float32Array | Int32Array | Uint32Array | Uint16Array | Uint8Array;

interface GridKind<T extends Grid> {
  readonly BYTES_PER_ELEMENT: number;
  new (buffer: ArrayBuffer, offset: number, length: number): T;
}

/** A flight across a whole mainland needs no second one; the system only gives what is written to. */
const RESERVE = 320 << 20;
const NEXT_RESERVE = 64 << 20;
/** Every array begins at a multiple of this many bytes. */
const ALIGNMENT = 64;

/** Numbers filled in between two looks at the clock: the system clears memory that is written to for the first time. */
const FILLED_PER_UNIT = 1 << 14;

/** Free bytes of a reserve. */
interface Gap {
  buffer: ArrayBuffer;
  from: number;
  end: number;
}

const reserves: ArrayBuffer[] = [];
/** No two touch. */
const gaps: Gap[] = [];

function aligned(bytes: number): number {
  return Math.ceil(bytes / ALIGNMENT) * ALIGNMENT;
}

function addReserve(bytes: number): void {
  const usual = reserves.length === 0 ? RESERVE : NEXT_RESERVE;
  const buffer = new ArrayBuffer(Math.max(usual, bytes));
  reserves.push(buffer);
  gaps.push({ buffer, from: 0, end: buffer.byteLength });
}

/** The smallest gap that is large enough. */
function bestGap(bytes: number): number {
  let best = -1;
  let least = Infinity;
  for (let i = 0; i < gaps.length; i++) {
    const room = gaps[i].end - gaps[i].from;
    if (room < bytes || room >= least) continue;
    best = i;
    least = room;
  }
  return best;
}

/** An array that holds whatever its last borrower left there. */
export function lendGrid<T extends Grid>(Kind: GridKind<T>, length: number): T {
  const bytes = aligned(length * Kind.BYTES_PER_ELEMENT);
  let i = bestGap(bytes);
  if (i < 0) {
    addReserve(bytes);
    i = gaps.length - 1;
  }
  const gap = gaps[i];
  const offset = gap.from;
  gap.from += bytes;
  if (gap.from === gap.end) gaps.splice(i, 1);
  return new Kind(gap.buffer, offset, length);
}

/** An array of one value, filled a little at a time. */
export function* filledGrid<T extends Grid>(
  Kind: GridKind<T>,
  length: number,
  value = 0,
): Generator<WorkUnit, T, void> {
  const grid = lendGrid(Kind, length);
  for (let from = 0; from < length; from += FILLED_PER_UNIT) {
    grid.fill(value, from, from + FILLED_PER_UNIT);
    yield "go on";
  }
  return grid;
}

function takeOneBack({ buffer, byteOffset, byteLength }: Grid): void {
  const from = byteOffset;
  const end = byteOffset + aligned(byteLength);
  const before = gaps.findIndex((gap) => gap.buffer === buffer && gap.end === from);
  const after = gaps.findIndex((gap) => gap.buffer === buffer && gap.from === end);
  if (before >= 0 && after >= 0) {
    gaps[before].end = gaps[after].end;
    gaps.splice(after, 1);
  } else if (before >= 0) gaps[before].end = end;
  else if (after >= 0) gaps[after].from = from;
  else gaps.push({ buffer: buffer as ArrayBuffer, from, end });
}

/** Takes arrays back: nobody may read them any more. */
export function takeBack(...grids: (Grid | null | undefined)[]): void {
  for (const grid of grids) if (grid && grid.length > 0) takeOneBack(grid);
}

/** A new theatre: whatever the last one was built in is taken back, and the reserve stands ready. */
export function takeAllBack(): void {
  if (reserves.length === 0) addReserve(0);
  gaps.length = 0;
  for (const buffer of reserves) gaps.push({ buffer, from: 0, end: buffer.byteLength });
}

/** All that was ever asked for, for measurements. */
export function reservedBytes(): number {
  return reserves.reduce((sum, { byteLength }) => sum + byteLength, 0);
}
