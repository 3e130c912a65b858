/** Lumps of earth and wreckage that a blast throws out: they bounce and come to rest, some of them smoking. */

import { between, chance } from "../../core/chance.js";
import { advanceAll } from "../advance.js";
import { puff } from "../smoke/puffs.js";
import { type Passing, pass } from "./blast-parts.js";

/** (x, y) is its map point, z its height. Lengths are world units, times ticks. */
export interface DebrisChunk extends Passing {
  lift: number;
  z: number;
  /** A tick ago. */
  px: number;
  py: number;
  pz: number;
  vx: number;
  vy: number;
  vz: number;
  s: number;
  rot: number;
  vr: number;
  /** Which of the pictures. */
  tex: number;
  smoking: boolean;
  air: boolean;
  bounces: number;
}

export const CHUNK_PICTURES = 4;
const GRAVITY = 0.32;
/** A chunk that would rise again slower than this lies still. */
const REST_SPEED = 0.8;
const MOST_BOUNCES = 3;
/** An air burst's chunks are gone before they would reach the ground. */
const AIR_LIFE = 80;
const SMOKING_SHARE = 0.2;

export const debris: DebrisChunk[] = [];

/** `k` is the root of the blast's strength. */
export function throwDebris(x: number, y: number, lift: number, k: number, air: boolean): void {
  for (let left = Math.round((air ? 10 : 16) * k); left > 0; left--) {
    const angle = between(0, 2 * Math.PI);
    const speed = between(1.5, 6) * k;
    const z = air ? 0 : 4;
    debris.push({
      x,
      y,
      lift,
      z,
      px: x,
      py: y,
      pz: z,
      vx: Math.cos(angle) * speed,
      vy: Math.sin(angle) * speed,
      vz: air ? between(-2, 3) : between(4, 11) * k,
      s: between(2.5, 6) * Math.min(1.6, k),
      rot: between(0, 2 * Math.PI),
      vr: between(-0.4, 0.4),
      t: 0,
      life: air ? AIR_LIFE : between(200, 400),
      tex: Math.floor(CHUNK_PICTURES * chance()),
      smoking: chance() < SMOKING_SHARE,
      air,
      bounces: 0,
    });
  }
}

function bounce(chunk: DebrisChunk): void {
  chunk.z = 0;
  chunk.vz *= -0.28;
  chunk.vx *= 0.45;
  chunk.vy *= 0.45;
  chunk.vr *= 0.5;
  chunk.bounces = Math.abs(chunk.vz) < REST_SPEED ? MOST_BOUNCES : chunk.bounces + 1;
}

/** Filled anew for each puff: a chunk leaves one in every tick. */
const trailOfChunk = { z: 0, vz: 0.15, s0: 0, s1: 0, life: 40, tint: 0x3a3632, a: 0.32, wind: 0.5 };

function layTrail({ x, y, lift, z, s }: DebrisChunk): void {
  trailOfChunk.z = z;
  trailOfChunk.s0 = 1.5 * s;
  trailOfChunk.s1 = 4.5 * s;
  puff(x, y, lift, trailOfChunk);
}

function moveChunk(chunk: DebrisChunk): boolean {
  if (!pass(chunk)) return false;
  chunk.px = chunk.x;
  chunk.py = chunk.y;
  chunk.pz = chunk.z;
  if (chunk.bounces >= MOST_BOUNCES) return true;
  chunk.x += chunk.vx;
  chunk.y += chunk.vy;
  chunk.z += chunk.vz;
  chunk.vz -= GRAVITY;
  chunk.rot += chunk.vr;
  chunk.vx *= 0.995;
  chunk.vy *= 0.995;
  if (chunk.smoking && chunk.bounces === 0) layTrail(chunk);
  if (chunk.z < 0 && !chunk.air) bounce(chunk);
  return true;
}

export function updateDebris(): void {
  advanceAll(debris, moveChunk);
}
