/**
 * The player's radar picture of every target: its level from 1, just seen, down to 0, lost. The displays show a
 * target as strongly as its level. The enemy's own fire does not go by it.
 */

import { radians } from "../core/geometry.js";
import { player } from "../core/jet/player.js";
import { RADAR_SQ } from "../core/sortie/weapon-constants.js";
import { kindOf } from "../core/world/target-kinds.js";
import { worldTargets } from "../core/world/world-lists.js";
import type { WorldTarget } from "../core/world/world-target.js";
import { radarBlocked, seesIntoCanyon } from "../world/index.js";
import { enemyTick } from "./enemy-tick.js";

/** Lost in 20 seconds. */
const FADE = 1 / 1200;
/** Either side of the nose, radians. */
export const CONE = Math.PI / 6;

function fade(target: WorldTarget): void {
  if (target.detection > 0) target.detection = Math.max(0, target.detection - FADE * enemyTick.stride);
}

function isInCone({ x, y }: WorldTarget): boolean {
  const off = Math.atan2(y - player.y, x - player.x) - radians(player.heading - 90);
  const turns = off / (2 * Math.PI);
  return Math.abs(turns - Math.round(turns)) * 2 * Math.PI <= CONE;
}

/** The radar looks at a target; mountains hide what stands on the ground behind them. */
function see(target: WorldTarget): void {
  if (!kindOf(target).fliesHigh && radarBlocked(player, target)) fade(target);
  else target.detection = 1;
}

/** One tick of a live target's level. */
export function updateDetection(target: WorldTarget): void {
  const d2 = (target.x - player.x) ** 2 + (target.y - player.y) ** 2;
  const isNear = d2 <= RADAR_SQ;
  if (enemyTick.isJetHidden) {
    if (isNear && kindOf(target).fliesHigh && seesIntoCanyon(target)) target.detection = 1;
    else fade(target);
  } else if (kindOf(target).staysOnRadar) {
    if (isNear) see(target);
  } else if (isNear && isInCone(target) && d2 <= (target.radarRangeSq ?? RADAR_SQ)) see(target);
  else fade(target);
}

/** Aircraft stay on the radar that has found them, and show at any distance: the next sortie's jet has found none. */
export function radarNewSortie(): void {
  for (const target of worldTargets) if (kindOf(target).place === "air") target.detection = 0;
}
