/**
 * The soft puffs of which all smoke, steam, spray and fire in the world is made. Thousands live at a time, so each
 * property is one array over all of them, and a chain links the living from the oldest to the newest: the oldest makes
 * room for a new one without any other being touched. Who needs no order goes through all places instead, which is
 * quicker, and asks `isGone`.
 */

import { between, chance } from "../../core/chance.js";
import type { NewPuff } from "../effect-options.js";
import { feelWind } from "./wind.js";

export const MAX_PUFFS = 5000;
/** The end of a chain. */
export const NO_PUFF = -1;
/** The different pictures that a puff can have. */
const PICTURES = 64;
/** A puff feels the wind anew every this many ticks, not all at once: the field changes slowly. */
const WIND_TICKS = 32;
/** The wind's hold never grows beyond this. */
const STRONGEST_HOLD = 1.6;

const small = (): Float32Array => new Float32Array(MAX_PUFFS);

/** `NewPuff` tells what the fields of the same name mean. */
export const puffs = {
  /** Map point under it, and the ground's lift there, world units. */
  x: new Float64Array(MAX_PUFFS),
  y: new Float64Array(MAX_PUFFS),
  lift: small(),
  z: small(),
  vx: small(),
  vy: small(),
  vz: small(),
  drag: small(),
  vzk: small(),
  g: small(),
  s0: small(),
  s1: small(),
  /** Age in ticks; below 0 it still waits. */
  t: small(),
  life: small(),
  tint: new Uint32Array(MAX_PUFFS),
  a: small(),
  hold: small(),
  thick: small(),
  /** Its picture. */
  f: new Uint8Array(MAX_PUFFS),
  rot: small(),
  vr: small(),
  wind: small(),
  w0: small(),
  wz: small(),
  wRamp: small(),
  /** The wind as last felt, its own share of it included. */
  windX: small(),
  windY: small(),
  wk: small(),
  noWash: small(),
  /** How far aircraft have washed it out, and how they move it: see `jetWash`. */
  wash: small(),
  caught: new Uint8Array(MAX_PUFFS),
  air: new Uint8Array(MAX_PUFFS),
  soft: new Uint8Array(MAX_PUFFS),
  fire: small(),
};

const chain = {
  /** The next younger puff, or the next free place. */
  next: Int16Array.from({ length: MAX_PUFFS }, (_, i) => (i + 1 < MAX_PUFFS ? i + 1 : NO_PUFF)),
  oldest: NO_PUFF,
  newest: NO_PUFF,
  free: 0,
  count: 0,
};

/** Go through all puffs with `for (let i = oldestPuff(); i !== NO_PUFF; i = nextPuff(i))`. */
export function oldestPuff(): number {
  return chain.oldest;
}
export function nextPuff(i: number): number {
  return chain.next[i];
}
export function puffCount(): number {
  return chain.count;
}
/** Raised every so many ticks, and when all smoke goes: what somebody has gathered of it is old by then. */
export let smokeVersion = 0;
const VERSION_TICKS = 8;

/** No puff lives at this place. */
export function isGone(i: number): boolean {
  return puffs.t[i] >= puffs.life[i];
}

/** Takes a puff out of the chain; `before` is the next older one. */
function remove(i: number, before: number): void {
  const after = chain.next[i];
  if (before === NO_PUFF) chain.oldest = after;
  else chain.next[before] = after;
  if (chain.newest === i) chain.newest = before;
  chain.next[i] = chain.free;
  chain.free = i;
  chain.count--;
  puffs.t[i] = puffs.life[i];
}

/** A place at the chain's young end; when all are taken, the oldest puff's. */
function takePlace(): number {
  if (chain.free === NO_PUFF) remove(chain.oldest, NO_PUFF);
  const i = chain.free;
  chain.free = chain.next[i];
  chain.next[i] = NO_PUFF;
  if (chain.newest === NO_PUFF) chain.oldest = i;
  else chain.next[chain.newest] = i;
  chain.newest = i;
  chain.count++;
  return i;
}

