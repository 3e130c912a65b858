/** The gun: its muzzle and its rounds. */

import { between } from "../../core/chance.js";
import { UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { newRound } from "../../core/sortie/new-shot.js";
import type { Round } from "../../core/sortie/projectile.js";
import { muzzleFlash } from "../../effects/index.js";
import { tableDamage } from "../loadout/payload-manager.js";
import type { Shooter, ShooterPose } from "../shooter.js";

/** World units a tick, on top of the aircraft's own speed. */
export const ROUND_SPEED = 45;
const ROUND_TICKS = 180;
/** Every third round is a tracer. */
const TRACER_EVERY = 3;
/** Where the rounds come down round what the pilot aims at, world units from the muzzle. */
const BEATEN_ZONE = { from: 850, to: 1500 } as const;
/** Its flash, and how far ahead of the muzzle it clears the nose, world units. */
const FLASH = 52;
const NOSE = 30;
/** The muzzle ahead of the aircraft's centre in flight, world units. */
const MUZZLE = 20;

const muzzle: Point = { x: 0, y: 0 };

/** Where the muzzle is drawn. Every call fills the same record. */
export function muzzlePoint({ x, y, heading, size }: Readonly<ShooterPose>): Readonly<Point> {
  const angle = (heading * Math.PI) / 180;
  muzzle.x = x + Math.sin(angle) * MUZZLE * size;
  muzzle.y = y - Math.cos(angle) * MUZZLE * size * UNSQUASH;
  return muzzle;
}

export function cannonRound(shooter: Shooter, weapon: string, from: Readonly<ShooterPose>): Round {
  const { x, y } = muzzlePoint(from);
  const round = newRound("bullet", muzzle);
  const { aim } = shooter;
  const angle = aim ? Math.atan2(aim.x - x, y - aim.y) : (from.heading * Math.PI) / 180;
  const speed = ROUND_SPEED + from.speed;
  round.name = weapon;
  round.vx = Math.sin(angle) * speed;
  round.vy = -Math.cos(angle) * speed;
  round.isTracer = shooter.rounds(weapon) % TRACER_EVERY === 0;
  round.lifespan = ROUND_TICKS;
  round.strikesAt = between(BEATEN_ZONE.from, BEATEN_ZONE.to);
  round.damage = tableDamage(weapon);
  const along = ((from.heading - 90) * Math.PI) / 180;
  const ux = Math.cos(along);
  const uy = Math.sin(along);
  muzzleFlash(x + ux * NOSE, y + uy * NOSE, along, FLASH, ux * from.speed, uy * from.speed);
  return round;
}
