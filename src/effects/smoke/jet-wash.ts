/** An aircraft that flies through smoke tears it open: half of it is dragged along, the rest is shoved out of the way. */

import { chance } from "../../core/chance.js";
import { LIFT_PER_HEIGHT } from "../../core/constants.js";
import { NO_PUFF, nextPuff, oldestPuff, puffs } from "./puffs.js";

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

/** What an aircraft at (x, y) does to a puff within reach, `nearness` 0 to 1; (ux, uy) is its course. */
function push(
  i: number,
  nearness: number,
  side: number,
  ux: number,
  uy: number,
  vx: number,
  vy: number,
): void {
  const { caught } = puffs;
  if (caught[i] === UNTOUCHED) caught[i] = chance() < 0.5 ? DRAGGED : SHOVED;
  const along = caught[i] === DRAGGED ? 0.7 : 0.12;
  const aside = (caught[i] === DRAGGED ? 0.6 : 2.2) * side;
  const grip = GRIP * nearness;
  puffs.vx[i] += (along * vx - aside * uy - puffs.vx[i]) * grip;
  puffs.vy[i] += (along * vy + aside * ux - puffs.vy[i]) * grip;
  puffs.drag[i] = Math.min(PUSHED_DRAG, puffs.drag[i]);
  puffs.wash[i] = Math.min(MOST_WASHED, puffs.wash[i] + 0.1 * nearness);
}

/** One tick of an aircraft drawn with its centre at (x, y), at height `z`, that moved by (vx, vy). */
export function jetWash(x: number, y: number, z: number, vx: number, vy: number): void {
  const speed = Math.hypot(vx, vy);
  if (speed < 1) return;
  const ux = vx / speed;
  const uy = vy / speed;
  for (let i = oldestPuff(); i !== NO_PUFF; i = nextPuff(i)) {
    const height = puffs.z[i];
    if (height < LOWEST * z || height > HIGHEST * z || puffs.t[i] < puffs.noWash[i]) continue;
    const younger = 1 - puffs.t[i] / puffs.life[i];
    const size = puffs.s0[i] + (puffs.s1[i] - puffs.s0[i]) * (1 - younger * younger);
    const reach = WASH_R + size / 2;
    const dx = puffs.x[i] - x;
    if (Math.abs(dx) > reach) continue;
    const dy = puffs.y[i] - puffs.lift[i] - height * LIFT_PER_HEIGHT - y;
    const distanceSquared = dx * dx + dy * dy;
    if (distanceSquared > reach * reach) continue;
    const side = dy * ux - dx * uy >= 0 ? 1 : -1;
    push(i, 1 - Math.sqrt(distanceSquared) / reach, side, ux, uy, vx, vy);
  }
}
