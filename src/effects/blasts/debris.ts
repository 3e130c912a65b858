/** Lumps of earth and wreckage that a blast throws out: they bounce and come to rest, some of them smoking. */

import { between, chance } from "../../core/chance.js";
import { ShortLived } from "../../core/short-lived.js";
import { puff, puffKind } from "../smoke/puffs.js";
import type { Blast, Passing } from "./blast-parts.js";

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

export const debris = new ShortLived<DebrisChunk>();

export function throwDebris({ x, y, lift, k, inAir }: Blast): void {
  for (let left = Math.round((inAir ? 10 : 16) * k); left > 0; left--) {
    const angle = between(0, 2 * Math.PI);
    const speed = between(1.5, 6) * k;
    debris.add({
      x,
      px: x,
      y,
      py: y,
      lift,
      z: inAir ? 0 : 4,
      pz: inAir ? 0 : 4,
      vx: Math.cos(angle) * speed,
      vy: Math.sin(angle) * speed,
      vz: inAir ? between(-2, 3) : between(4, 11) * k,
      s: between(2.5, 6) * Math.min(1.6, k),
      rot: between(0, 2 * Math.PI),
      vr: between(-0.4, 0.4),
      t: 0,
      life: inAir ? AIR_LIFE : between(200, 400),
      tex: Math.floor(CHUNK_PICTURES * chance()),
      smoking: chance() < SMOKING_SHARE,
      air: inAir,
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

const trail = puffKind({ vz: 0.15, life: 40, tint: 0x3a3632, a: 0.32, wind: 0.5 });

function layTrail({ x, y, lift, z, s }: DebrisChunk): void {
  puff({
    ...trail,
    x,
    y,
    lift,
    z,
    s0: 1.5 * s,
    s1: 4.5 * s,
  });
}

function moveChunk(chunk: DebrisChunk): boolean {
  if (++chunk.t >= chunk.life) return false;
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
  debris.advance(moveChunk);
}
