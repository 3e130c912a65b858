/** Glowing splinters, gone in a blink: of a blast, and of a round that strikes. */

import { between } from "../../core/chance.js";
import { UNSQUASH } from "../../core/constants.js";
import { ShortLived } from "../../core/short-lived.js";
import { groundLiftAt, landAt } from "../../world/index.js";
import { puff, puffKind } from "../smoke/puffs.js";
import { type Blast, glows, type Passing } from "./blast-parts.js";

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

/** How a kind of hit throws them: each number lies between the two given. */
interface Shower {
  speed: readonly [low: number, high: number];
  /** Most upwards speed on top of it. */
  up: number;
  life: readonly [low: number, high: number];
}

const BLAST_SPARKS: Shower = { speed: [4, 11], up: 4, life: [10, 24] };
const HIT_SPARKS: Shower = { speed: [2, 6], up: 2, life: [6, 14] };
const GRAVITY = 0.35;
const DRAG = 0.93;
const DUST = 0x5a5048;

export const sparks = new ShortLived<Spark>();

/** Sparks from the drawn point of a blast; `k` is the factor on their speed. */
function shower(
  { x, y, lift, k, inAir }: Pick<Blast, "x" | "y" | "lift" | "k" | "inAir">,
  count: number,
  { speed, up, life }: Shower,
): void {
  for (let left = count; left > 0; left--) {
    const angle = between(0, 2 * Math.PI);
    const fast = between(speed[0], speed[1]) * k;
    sparks.add({
      x,
      px: x,
      y: y - lift,
      py: y - lift,
      vx: Math.cos(angle) * fast,
      vy: Math.sin(angle) * fast * UNSQUASH - between(0, up),
      t: 0,
      life: between(life[0], life[1]),
      s: between(3, 6),
      air: inAir,
    });
  }
}

export function throwSparks(blast: Blast): void {
  shower(blast, Math.round((blast.onWater ? 4 : 14) * blast.k), BLAST_SPARKS);
}

const hitDust = puffKind({ z: 2, vz: 0.5, s0: 8, s1: 32, life: 50, tint: DUST });

/** A cannon round strikes the ground or what stands there: a blink of light, sparks and a breath of dust. */
export function hitSparks(x: number, y: number, count = 6): void {
  const lift = groundLiftAt(x, y);
  shower({ x, y, lift, k: 1, inAir: false }, count, HIT_SPARKS);
  glows.add({
    x,
    y: y - lift,
    r: between(12, 20),
    t: 0,
    life: 5,
    a: 0.9,
    ground: false,
  });
  puff({ ...hitDust, x, y, lift });
}

/** A jet of earth or of water where a round misses. */
const spurt = puffKind({ drag: 0.9, s0: 7, wind: 0.5 });
const EARTH = { tint: 0xa8977a, rise: 2.4, width: 50, life: 80, a: 0.75, g: 0 } as const;
const SPRAY = { tint: 0xeef4f6, rise: 4.4, width: 32, life: 50, a: 0.95, g: 0.16 } as const;
const SPURT_PUFFS = 3;

/** A gun round strikes the bare ground or the sea at a map point. */
export function roundStrikes(x: number, y: number): void {
  const { tint, rise, width, life, a, g } = landAt(x, y) ? EARTH : SPRAY;
  const lift = groundLiftAt(x, y);
  for (let i = 0; i < SPURT_PUFFS; i++) {
    const share = (i + 1) / SPURT_PUFFS;
    puff({
      ...spurt,
      lift,
      tint,
      a,
      g,
      x: x + between(-3, 3),
      y: y + between(-2, 2),
      vz: rise * share,
      s1: width * (1.3 - 0.6 * share),
      life: life * between(0.8, 1.2),
    });
  }
}

function moveSpark(spark: Spark): boolean {
  if (++spark.t >= spark.life) return false;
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
  sparks.advance(moveSpark);
}
