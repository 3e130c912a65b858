/**
 * The parts of a blast that stay where it went off: the film of its fireball, its light, its shock and its crater.
 * Each kind stands in a list of its own. Points are drawn points: map points moved up by the ground's lift.
 */

import { ShortLived } from "../../core/short-lived.js";

/** A blast as it goes off: what all its parts are made by. */
export interface Blast {
  /** Its map point, and the ground's lift there. */
  x: number;
  y: number;
  lift: number;
  strength: number;
  /** The root of its strength. */
  k: number;
  onWater: boolean;
  inAir: boolean;
}

/** Something that shows for a while. Times are ticks, lengths world units. */
export interface Passing {
  x: number;
  y: number;
  t: number;
  life: number;
}

/** The film of the fireball, played once. */
export interface BlastFlipbook extends Passing {
  set: string;
  size: number;
  air: boolean;
  /** One of many alike: mirrored, and turned by this much, radians. */
  isMirrored: boolean;
  turn: number;
  /** What stands south of this map y covers it. */
  depth: number;
}

export interface BlastFlash extends Passing {
  r: number;
  /** Peak opacity. */
  a: number;
  /** It lights the ground; an air burst's hangs in the air. */
  ground: boolean;
}

export interface ShockRing extends Passing {
  r0: number;
  r1: number;
  a: number;
}

/** The ripple that the shock sends over the ground. */
export interface HeatHaze extends Passing {
  r: number;
}

export interface CraterDecal {
  x: number;
  y: number;
  r: number;
  /** Which crater of the atlas. */
  f: number;
  flip: boolean;
}

const MAX_DECALS = 160;

export const booms = new ShortLived<BlastFlipbook>();
export const glows = new ShortLived<BlastFlash>();
export const rings = new ShortLived<ShockRing>();
export const decals = new ShortLived<CraterDecal>(MAX_DECALS);
/** Only the latest big blast ripples. */
const ripple: HeatHaze = { x: 0, y: 0, t: 0, life: 0, r: 0 };
export const haze: { now: HeatHaze | null } = { now: null };

/** The shock of a big blast ripples from its drawn point. */
export function startRipple(x: number, y: number, r: number, life: number): void {
  ripple.x = x;
  ripple.y = y;
  ripple.t = 0;
  ripple.life = life;
  ripple.r = r;
  haze.now = ripple;
}

// One for each kind of record: a function that is handed more than a few kinds makes an object of every number it reads.
const passBoom = (boom: BlastFlipbook): boolean => ++boom.t < boom.life;
const passRing = (ring: ShockRing): boolean => ++ring.t < ring.life;
const passGlow = (glow: BlastFlash): boolean => ++glow.t < glow.life;

export function updateBlastParts(): void {
  booms.advance(passBoom);
  rings.advance(passRing);
  glows.advance(passGlow);
  if (haze.now && ++haze.now.t >= haze.now.life) haze.now = null;
}

export function clearBlastParts(): void {
  for (const list of [booms, rings, glows, decals]) list.clear();
  haze.now = null;
}
