/**
 * The places beside the roads of a piece's settlements. A city has tens of thousands, so they are kept as plain numbers:
 * the garbage collector would hold up a frame for as many records.
 */

import type { Settlement } from "../terrain-data.js";

/** A place on one side of a road inside a settlement. */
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
  /** Distance from the centre as a share of the radius. */
  t: number;
}

/** Slots are kept by their distance from the centre, in this many rings: no step has to sort them all. */
export const RINGS = 24;
/** Slots for which there is room from the start: a city's. */
const USUAL = 100_000;
/** Numbers of a slot. */
const STRIDE = 7;

export class Slots {
  private number_s = new Float64Array(STRIDE * USUAL);
  private count = 0;
  /** Each settlement's slots by ring, in the order in which they were found. */
  readonly rings = new Map<Settlement, number[][]>();
  private readonly slot: Slot = { x: 0, y: 0, nx: 0, ny: 0, hw: 0, front: 0, t: 0 };

  constructor(sites: readonly Settlement[]) {
    for (const site of sites)
      this.rings.set(
        site,
        Array.from({ length: RINGS }, () => []),
      );
  }

  add(site: Settlement, x: number, y: number, nx: number, ny: number, hw: number, front: number): void {
    if (STRIDE * (this.count + 1) > this.number_s.length) {
      const larger = new Float64Array(2 * this.number_s.length);
      larger.set(this.number_s);
      this.number_s = larger;
    }
    const { number_s } = this;
    const t = Math.sqrt((x - site.x) ** 2 + (y - site.y) ** 2) / site.r;
    const o = STRIDE * this.count;
    number_s[o] = x;
    number_s[o + 1] = y;
    number_s[o + 2] = nx;
    number_s[o + 3] = ny;
    number_s[o + 4] = hw;
    number_s[o + 5] = front;
    number_s[o + 6] = t;
    this.rings.get(site)![Math.floor(t * RINGS)].push(this.count++);
  }

  /** Every call fills the same record. */
  at(index: number): Readonly<Slot> {
    const { slot, number_s } = this;
    const o = STRIDE * index;
    slot.x = number_s[o];
    slot.y = number_s[o + 1];
    slot.nx = number_s[o + 2];
    slot.ny = number_s[o + 3];
    slot.hw = number_s[o + 4];
    slot.front = number_s[o + 5];
    slot.t = number_s[o + 6];
    return slot;
  }
}
