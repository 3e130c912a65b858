/** Missiles as they leave: speeds and lives are the tables', before the guidance scales them. */

import { chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { newMissile } from "../../core/sortie/new-shot.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { ARM_WEAPONS, RADAR_AAM_PK, RADAR_AAMS, STRIKE_WEAPONS } from "../../core/sortie/weapon-constants.js";
import { payloadManager } from "../../hud/index.js";
import { isWorldTarget } from "../aim.js";
import type { Shooter, ShooterPose } from "../shooter.js";

/** World units a tick of missiles without a row of their own, and their ticks in flight. */
const PLAIN_SPEED = 20;
const PLAIN_LIFE = 600;
const AIR_DAMAGE = 100;
const GROUND_DAMAGE = 150;
/** Radians a tick of a missile at a single ground target. */
const GROUND_TURN = 0.05;
/** Miles that a strike missile can fly, and those an anti-radiation missile has beyond its lock. */
const STRIKE_MI = 28;
const ARM_SPARE_MI = 6;
const LEAST_STRIKE_LIFE = 900;

type Pose = Readonly<ShooterPose>;

function missile(
  { lock }: Shooter,
  name: string,
  { x, y, heading }: Pose,
  speed: number,
  rest: Pick<Missile, "turnRate" | "lifespan" | "damage"> & Partial<Missile>,
): Missile {
  const angle = (heading * Math.PI) / 180;
  const vx = Math.sin(angle) * speed;
  const vy = -Math.cos(angle) * speed;
  return newMissile({ name, x, y, vx, vy, target: lock.target, ...rest });
}

export function heatSeeker(shooter: Shooter, name: string, from: Pose): Missile {
  const rest = { turnRate: 0.08, lifespan: PLAIN_LIFE, damage: AIR_DAMAGE };
  return missile(shooter, name, from, PLAIN_SPEED, rest);
}

export function radarMissile(shooter: Shooter, name: string, from: Pose): Missile {
  const { speed, life } = RADAR_AAMS[name];
  const pk = chance() < RADAR_AAM_PK;
  const rest = { turnRate: 0.04, lifespan: life, damage: AIR_DAMAGE, pk };
  return missile(shooter, name, from, speed, rest);
}

/** At a compound it destroys the whole of it; at anything else it is a missile like others. */
export function strikeMissile(shooter: Shooter, name: string, from: Pose): Missile {
  const { speed, turnRate } = STRIKE_WEAPONS[name];
  const { target } = shooter.lock;
  const strike = target !== null && isWorldTarget(target) && target.compound === true;
  const lifespan = Math.max(LEAST_STRIKE_LIFE, Math.ceil((STRIKE_MI * PIXELS_PER_MILE) / speed));
  const damage = payloadManager.weapon(name)?.damage ?? GROUND_DAMAGE;
  const rest = { turnRate: strike ? turnRate : GROUND_TURN, lifespan, damage, strike };
  return missile(shooter, name, from, speed, rest);
}

export function antiRadiationMissile(shooter: Shooter, name: string, from: Pose): Missile {
  const { speed, lockMi, accuracy } = ARM_WEAPONS[name];
  const lifespan = Math.ceil(((lockMi + ARM_SPARE_MI) * PIXELS_PER_MILE) / speed);
  const rest = { turnRate: GROUND_TURN, lifespan, damage: GROUND_DAMAGE, accuracy };
  return missile(shooter, name, from, speed, rest);
}

export function jagm(shooter: Shooter, name: string, from: Pose): Missile {
  const rest = { turnRate: GROUND_TURN, lifespan: PLAIN_LIFE, damage: GROUND_DAMAGE, accuracy: 1 };
  return missile(shooter, name, from, PLAIN_SPEED, rest);
}
