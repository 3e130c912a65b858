/** The gun: its muzzle and its rounds. */

import { between } from "../../core/chance.js";
import { UNSQUASH } from "../../core/constants.js";
import { bearingTo, DEGREE, type Point } from "../../core/geometry.js";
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

/** Where the muzzle is drawn. */
export function muzzlePoint({ x, y, heading, size }: Readonly<ShooterPose>): Point {
  const ahead = MUZZLE * size;
  return {
    x: x + Math.sin(heading * DEGREE) * ahead,
    y: y - Math.cos(heading * DEGREE) * ahead * UNSQUASH,
  };
}

export function cannonRound(shooter: Shooter, weapon: string, from: Readonly<ShooterPose>): Round {
  const muzzle = muzzlePoint(from);
  const { x, y } = muzzle;
  const { aim } = shooter;
  const angle = aim ? bearingTo(muzzle, aim) * DEGREE : from.heading * DEGREE;
  const speed = ROUND_SPEED + from.speed;
  const along = (from.heading - 90) * DEGREE;
  const ux = Math.cos(along);
  const uy = Math.sin(along);
  muzzleFlash(x + ux * NOSE, y + uy * NOSE, along, FLASH, ux * from.speed, uy * from.speed);
  return {
    ...newRound("bullet", muzzle),
    name: weapon,
    vx: Math.sin(angle) * speed,
    vy: -Math.cos(angle) * speed,
    isTracer: shooter.rounds(weapon) % TRACER_EVERY === 0,
    lifespan: ROUND_TICKS,
    strikesAt: between(BEATEN_ZONE.from, BEATEN_ZONE.to),
    damage: tableDamage(weapon),
  };
}
