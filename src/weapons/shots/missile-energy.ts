/** Enemy missiles burn out: a long shot can be outrun, and a late turn costs them their speed. */

import { enemyMissileNamed } from "../../core/arsenal/arsenal.js";
import type { Missile } from "../../core/sortie/projectile.js";

/** Ticks that an enemy missile may live at least, and what is left of them once it is spent. */
const LEAST_LIFE = 1500;
const SPENT_LIFE = 60;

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
  const profile = enemyMissileNamed(missile.name)?.energy;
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
