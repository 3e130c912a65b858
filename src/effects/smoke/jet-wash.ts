/** An aircraft that flies through smoke tears it open: half of it is dragged along, the rest is shoved out of the way. */

import { chance } from "../../core/chance.js";
import { HIGH_Z, LIFT_PER_HEIGHT } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { isGone, MAX_PUFFS, puffCount, puffs } from "./puffs.js";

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

/**
 * The way that the aircraft took in this tick, at which share of the flying height, its direction, of length 1, and how
 * near it came to a puff, 0 to 1.
 */
const way = { x: 0, y: 0, height: 1, ux: 0, uy: 0, nearness: 0 };

/** What the aircraft does to a puff within reach; `side`: 1 to the right of its way, -1 to the left. */
function push(i: number, side: 1 | -1): void {
  const { nearness } = way;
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

/** One tick of an aircraft, `height` as a share of the flying height. */
export function jetWash(aircraft: Readonly<PassingAircraft>, height = 1): void {
  way.height = height;
  pass(aircraft);
}

function pass(aircraft: Readonly<PassingAircraft>): void {
  const { x, y } = aircraft;
  const lowest = LOWEST * HIGH_Z * way.height;
  const highest = HIGHEST * HIGH_Z * way.height;
  way.x = x - aircraft.prevX;
  way.y = y - aircraft.prevY;
  const speed = Math.sqrt(way.x * way.x + way.y * way.y);
  if (speed < 1) return;
  way.ux = way.x / speed;
  way.uy = way.y / speed;
  for (let i = 0, left = puffCount(); i < MAX_PUFFS && left > 0; i++) {
    if (isGone(i)) continue;
    left--;
    const z = puffs.z[i];
    if (z < lowest || z > highest) continue;
    const dx = puffs.x[i] - x;
    // Most smoke is far away: no puff is wider than its two sizes together.
    if (Math.abs(dx) > WASH_R + (puffs.s0[i] + puffs.s1[i]) / 2) continue;
    if (puffs.t[i] < puffs.noWash[i]) continue;
    const younger = 1 - puffs.t[i] / puffs.life[i];
    const size = puffs.s0[i] + (puffs.s1[i] - puffs.s0[i]) * (1 - younger * younger);
    const reach = WASH_R + size / 2;
    const dy = puffs.y[i] - puffs.lift[i] - z * LIFT_PER_HEIGHT - y;
    const distanceSquared = dx * dx + dy * dy;
    if (distanceSquared > reach * reach) continue;
    way.nearness = 1 - Math.sqrt(distanceSquared) / reach;
    push(i, dy * way.ux - dx * way.uy >= 0 ? 1 : -1);
  }
}