/** The look that one kind of puffs has in common; each adds its own: `puff({ ...steam, x, y })`. */
export function puffKind(look: Partial<NewPuff>): NewPuff {
  return {
    x: 0,
    y: 0,
    lift: 0,
    z: 0,
    vx: 0,
    vy: 0,
    vz: 0.6,
    drag: 0.99,
    vzk: 0.995,
    g: 0,
    s0: 10,
    s1: 40,
    life: 240,
    delay: 0,
    tint: 0x333333,
    a: 0.55,
    hold: 0,
    thick: Infinity,
    wind: 1,
    w0: 0.4,
    wz: 120,
    wRamp: 0,
    noWash: 0,
    air: false,
    soft: false,
    fire: 0,
    ...look,
  };
}

/** Adds a puff. Returns its place in `puffs`. */
export function puff(look: Readonly<NewPuff>): number {
  const i = takePlace();
  puffs.x[i] = look.x;
  puffs.y[i] = look.y;
  puffs.lift[i] = look.lift;
  puffs.z[i] = look.z;
  puffs.vx[i] = look.vx;
  puffs.vy[i] = look.vy;
  puffs.vz[i] = look.vz;
  puffs.drag[i] = look.drag;
  puffs.vzk[i] = look.vzk;
  puffs.g[i] = look.g;
  puffs.s0[i] = look.s0;
  puffs.s1[i] = look.s1;
  puffs.t[i] = -look.delay;
  puffs.life[i] = look.life;
  puffs.tint[i] = look.tint;
  puffs.a[i] = look.a;
  puffs.hold[i] = look.hold;
  puffs.thick[i] = look.thick;
  puffs.f[i] = Math.floor(PICTURES * chance());
  puffs.rot[i] = between(0, 2 * Math.PI);
  puffs.vr[i] = between(-0.004, 0.004);
  puffs.wind[i] = look.wind;
  puffs.w0[i] = look.w0;
  puffs.wz[i] = look.wz;
  puffs.wRamp[i] = look.wRamp;
  // Billows part in the wind; a trail drifts as one.
  puffs.wk[i] = look.soft ? 1 : between(0.7, 1.3);
  puffs.noWash[i] = look.noWash;
  puffs.wash[i] = 0;
  puffs.caught[i] = 0;
  puffs.air[i] = look.air ? 1 : 0;
  puffs.soft[i] = look.soft ? 1 : 0;
  puffs.fire[i] = look.fire;
  feelWind(puffs, i);
  return i;
}

/** Spray that falls back to the water stays there and lingers. */
function landOnWater(i: number): void {
  puffs.z[i] = 0;
  puffs.vz[i] = 0;
  puffs.g[i] = 0;
  puffs.vx[i] *= 0.3;
  puffs.vy[i] *= 0.3;
}

/** How firmly the wind holds a puff: more the higher and the older it is. */
function windHold(i: number): number {
  const { w0, z, wz, wind, wRamp, t } = puffs;
  const hold = wind[i] * Math.min(STRONGEST_HOLD, w0[i] + z[i] / wz[i]);
  if (t[i] >= wRamp[i]) return hold;
  const grown = t[i] / wRamp[i];
  return hold * grown * grown;
}

/** One tick of a puff. */
function move(i: number): void {
  const { x, y, z, vx, vy, vz, t } = puffs;
  t[i]++;
  if (t[i] < 0 || isGone(i)) return;
  vx[i] *= puffs.drag[i];
  vy[i] *= puffs.drag[i];
  vz[i] = vz[i] * puffs.vzk[i] - puffs.g[i];
  if (z[i] < 0 && puffs.g[i] !== 0) landOnWater(i);
  const hold = windHold(i);
  x[i] += vx[i] + puffs.windX[i] * hold;
  y[i] += vy[i] + puffs.windY[i] * hold;
  z[i] += vz[i];
  puffs.rot[i] += puffs.vr[i];
}

function removeGone(): void {
  let before = NO_PUFF;
  for (let i = chain.oldest; i !== NO_PUFF; ) {
    const after = chain.next[i];
    if (isGone(i)) remove(i, before);
    else before = i;
    i = after;
  }
}

let turn = 0;

export function updatePuffs(): void {
  turn = (turn + 1) % WIND_TICKS;
  if (turn % VERSION_TICKS === 0) smokeVersion++;
  for (let i = 0, left = chain.count; i < MAX_PUFFS && left > 0; i++) {
    if (isGone(i)) continue;
    left--;
    if (i % WIND_TICKS === turn) feelWind(puffs, i);
    move(i);
  }
  removeGone();
}

export function clearPuffs(): void {
  smokeVersion++;
  while (chain.oldest !== NO_PUFF) remove(chain.oldest, NO_PUFF);
}
