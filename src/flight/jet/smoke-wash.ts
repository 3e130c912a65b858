/** Aircraft push the smoke aside that they fly through. */

import { isNearView } from "../../core/camera.js";
import { HIGH_Z } from "../../core/constants.js";
import { player, playerCentreX, playerCentreY } from "../../core/player.js";
import { wingman } from "../../core/wingman.js";
import { worldTargets } from "../../core/world-lists.js";
import type { EnemyFighter } from "../../core/world-target.js";
import { jetWash } from "../../effects/index.js";

/** Smoke farther than this outside the view is left alone, world units. */
const MARGIN = 3000;
/** Share of the flying height below which the jet stirs nothing. */
const LOWEST_WASH = 0.3;

export function washFromJet(): void {
  const height = player.shadowOffsetMultiplier;
  if (height <= LOWEST_WASH || player.isExploded || player.alpha === 0) return;
  jetWash(
    playerCentreX(),
    playerCentreY(),
    HIGH_Z * height,
    player.x - player.prevX,
    player.y - player.prevY,
  );
}

export function washFromOthers(): void {
  if (wingman.active && isNearView(wingman.x, wingman.y, MARGIN)) {
    jetWash(wingman.x, wingman.y, HIGH_Z, wingman.x - wingman.prevX, wingman.y - wingman.prevY);
  }
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (target.type !== "fighter" || !target.alive) continue;
    const { x, y, prevX, prevY } = target as EnemyFighter;
    if (prevX === undefined || prevY === undefined || !isNearView(x, y, MARGIN)) continue;
    jetWash(x, y, HIGH_Z, x - prevX, y - prevY);
  }
}
