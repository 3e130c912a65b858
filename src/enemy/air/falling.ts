/** How a fighter shot down, or a piece of one, comes down: it flies on, ever slower, and drops onto its own shadow. */

import { between } from "../../core/chance.js";
import { AIRCRAFT_UPM, SHADOW_OFFSET } from "../../core/constants.js";
import { fromFrame, type OwnWay, type Point } from "../../core/geometry.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { addParticle, puff, puffKind } from "../../effects/index.js";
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

/** Where something that falls burns, metres from its middle; a reach above 1 lies beyond the point. */
export function burnPoint(
  { x, y, hd }: Readonly<Falling>,
  point: Readonly<OwnWay>,
  reach: number,
): Readonly<Point> {
  const off = fromFrame(point, hd);
  return { x: x + off.x * AIRCRAFT_UPM * reach, y: y + off.y * AIRCRAFT_UPM * reach };
}

const flame = puffKind({ vz: 0, s1: 8, life: 18, tint: 0xff6a18, a: 0.92, wind: 0, air: true });

/** A puff of fire about a reach from the point. */
function flare(thing: Readonly<Falling>, at: Readonly<OwnWay>, reach: number): void {
  const { x, y } = burnPoint(thing, at, reach);
  puff({
    ...flame,
    x: x + between(-6, 6),
    y: y + between(-6, 6),
    s0: between(26, 36),
  });
}

const HEAT = { r: 255, g: 200, b: 110, a: 0.9 };
/** Size of the glow in its fire, world units. */
const HEAT_SIZE = 2.2;

/** The bright heart of a fire that falls: what burns round it is drawn as smoke is, and would look painted alone. */
function glow({ x, y }: Readonly<Point>): void {
  addParticle("flame", {
    x: x + between(-4, 4),
    y: y + between(-4, 4),
    size: HEAT_SIZE * between(0.7, 1.3),
    lifespan: 12,
    color: HEAT,
    shrinkRate: HEAT_SIZE / 16,
  });
}

/** One tick's fire: it is drawn under what burns, so it reaches out past the point. */
export function burnOn(thing: Readonly<Falling>, at: Readonly<OwnWay>): void {
  for (let i = 0; i < 3; i++) {
    flare(thing, at, between(1.1, 1.3));
    flare(thing, at, between(1.35, 1.7));
    glow(burnPoint(thing, at, between(1, 1.3)));
  }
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
