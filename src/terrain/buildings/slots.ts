/**
 * The places beside the roads of a piece's settlements, one piece's at a time. A city has tens of thousands, so they are
 * kept as plain numbers.
 */

import { longer } from "../../core/longer.js";
import type { Work } from "../../core/time/time-sliced-job.js";
import type { Settlement } from "../terrain-data.js";

/** A place on one side of a road. */
export interface Slot {
  x: number;
  y: number;
  /** Away from the road. */
  nx: number;
  ny: number;
  /** The road's half width. */
  hw: number;
  /** The picture whose front faces the road; −1 in a town where none does closely enough. */
  front: number;
}

/** One inside a settlement. */
export interface TownSlot extends Slot {
  /** Distance from the centre as a share of the radius. */
  t: number;
}

/** Slots are sorted by their distance from the centre into this many rings of each settlement. */
export const RINGS = 24;
/** Slots for which there is room from the start: a city's. */
const USUAL = 100_000;
/** Slots sorted between two looks at the clock. */
const SORTED_PER_UNIT = 4096;
/** Numbers of a slot. */
const STRIDE = 7;

let number_s = new Float64Array(STRIDE * USUAL);
/** Each slot's ring, counted through all settlements; then the slots ring after ring, and where each ring begins. */
let ring_s = new Uint16Array(USUAL);
let sorted_i = new Int32Array(USUAL);
let start_r = new Int32Array(1);
let count = 0;

export function forgetSlots(): void {
  count = 0;
}

/** Adds a place beside a road in a settlement, `place` being the settlement's own place in the piece's list. */
export function addSlot(site: Settlement, place: number, { x, y, nx, ny, hw, front }: Readonly<Slot>): void {
  if (count === ring_s.length) {
    number_s = longer(number_s);
    ring_s = longer(ring_s);
  }
  const t = Math.sqrt((x - site.x) ** 2 + (y - site.y) ** 2) / site.r;
  const o = STRIDE * count;
  number_s[o] = x;
  number_s[o + 1] = y;
  number_s[o + 2] = nx;
  number_s[o + 3] = ny;
  number_s[o + 4] = hw;
  number_s[o + 5] = front;
  number_s[o + 6] = t;
  ring_s[count++] = place * RINGS + Math.floor(t * RINGS);
}

/** Sorts the slots of so many settlements into their rings, each in the order in which they were found. */
export function* sortSlots(settlements: number): Work {
  const rings = settlements * RINGS;
  if (start_r.length <= rings + 1) start_r = new Int32Array(rings + 2);
  if (sorted_i.length < count) sorted_i = new Int32Array(ring_s.length);
  start_r.fill(0);
  // Counted one ring further on: while they are sorted in, each ring's start moves up to the next one's.
  for (let s = 0; s < count; s++) {
    start_r[ring_s[s] + 2]++;
    if (s % SORTED_PER_UNIT === 0) yield "go on";
  }
  for (let r = 2; r < start_r.length; r++) start_r[r] += start_r[r - 1];
  for (let s = 0; s < count; s++) {
    sorted_i[start_r[ring_s[s] + 1]++] = s;
    if (s % SORTED_PER_UNIT === 0) yield "go on";
  }
}

export function slotsInRing(ring: number): number {
  return start_r[ring + 1] - start_r[ring];
}

/** A ring's slot by its place there. */
export function slotInRing(ring: number, place: number): TownSlot {
  const o = STRIDE * sorted_i[start_r[ring] + place];
  return {
    x: number_s[o],
    y: number_s[o + 1],
    nx: number_s[o + 2],
    ny: number_s[o + 3],
    hw: number_s[o + 4],
    front: number_s[o + 5],
    t: number_s[o + 6],
  };
}
