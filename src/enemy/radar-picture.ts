/**
 * The player's radar picture of every target: its level from 1, just seen, down to 0, lost. The displays show a
 * target as strongly as its level. The enemy's own fire does not go by it.
 */

import { player } from "../core/player.js";
import { RADAR_SQ } from "../core/weapon-constants.js";
import type { WorldTarget } from "../core/world-target.js";
import { radarBlocked, seesIntoCanyon } from "../flight/index.js";
import { COMPOUND_TYPES } from "./compounds/compound-types.js";

/** Lost in 20 seconds. */
const FADE = 1 / 1200;
/** Either side of the nose, radians. */
const CONE = Math.PI / 6;

/** The radar finds these all round, and never loses them once found. */
function isPersistent({ type }: WorldTarget): boolean {
  return type === "sam" || type === "ship" || type === "fighter" || COMPOUND_TYPES.has(type);
}

function fade(target: WorldTarget): void {
  if (target.detection > 0) target.detection = Math.max(0, target.detection - FADE);
}

function isInCone(dx: number, dy: number): boolean {
  const off = Math.atan2(dy, dx) - ((player.heading - 90) * Math.PI) / 180;
  const turns = off / (2 * Math.PI);
  return Math.abs(turns - Math.round(turns)) * 2 * Math.PI <= CONE;
}

/** Mountains hide what stands on the ground behind them. */
function isWalled({ type, x, y }: WorldTarget): boolean {
  return type !== "fighter" && radarBlocked(player.x, player.y, x, y);
}

/** One tick of a live target's level; it lies `dx`, `dy` from the jet, and `isHidden` says that the jet is down in the canyon. */
export function updateDetection(target: WorldTarget, dx: number, dy: number, isHidden: boolean): void {
  const d2 = dx * dx + dy * dy;
  const isNear = d2 <= RADAR_SQ;
  if (isHidden) {
    if (isNear && target.type === "fighter" && seesIntoCanyon(target.x, target.y)) target.detection = 1;
    else fade(target);
  } else if (isNear && isWalled(target)) fade(target);
  else if (isPersistent(target)) {
    if (isNear) target.detection = 1;
  } else if (isNear && isInCone(dx, dy) && d2 <= (target.radarRangeSq ?? RADAR_SQ)) target.detection = 1;
  else fade(target);
}
