/** The short-lived glows, puffs and patches of foam of the whole game. What one of them is stands in its kind. */

import type { Point } from "../geometry.js";

export interface ParticleKind {
  /** A puff covers what lies behind it; a glow shines into it as well, in the air or among what stands on the ground. */
  look: "puff" | "airGlow" | "groundGlow" | "churn" | "vesselFoam";
  /** It swells in quickly and thins out slowly, and shrinks with its life; all else fades evenly. */
  isFoam: boolean;
  /** The missiles that may take it for an aircraft. */
  lures: "heat-seeking" | "radar-guided" | null;
  leavesSmoke: boolean;
}

const PUFF = { look: "puff", isFoam: false, lures: null, leavesSmoke: false } as const;

export const PARTICLE_KINDS = {
  smoke: PUFF,
  chaff: { ...PUFF, lures: "radar-guided" },
  flame: { ...PUFF, look: "airGlow" },
  flare: { ...PUFF, look: "airGlow", lures: "heat-seeking", leavesSmoke: true },
  groundFlame: { ...PUFF, look: "groundGlow" },
  /** Behind the carrier's screws, and round every other hull. */
  churn: { ...PUFF, look: "churn", isFoam: true },
  foam: { ...PUFF, look: "vesselFoam", isFoam: true },
} as const satisfies Readonly<Record<string, ParticleKind>>;

export type ParticleName = keyof typeof PARTICLE_KINDS;

/** 0 to 255 each, and the opacity that it begins with. */
export interface ParticleColor {
  r: number;
  g: number;
  b: number;
  a: number;
}

/** `x`, `y`: world units; things on the ground already carry their terrain's lift in `y`. */
export interface Particle extends Point {
  kind: ParticleKind;
  prevX: number;
  prevY: number;
  /** World units a tick. */
  vx: number;
  vy: number;
  /** Radius, world units. Glows are drawn ten times as wide. */
  size: number;
  maxSize: number;
  /** Size lost a tick; negative: it grows. */
  shrinkRate: number;
  /** Ticks left, and at birth. */
  lifespan: number;
  maxLifespan: number;
  color: Readonly<ParticleColor>;
  /** In its first tick it still goes with the moving nozzle or wingtip that it left. */
  isNew: boolean;
}
