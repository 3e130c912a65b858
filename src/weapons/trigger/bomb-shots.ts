/** Bombs as they leave: where they land and how long they fall. */

import { weaponNamed } from "../../core/arsenal/arsenal.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { pointAlong } from "../../core/geometry.js";
import { clamp } from "../../core/numbers.js";
import type { Bomb } from "../../core/sortie/projectile.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { tableDamage } from "../loadout/payload-manager.js";
import type { Shooter, ShooterPose } from "../shooter.js";

/** Ticks that a free-fall bomb falls, and a guided one a mile, at least. */
const FALL_TICKS = 120;
const LEAST_FALL = 60;
/** The cluster bomb's zone lies this much further ahead, world units. */
const CLUSTER_AHEAD = 300;
/** Military power, units a tick: guided bombs' ranges are given at this speed. */
const MILITARY_SPEED = 10;

/** A guided bomb's release range, world units. */
export function gbuRange(name: string, speed: number): number {
  const carried = clamp((speed || MILITARY_SPEED) / MILITARY_SPEED, 0.6, 1.6);
  return weaponNamed(name).reachMi * PIXELS_PER_MILE * carried;
}

export function gbuFallTicks(distance: number): number {
  return Math.max(LEAST_FALL, Math.round((distance / PIXELS_PER_MILE) * FALL_TICKS));
}

/** It opens on its way down, and its bomblets strike a whole zone. */
export function isCluster(name: string): boolean {
  return weaponNamed(name).sight.by === "zone";
}

/** How far ahead of its release a free-fall bomb lands, world units. */
export function bombReach(name: string, speed: number): number {
  const carried = 300 + 900 * Math.max(0, (speed - 3) / 13);
  return isCluster(name) ? carried + CLUSTER_AHEAD : carried;
}

function bomb(
  name: string,
  { x, y, gx, gy, heading }: Readonly<ShooterPose>,
  targetX: number,
  targetY: number,
  ticks: number,
): Bomb {
  return {
    type: "bomb",
    name,
    x: gx,
    y: gy,
    startX: gx,
    startY: gy,
    targetX,
    targetY,
    dropX: gx - x,
    dropY: gy - y,
    heading,
    lifespan: ticks,
    maxLifespan: ticks,
    damage: tableDamage(name),
  };
}

export function guidedBomb({ lock }: Shooter, name: string, from: Readonly<ShooterPose>): Bomb {
  const target = lock.target as WorldTarget;
  const ticks = gbuFallTicks(Math.hypot(target.x - from.gx, target.y - from.gy));
  return { ...bomb(name, from, target.x, target.y, ticks), guidedTo: target };
}

export function freeFallBomb({ aim }: Shooter, name: string, from: Readonly<ShooterPose>): Bomb {
  if (aim) return bomb(name, from, aim.x, aim.y, FALL_TICKS);
  const reach = bombReach(name, from.speed);
  const impact = pointAlong({ x: from.gx, y: from.gy }, from.heading, reach);
  return bomb(name, from, impact.x, impact.y, FALL_TICKS);
}
