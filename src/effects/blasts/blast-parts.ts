/**
 * The parts of a blast that stay where it went off: the film of its fireball, its light, its shock and its crater.
 * Each kind stands in a list of its own. Points are drawn points: map points moved up by the ground's lift.
 */

import { advanceAll } from "../advance.js";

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

export const booms: BlastFlipbook[] = [];
export const glows: BlastFlash[] = [];
export const rings: ShockRing[] = [];
export const decals: CraterDecal[] = [];
/** Only the latest big blast ripples. */
export const haze: { now: HeatHaze | null } = { now: null };

export function pass(part: Passing): boolean {
  part.t++;
  return part.t < part.life;
}

export function updateBlastParts(): void {
  advanceAll(booms, pass);
  advanceAll(rings, pass);
  advanceAll(glows, pass);
  if (haze.now && !pass(haze.now)) haze.now = null;
}

export function clearBlastParts(): void {
  for (const list of [booms, rings, glows, decals]) list.length = 0;
  haze.now = null;
}
