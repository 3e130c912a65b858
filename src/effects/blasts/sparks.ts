/** Glowing splinters, gone in a blink: of a blast, and of a round that strikes. */

import { between } from "../../core/chance.js";
import { UNSQUASH } from "../../core/constants.js";
import { terrainLiftAt } from "../../world/index.js";
import { advanceAll } from "../advance.js";
import { puff } from "../smoke/puffs.js";
import { glows, type Passing, pass } from "./blast-parts.js";

/** A spark flies where it is drawn. Lengths are world units, times ticks. */
export interface Spark extends Passing {
  /** A tick ago. */
  px: number;
  py: number;
  vx: number;
  vy: number;
  s: number;
  air: boolean;
}

type Range = readonly [low: number, high: number];

/** How a kind of hit throws them. */
interface Shower {
  speed: Range;
  /** Most upwards speed on top of it. */
  up: number;
  life: Range;
  size: Range;
}

const BLAST_SPARKS: Shower = { speed: [4, 11], up: 4, life: [10, 24], size: [3, 6] };
const HIT_SPARKS: Shower = { speed: [2, 6], up: 2, life: [6, 14], size: [3, 6] };
const GRAVITY = 0.35;
const DRAG = 0.93;
const DUST = 0x5a5048;

export const sparks: Spark[] = [];

function shower(x: number, y: number, count: number, kind: Shower, power: number, air: boolean): void {
  for (let left = count; left > 0; left--) {
    const angle = between(0, 2 * Math.PI);
    const speed = between(...kind.speed) * power;
    sparks.push({
      x,
      y,
      px: x,
      py: y,
      vx: Math.cos(angle) * speed,
      vy: Math.sin(angle) * speed * UNSQUASH - between(0, kind.up),
      t: 0,
      life: between(...kind.life),
      s: between(...kind.size),
      air,
    });
  }
}

/** From a blast's drawn point; `k` is the root of its strength. */
export function throwSparks(x: number, y: number, k: number, onWater: boolean, air: boolean): void {
  shower(x, y, Math.round((onWater ? 4 : 14) * k), BLAST_SPARKS, k, air);
}

/** A cannon round strikes the ground or what stands there: a blink of light, sparks and a breath of dust. */
export function hitSparks(x: number, y: number, count = 6): void {
  const lift = terrainLiftAt(x, y);
  shower(x, y - lift, count, HIT_SPARKS, 1, false);
  glows.push({ x, y: y - lift, r: between(12, 20), t: 0, life: 5, a: 0.9, ground: false });
  puff(x, y, lift, { z: 2, vz: 0.5, s0: 8, s1: 32, life: 50, tint: DUST, a: 0.55 });
}

function moveSpark(spark: Spark): boolean {
  if (!pass(spark)) return false;
  spark.px = spark.x;
  spark.py = spark.y;
  spark.x += spark.vx;
  spark.y += spark.vy;
  spark.vy += GRAVITY;
  spark.vx *= DRAG;
  spark.vy *= DRAG;
  return true;
}

export function updateSparks(): void {
  advanceAll(sparks, moveSpark);
}
