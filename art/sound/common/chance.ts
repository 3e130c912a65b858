/** Chance that falls the same way every time, so that a sound made again is the same sound. */

import { TAU } from "./signal.js";

/** Between 0 and 1. */
export type Chance = () => number;

export interface Random extends Chance {
  between(low: number, high: number): number;
  /** Around 0, seldom beyond 2. */
  normal(): number;
}

export function seeded(seed: number): Chance {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let t = state;
    t = Math.imul(t ^ (t >>> 15), t | 1);
    t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
}

/** The chance that belongs to a name. */
export function random(name: string): Random {
  let seed = 2166136261;
  for (const letter of name) seed = Math.imul(seed ^ letter.charCodeAt(0), 16777619) >>> 0;
  const next = seeded(seed);
  return Object.assign(next, {
    between: (low: number, high: number) => low + (high - low) * next(),
    normal: () => Math.sqrt(-2 * Math.log(next() + 1e-12)) * Math.cos(TAU * next()),
  });
}
