/** An aircraft that flies through smoke tears it open: half of it is dragged along, the rest is shoved out of the way. */

import { chance } from "../../core/chance.js";
import { HIGH_Z, LIFT_PER_HEIGHT } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { isGone, MAX_PUFFS, puffCount, puffs, smokeVersion } from "./puffs.js";

/** An aircraft's half span and a bit, world units. */
const WASH_R = 55;
/** Puffs between these shares of its height feel it. */
const LOWEST = 0.55;
const HIGHEST = 1.6;
/** How fast a puff takes up the motion, at the aircraft itself. */
const GRIP = 0.18;
/** A puff never washes out altogether. */
const MOST_WASHED = 0.85;
/** What has been pushed comes to rest sooner. */
const PUSHED_DRAG = 0.975;

const UNTOUCHED = 0;
const DRAGGED = 1;
const SHOVED = 2;

/** An aircraft at its drawn centre, now and a tick ago. */
export interface PassingAircraft extends Point {
  prevX: number;
  prevY: number;
}

/** Where the aircraft is, the way that it took in this tick, and its direction, of length 1. */
interface Way extends Point {
  atX: number;
  atY: number;
  ux: number;
  uy: number;
}

/**
 * What the aircraft does to a puff within reach. `nearness`: how near it came, 0 to 1; `side`: 1 to the right of its way,
 * -1 to the left.
 */
function push(i: number, way: Way, nearness: number, side: 1 | -1): void {
  const { caught, vx, vy } = puffs;
  if (caught[i] === UNTOUCHED) caught[i] = chance() < 0.5 ? DRAGGED : SHOVED;
  const along = caught[i] === DRAGGED ? 0.7 : 0.12;
  const aside = (caught[i] === DRAGGED ? 0.6 : 2.2) * side;
  const grip = GRIP * nearness;
  vx[i] += (along * way.x - aside * way.uy - vx[i]) * grip;
  vy[i] += (along * way.y + aside * way.ux - vy[i]) * grip;
  puffs.drag[i] = Math.min(PUSHED_DRAG, puffs.drag[i]);
  puffs.wash[i] = Math.min(MOST_WASHED, puffs.wash[i] + 0.1 * nearness);
}

/**
 * All smoke at an aircraft's height as it was a few ticks ago: its place among the puffs, and how far east and west it can
 * be touched. Nearly all of it is far from any one aircraft, which passes over it quickly.
 */
const high = {
  version: -1,
  height: 0,
  count: 0,
  place_k: new Int16Array(MAX_PUFFS),
  x_k: new Float32Array(MAX_PUFFS),
  reach_k: new Float32Array(MAX_PUFFS),
};
/** Smoke drifts no farther until it is gathered anew, world units. */
const DRIFT = 40;

function gatherSmoke(height: number): void {
  const { x, z, s0, s1 } = puffs;
  const lowest = LOWEST * HIGH_Z * height;
  const highest = HIGHEST * HIGH_Z * height;
  let count = 0;
  for (let i = 0, left = puffCount(); i < MAX_PUFFS && left > 0; i++) {
    if (isGone(i)) continue;
    left--;
    if (z[i] < lowest || z[i] > highest) continue;
    high.place_k[count] = i;
    high.x_k[count] = x[i];
    // No puff is wider than its two sizes together.
    high.reach_k[count++] = WASH_R + (s0[i] + s1[i]) / 2 + DRIFT;
  }
  high.count = count;
  high.height = height;
  high.version = smokeVersion;
}

/** One tick of an aircraft, `height` as a share of the flying height. */
export function jetWash(aircraft: Readonly<PassingAircraft>, height = 1): void {
  const { x: atX, y: atY } = aircraft;
  const x = atX - aircraft.prevX;
  const y = atY - aircraft.prevY;
  const speed = Math.sqrt(x * x + y * y);
  if (speed < 1) return;
  if (high.version !== smokeVersion || high.height !== height) gatherSmoke(height);
  const way = { atX, atY, x, y, ux: x / speed, uy: y / speed };
  const { count, x_k, reach_k, place_k } = high;
  for (let k = 0; k < count; k++) if (Math.abs(x_k[k] - atX) < reach_k[k]) meet(place_k[k], way);
}

/** The puff may be gone by now, or have made room for a young one. */
function meet(i: number, way: Way): void {
  const { t, s0, s1 } = puffs;
  if (isGone(i) || t[i] < puffs.noWash[i]) return;
  const younger = 1 - t[i] / puffs.life[i];
  const size = s0[i] + (s1[i] - s0[i]) * (1 - younger * younger);
  const reach = WASH_R + size / 2;
  const dx = puffs.x[i] - way.atX;
  const dy = puffs.y[i] - puffs.lift[i] - puffs.z[i] * LIFT_PER_HEIGHT - way.atY;
  const distance = Math.sqrt(dx * dx + dy * dy);
  if (distance > reach) return;
  push(i, way, 1 - distance / reach, dy * way.ux - dx * way.uy >= 0 ? 1 : -1);
}
