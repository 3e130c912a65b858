/** Where a shot meets its target: the middle of what is drawn. */

import { VIEW_SQUASH } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import { type Player, player, playerCentre } from "../core/jet/player.js";
import type { MissileTarget } from "../core/sortie/projectile.js";
import { tanker } from "../core/sortie/tanker.js";
import type { CcaDrone, Wingman } from "../core/sortie/wingman.js";
import { kindOf } from "../core/world/target-kinds.js";
import { type EnemyFighter, isPart, isWorldTarget, type WorldTarget } from "../core/world/world-target.js";
import { fighterLift, partBase } from "../enemy/index.js";
import { onGround } from "../world/index.js";

/** Half the height at which a plain target's middle is drawn above its base, screen px. */
const BODY_HEIGHT = 8;
/** A compound part's, as a share of its hit radius, and at most. */
const PART_BODY = 0.3;
const TALLEST_BODY = 30;
/** Hit radius of what names none, world units. */
export const PLAIN_HIT_R = 50;

export function isWingman(target: MissileTarget): target is Wingman {
  return "isWingman" in target;
}
export function isCcaDrone(target: MissileTarget): target is CcaDrone {
  return "isDrone" in target;
}

export function isPlayer(target: MissileTarget): target is Player {
  return target === player;
}

export function isAirTarget(target: MissileTarget): boolean {
  return isWorldTarget(target) ? kindOf(target).place === "air" : true;
}

/** How far south the middle of a target's body is drawn on the map: every round asks it of all that it may hit. */
export function bodyY(target: WorldTarget): number {
  if (isPart(target)) {
    const height = Math.min(TALLEST_BODY, PART_BODY * (target.hitR ?? PLAIN_HIT_R));
    return partBase(target).y - height / VIEW_SQUASH;
  }
  const { body, place } = kindOf(target);
  if (body === "fighter") return target.y - fighterLift(target as EnemyFighter);
  return place === "air" ? target.y : onGround(target).y - BODY_HEIGHT / VIEW_SQUASH;
}

/** The map point at which it is drawn. */
export function bodyOf(target: WorldTarget): Point {
  return { x: target.x, y: bodyY(target) };
}

/** Where a missile steers and bursts. */
export function missileAim(target: MissileTarget): Point {
  if (isPlayer(target)) return playerCentre();
  if (target !== tanker && isWorldTarget(target)) return bodyOf(target);
  return { x: target.x, y: target.y };
}
