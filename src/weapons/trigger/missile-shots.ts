/** The jet's missiles as they leave: speeds and lives are the tables', before the guidance scales them. */

import { chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import { newMissile } from "../../core/sortie/new-shot.js";
import type { Missile, MissileTarget } from "../../core/sortie/projectile.js";
import { ARM_WEAPONS, RADAR_AAM_PK, RADAR_AAMS, STRIKE_WEAPONS } from "../../core/sortie/weapon-constants.js";
import type { LaunchPoint } from "./launch-point.js";

/** World units a tick of missiles without a row of their own, and their ticks in flight. */
const PLAIN_SPEED = 20;
const PLAIN_LIFE = 600;
const AIR_DAMAGE = 100;
const GROUND_DAMAGE = 150;
/** Miles that a strike missile can fly, and those an anti-radiation missile has beyond its lock. */
const STRIKE_MI = 28;
const ARM_SPARE_MI = 6;
const LEAST_STRIKE_LIFE = 900;

function missile(
  name: string,
  { x, y, heading }: LaunchPoint,
  speed: number,
  target: MissileTarget | null,
  rest: Pick<Missile, "turnRate" | "lifespan" | "damage"> & Partial<Missile>,
): Missile {
  const angle = (heading * Math.PI) / 180;
  const vx = Math.sin(angle) * speed;
  const vy = -Math.cos(angle) * speed;
  return newMissile({ name, x, y, vx, vy, target, ...rest });
}

export function heatSeeker(name: string, from: LaunchPoint): Missile {
  const rest = { turnRate: 0.08, lifespan: PLAIN_LIFE, damage: AIR_DAMAGE };
  return missile(name, from, PLAIN_SPEED, player.sidewinderTarget, rest);
}

export function radarMissile(name: string, from: LaunchPoint): Missile {
  const { speed, life } = RADAR_AAMS[name];
  const pk = chance() < RADAR_AAM_PK;
  const rest = { turnRate: 0.04, lifespan: life, damage: AIR_DAMAGE, pk };
  return missile(name, from, speed, player.amraamTarget, rest);
}

export function strikeMissile(name: string, from: LaunchPoint): Missile | null {
  const { speed, turnRate } = STRIKE_WEAPONS[name];
  if (!player.strikeTarget?.alive) return null;
  const lifespan = Math.max(LEAST_STRIKE_LIFE, Math.ceil((STRIKE_MI * PIXELS_PER_MILE) / speed));
  // Its arrival destroys the whole compound.
  return missile(name, from, speed, player.strikeTarget, { turnRate, lifespan, damage: 0, strike: true });
}

export function antiRadiationMissile(name: string, from: LaunchPoint): Missile | null {
  const { speed, lockMi, accuracy } = ARM_WEAPONS[name];
  if (!player.lockedTarget) return null;
  const lifespan = Math.ceil(((lockMi + ARM_SPARE_MI) * PIXELS_PER_MILE) / speed);
  const rest = { turnRate: 0.05, lifespan, damage: GROUND_DAMAGE, accuracy };
  return missile(name, from, speed, player.lockedTarget, rest);
}

export function jagm(name: string, from: LaunchPoint): Missile {
  const rest = { turnRate: 0.05, lifespan: PLAIN_LIFE, damage: GROUND_DAMAGE, accuracy: 1 };
  return missile(name, from, PLAIN_SPEED, player.gbuTarget, rest);
}
