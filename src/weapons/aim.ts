/** Where a shot meets its target: the middle of what is drawn. */

import { VIEW_SQUASH } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import { type Player, player, playerCentre } from "../core/jet/player.js";
import type { MissileTarget } from "../core/sortie/projectile.js";
import { tanker } from "../core/sortie/tanker.js";
import type { CcaDrone, Wingman } from "../core/sortie/wingman.js";
import { kindOf } from "../core/world/target-kinds.js";
import { isPart, isWorldTarget, type WorldTarget } from "../core/world/world-target.js";
import { partBase } from "../enemy/index.js";
import { onTerrain } from "../world/index.js";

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

const body: Point = { x: 0, y: 0 };

/** The map point at which the middle of a target's body is drawn. Every call fills the same record. */
export function bodyOf(target: WorldTarget): Readonly<Point> {
  body.x = target.x;
  if (kindOf(target).place === "air") body.y = target.y;
  else if (isPart(target)) {
    const height = Math.min(TALLEST_BODY, PART_BODY * (target.hitR ?? PLAIN_HIT_R));
    body.y = partBase(target).y - height / VIEW_SQUASH;
  } else body.y = onTerrain(target).y - BODY_HEIGHT / VIEW_SQUASH;
  return body;
}

const aim: Point = { x: 0, y: 0 };

/** Where a missile steers and bursts. Every call fills the same record. */
export function missileAim(target: MissileTarget): Readonly<Point> {
  aim.x = target.x;
  aim.y = target.y;
  if (isPlayer(target)) {
    Object.assign(aim, playerCentre());
  } else if (target !== tanker && isWorldTarget(target) && !isAirTarget(target)) aim.y = bodyOf(target).y;
  return aim;
}
