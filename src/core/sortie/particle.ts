/** A short-lived glow, spark, puff, foam patch or decoy. */
export interface Particle {
  /** World units; things on the ground already carry their terrain's lift in `y`. */
  x: number;
  y: number;
  prevX?: number;
  prevY?: number;
  /** World units a tick. */
  vx?: number;
  vy?: number;
  /** Radius, world units. Glows are drawn ten times as wide. */
  size?: number;
  /** 0 to 255 each, and the base opacity. */
  color?: { r: number; g: number; b: number; a: number };
  /** Ticks left, and at birth. */
  lifespan: number;
  maxLifespan?: number;
  /** Size lost a tick; negative: it grows. */
  shrinkRate?: number;
  /** Its emitter gave it a previous position one tick back. */
  born?: boolean;
  maxSize?: number;
  isGlow?: boolean;
  onGround?: boolean;
  isChaff?: boolean;
  isGunSmoke?: boolean;
  isVapor?: boolean;
  isWake?: boolean;
  isVesselWake?: boolean;
  isExpandingWake?: boolean;
  /** A flare: it sheds a trail and draws missiles. */
  isFlareCore?: boolean;
}

/** With every field: thousands of one shape are quick to go through and change in place. */
export function blankParticle(): Particle {
  return {
    x: 0,
    y: 0,
    prevX: 0,
    prevY: 0,
    vx: 0,
    vy: 0,
    size: 0,
    maxSize: 0,
    shrinkRate: 0,
    lifespan: 0,
    maxLifespan: 0,
    color: undefined,
    born: false,
    isGlow: false,
    onGround: false,
    isGunSmoke: false,
    isVapor: false,
    isWake: false,
    isVesselWake: false,
    isExpandingWake: false,
    isFlareCore: false,
    isChaff: false,
  };
}
