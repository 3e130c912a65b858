/**
 * Lends the large arrays that terrain is made of. A piece takes sixty of them, most only for a moment: made anew each
 * time, they would have the garbage collector search the whole heap every few seconds, and hold up a frame for it.
 */

import type { WorkUnit } from "../core/time-sliced-job.js";

export type Grid = Float64Array | Float32Array | Int32Array | Uint32Array | Uint16Array | Uint8Array;

interface GridKind<T extends Grid> {
  readonly BYTES_PER_ELEMENT: number;
  new (buffer: ArrayBuffer, offset: number, length: number): T;
}

/** Sizes are rounded up to this many bytes, and a buffer may be so many times too large: pieces differ in size. */
const STEP = 1 << 14;
const SLACK = 1.5;
/** Bytes kept for the next piece at most. */
const MOST_SPARE = 96 << 20;

/** What was given back, the latest last. */
const spare: ArrayBuffer[] = [];
let spareBytes = 0;

/** The buffer that fits best; none when all are too small or far too large. */
function takeSpare(bytes: number): ArrayBuffer | null {
  let best = -1;
  let least = SLACK * bytes + STEP;
  for (let i = 0; i < spare.length; i++) {
    const { byteLength } = spare[i];
    if (byteLength < bytes || byteLength >= least) continue;
    best = i;
    least = byteLength;
  }
  if (best < 0) return null;
  const buffer = spare[best];
  spare[best] = spare[spare.length - 1];
  spare.pop();
  spareBytes -= buffer.byteLength;
  return buffer;
}

function newBuffer(bytes: number): ArrayBuffer {
  return new ArrayBuffer(Math.ceil(bytes / STEP) * STEP);
}

/** An array that still holds what its last borrower left in it. */
export function lendGrid<T extends Grid>(Kind: GridKind<T>, length: number): T {
  const bytes = length * Kind.BYTES_PER_ELEMENT;
  return new Kind(takeSpare(bytes) ?? newBuffer(bytes), 0, length);
}

/** An array of one value, filled in a unit of work of its own. */
export function* filledGrid<T extends Grid>(
  Kind: GridKind<T>,
  length: number,
  value = 0,
): Generator<WorkUnit, T, void> {
  const bytes = length * Kind.BYTES_PER_ELEMENT;
  const used = takeSpare(bytes);
  const grid = new Kind(used ?? newBuffer(bytes), 0, length);
  if (used || value !== 0) grid.fill(value);
  yield "go on";
  return grid;
}

/** Takes arrays back: nobody may read them any more. */
export function takeBack(...grids: (Grid | null | undefined)[]): void {
  for (const grid of grids) {
    if (!grid || grid.length === 0) continue;
    const buffer = grid.buffer as ArrayBuffer;
    if (spareBytes + buffer.byteLength > MOST_SPARE) continue;
    spare.push(buffer);
    spareBytes += buffer.byteLength;
  }
}
