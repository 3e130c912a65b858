/** The jet's bombs: where they land and how long they fall. */

import { audio } from "../../audio/index.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import type { Bomb } from "../../core/sortie/projectile.js";
import { payloadManager } from "../../hud/index.js";
import type { LaunchPoint } from "./launch-point.js";

const PLAIN_DAMAGE = 150;
/** Ticks that a free-fall bomb falls, and a guided one a mile, at least. */
const FALL_TICKS = 120;
const LEAST_FALL = 60;
/** The cluster bomb's zone lies this much further ahead, world units. */
const CLUSTER_AHEAD = 300;
/** Military power, units a tick: guided bombs' ranges are given at this speed. */
const MILITARY_SPEED = 10;

/** A guided bomb's release range, world units. */
export function gbuRange(name: string, speed: number): number {
  const miles = name.includes("Diameter") ? 0.75 : 1;
  const reach = clamp((speed || MILITARY_SPEED) / MILITARY_SPEED, 0.6, 1.6);
  return miles * PIXELS_PER_MILE * reach;
}

export function gbuFallTicks(distance: number): number {
  return Math.max(LEAST_FALL, Math.round((distance / PIXELS_PER_MILE) * FALL_TICKS));
}

/** How far ahead of its release a free-fall bomb lands, world units. */
export function bombReach(name: string): number {
  const carried = 300 + 900 * Math.max(0, (player.currentSpeed - 3) / 13);
  return name.includes("SFW") ? carried + CLUSTER_AHEAD : carried;
}

function bombType(name: string): Bomb["bombType"] {
  if (name.includes("SFW")) return "sfw";
  if (name.includes("Diameter")) return "sdb";
  return name.includes("84") || name.includes("JDAM") ? "84" : "82";
}

function bomb(name: string, { gx, gy }: LaunchPoint, targetX: number, targetY: number, ticks: number): Bomb {
  audio.playOneShot("bombsgone", 0.8);
  return {
    type: "bomb",
    name,
    x: gx,
    y: gy,
    startX: gx,
    startY: gy,
    targetX,
    targetY,
    bombType: bombType(name),
    heading: player.heading,
    lifespan: ticks,
    maxLifespan: ticks,
    damage: payloadManager.weapon(name)?.damage ?? PLAIN_DAMAGE,
  };
}

export function guidedBomb(name: string, from: LaunchPoint): Bomb | null {
  const target = player.gbuTarget;
  if (!target || !player.gbuFireReady) return null;
  const ticks = gbuFallTicks(Math.hypot(target.x - from.gx, target.y - from.gy));
  return { ...bomb(name, from, target.x, target.y, ticks), guidedTo: target };
}

export function freeFallBomb(name: string, from: LaunchPoint): Bomb {
  const reach = bombReach(name);
  const heading = (player.heading * Math.PI) / 180;
  const targetX = from.gx + Math.sin(heading) * reach;
  return bomb(name, from, targetX, from.gy - Math.cos(heading) * reach, FALL_TICKS);
}
