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
export const haze: { now: HeatHaze | null } = { now: null };

/** The shock of a big blast ripples from its drawn point. */
export function startRipple(x: number, y: number, r: number, life: number): void {
  haze.now = { x, y, t: 0, life, r };
}

const pass = (part: Passing): boolean => ++part.t < part.life;

export function updateBlastParts(): void {
  booms.advance(pass);
  rings.advance(pass);
  glows.advance(pass);
  if (haze.now && !pass(haze.now)) haze.now = null;
}

export function clearBlastParts(): void {
  for (const list of [booms, rings, glows, decals]) list.clear();
  haze.now = null;
}
