/** Enemy missiles burn out: a long shot can be outrun, and a late turn costs them their speed. */

import type { Missile } from "../../core/sortie/projectile.js";
import { MISSILE_SPEED_K } from "../../core/sortie/weapon-constants.js";

/** Speeds in world units a tick, the burn in ticks, drags as shares of speed lost a tick. */
interface MissileProfile {
  /** Speed leaving the launcher; a fighter's missile leaves with the fighter's. */
  launch?: number;
  boost: number;
  vMax: number;
  drag: number;
  /** Lost on top while it turns as hard as it can. */
  turnDrag: number;
  /** Slower than this it has spent itself. */
  vMin: number;
}

/** Ticks that an enemy missile may live at least, and what is left of them once it is spent. */
const LEAST_LIFE = 1500;
const SPENT_LIFE = 60;

/** Everything faster and shorter by the same factor, so that each flies as far, sooner. */
function sped({ launch, boost, vMax, drag, turnDrag, vMin }: MissileProfile): MissileProfile {
  const k = MISSILE_SPEED_K;
  return {
    ...(launch !== undefined && { launch: launch * k }),
    boost: Math.round(boost / k),
    vMax: vMax * k,
    drag: drag * k,
    turnDrag: turnDrag * k,
    vMin: vMin * k,
  };
}

const SURFACE = sped({ launch: 8, boost: 260, vMax: 32, drag: 0.0021, turnDrag: 0.006, vMin: 9 });
const MISSILE_PROFILES: Readonly<Record<string, MissileProfile>> = {
  "SAM-MISSLE": SURFACE,
  "SHIP-SAM": SURFACE,
  "STRUCT-SAM": SURFACE,
  "AA-MISSILE": sped({ boost: 120, vMax: 30, drag: 0.005, turnDrag: 0.008, vMin: 10 }),
  "AA-RADAR": sped({ boost: 200, vMax: 34, drag: 0.0022, turnDrag: 0.006, vMin: 10 }),
};

export function hasEnergyProfile(name: string): boolean {
  return name in MISSILE_PROFILES;
}

export function measureSpeed(missile: Missile): void {
  const { vx, vy } = missile;
  missile.speed = Math.sqrt(vx * vx + vy * vy);
}

/** Brings the missile's way to its speed. */
export function keepSpeed(missile: Missile): void {
  const { vx, vy } = missile;
  const k = missile.speed / (Math.sqrt(vx * vx + vy * vy) || 1);
  missile.vx *= k;
  missile.vy *= k;
}

/** An enemy missile's speed for the next tick. */
export function missileEnergy(missile: Missile): void {
  const profile = MISSILE_PROFILES[missile.name];
  if (!profile) return;
  measureSpeed(missile);
  if (missile.age === undefined) {
    missile.age = 0;
    missile.lifespan = Math.max(missile.lifespan, LEAST_LIFE);
    missile.speed = profile.launch ?? missile.speed;
    missile.v0 = missile.speed;
    keepSpeed(missile);
    return;
  }
  missile.age++;
  missile.coasting = missile.age > profile.boost;
  if (!missile.coasting) {
    missile.speed = Math.min(profile.vMax, missile.speed + (profile.vMax - missile.v0) / profile.boost);
    keepSpeed(missile);
    return;
  }
  missile.speed *= 1 - profile.drag - profile.turnDrag * missile.turnLoad;
  keepSpeed(missile);
  if (missile.speed >= profile.vMin || missile.spent) return;
  missile.spent = true;
  missile.target = null;
  missile.lifespan = Math.min(missile.lifespan, SPENT_LIFE);
}
