/**
 * The foam a hull leaves behind it for kilometres: rows of stamps laid by distance, which spread and fade with the
 * way the hull has gone since. The rows lie in rings of plain numbers, so that a wake never makes anything anew.
 */

import { chance } from "../../core/chance.js";
import { type Pose, radians } from "../../core/geometry.js";

/** The stamps of a row, as shares of the wake's half width; the first two are the bright middle. */
export const LANES: readonly (readonly [from: number, to: number])[] = [
  [-0.18, 0],
  [0, 0.18],
  [-1, -0.62],
  [-0.62, -0.22],
  [0.22, 0.62],
  [0.62, 1],
];
export const MIDDLE_LANES = 2;

/** A wake of this length has every measure below; others are scaled. World units. */
const LENGTH = 12_600;
const STEP = 28;
const MIN_STEP = 14;
const MAX_AGE = 18_000;
const JITTER = 10;

/** Numbers per row: its point, its starboard direction, and when it was laid by odometer and by clock. */
export const ROW = { x: 0, y: 1, rightX: 2, rightY: 3, odo: 4, t: 5, size: 6 } as const;
/** Numbers per stamp: its own offset, its place across the wake, its size factor and its turn in radians. */
export const STAMP = { dx: 0, dy: 1, lane: 2, scale: 3, turn: 4, size: 5 } as const;

export interface LongWake {
  /** Size against the full wake. */
  k: number;
  /** World units: how long it is and how far its rows lie apart. */
  length: number;
  step: number;
  /** Ticks of its clock, which runs only while the hull stands still. */
  maxAge: number;
  tick: number;
  /** Way travelled, and where the next row is due, world units. */
  odo: number;
  next: number;
  /** Rings of rows, the oldest at `first`. */
  rows: Float64Array;
  stamps: Float32Array;
  capacity: number;
  first: number;
  count: number;
}

export function newWake(length = LENGTH): LongWake {
  const k = length / LENGTH;
  const step = Math.max(MIN_STEP, STEP * k);
  const capacity = Math.ceil(length / step) + 2;
  return {
    k,
    length,
    step,
    maxAge: MAX_AGE * k,
    tick: 0,
    odo: 0,
    next: 0,
    rows: new Float64Array(capacity * ROW.size),
    stamps: new Float32Array(capacity * LANES.length * STAMP.size),
    capacity,
    first: 0,
    count: 0,
  };
}

/** Lays one row across the wake where the stern was when its way was as long as `odo` says. */
export function addWakeRow(wake: LongWake, stern: Readonly<Pose>): void {
  if (wake.count === wake.capacity) dropOldest(wake);
  const slot = (wake.first + wake.count) % wake.capacity;
  wake.count++;
  const { rows, stamps, k } = wake;
  const turn = radians(stern.heading);
  const row = slot * ROW.size;
  rows[row + ROW.x] = stern.x;
  rows[row + ROW.y] = stern.y;
  rows[row + ROW.rightX] = Math.cos(turn);
  rows[row + ROW.rightY] = Math.sin(turn);
  rows[row + ROW.odo] = wake.odo;
  rows[row + ROW.t] = wake.tick;
  for (let lane = 0; lane < LANES.length; lane++) {
    const stamp = (slot * LANES.length + lane) * STAMP.size;
    const from = LANES[lane][0];
    const to = LANES[lane][1];
    stamps[stamp + STAMP.dx] = (chance() - 0.5) * JITTER * k;
    stamps[stamp + STAMP.dy] = (chance() - 0.5) * JITTER * k;
    stamps[stamp + STAMP.lane] = from + (to - from) * chance();
    stamps[stamp + STAMP.scale] = 0.75 + 0.5 * chance();
    stamps[stamp + STAMP.turn] = 2 * Math.PI * chance();
  }
}

function dropOldest(wake: LongWake): void {
  wake.first = (wake.first + 1) % wake.capacity;
  wake.count--;
}

/** Drops the rows that lie too far behind or have faded. */
export function ageWake(wake: LongWake): void {
  while (wake.count > 0) {
    const row = wake.first * ROW.size;
    const behind = wake.odo - wake.rows[row + ROW.odo];
    const age = wake.tick - wake.rows[row + ROW.t];
    if (behind <= wake.length && age <= wake.maxAge) return;
    dropOldest(wake);
  }
}

/** The stern has moved on, and `odo` with it. */
export function advanceWake(wake: LongWake, stern: Readonly<Pose>): void {
  if (wake.odo >= wake.next) {
    addWakeRow(wake, stern);
    wake.next += wake.step;
  }
  ageWake(wake);
}

/**
 * Lays the whole wake at once, as if the hull had come all the way: `layRow` lays the row of `behind` world units
 * back along the track.
 */
export function layWakeBack(wake: LongWake, layRow: (behind: number) => void): void {
  wake.count = 0;
  wake.next = 0;
  for (let behind = wake.length; behind > 0; behind -= wake.step) {
    wake.odo = -behind;
    layRow(behind);
  }
  wake.odo = 0;
}
