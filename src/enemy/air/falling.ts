/** How a fighter shot down, or a piece of one, comes down: it flies on, ever slower, and drops onto its own shadow. */

import { between } from "../../core/chance.js";
import { SHADOW_OFFSET } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { addParticle } from "../../effects/index.js";
import { terrainLiftAt } from "../../world/index.js";

export interface Falling extends Point {
  /** Where it was drawn one tick ago; `x`, `y` is where it is drawn. */
  px: number;
  py: number;
  /** Its heading, now and one tick ago, compass degrees. */
  hd: number;
  phd: number;
  /** The ground point below it, how much higher the ground is drawn there, and the drift in world units a tick. */
  gx: number;
  gy: number;
  lift: number;
  vx: number;
  vy: number;
  /** Ticks since the kill, and until it is down. */
  t: number;
  dur: number;
  /** Height left, 1 to 0. */
  h: number;
}

const HEAT = { r: 255, g: 200, b: 110, a: 0.9 };

/** The bright heart of a fire that falls: what burns round it is drawn as smoke is, and would look painted alone. */
export function glow({ x, y }: Readonly<Point>, size: number): void {
  const heart = addParticle(x + between(-4, 4), y + between(-4, 4), size * between(0.7, 1.3), 12);
  heart.color = HEAT;
  heart.shrinkRate = size / 16;
  heart.isGlow = true;
}

/** Begins where the fighter flew, with its way. */
export function startFalling(fighter: EnemyFighter, dur: number): Falling {
  const { x, y, heading, prevX, prevY } = fighter;
  return {
    x,
    y,
    px: x,
    py: y,
    hd: heading,
    phd: heading,
    gx: x + SHADOW_OFFSET.x,
    gy: y + SHADOW_OFFSET.y,
    lift: 0,
    vx: x - prevX,
    vy: y - prevY,
    t: 0,
    dur,
    h: 1,
  };
}

/** One tick: `kept` of its way is left after it, and it drops the later the larger `bend` is. */
export function fall(thing: Falling, kept: number, bend: number): void {
  thing.t++;
  thing.px = thing.x;
  thing.py = thing.y;
  thing.phd = thing.hd;
  thing.vx *= kept;
  thing.vy *= kept;
  thing.gx += thing.vx;
  thing.gy += thing.vy;
  thing.lift = terrainLiftAt(thing.gx, thing.gy);
  thing.h = Math.max(0, 1 - (thing.t / thing.dur) ** bend);
  // In the air it is drawn at its map point, on the ground on the terrain.
  thing.x = thing.gx - SHADOW_OFFSET.x * thing.h;
  thing.y = thing.gy - SHADOW_OFFSET.y * thing.h - thing.lift * (1 - thing.h);
}
