/** Green boxes round the enemy's ground targets and hulls, with rings round those that the gun's radar has. */

import { LIFT_PER_HEIGHT, TERRAIN_MAX_HEIGHT, VIEW_SQUASH } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import { isNearView, isOnScreen } from "../../core/screen/camera.js";
import { targetsNearView } from "../../core/world/near-view.js";
import { kindOf } from "../../core/world/target-kinds.js";
import { isPlaced, type WorldTarget } from "../../core/world/world-target.js";
import { TARGET_GLOW } from "../../weapons/fire-control/green-lines.js";
import { bodyOf, boxRound, GreenMark, playerShooter } from "../../weapons/index.js";

/** Targets this far outside the view get no box, screen px at zoom 1. */
const MARGIN = 100;
/** A target this far outside it, world units, is not drawn in the view however high its ground. */
const FAR = MARGIN / VIEW_SQUASH + TERRAIN_MAX_HEIGHT * LIFT_PER_HEIGHT;

const box = boxRound(100);
const rings = [78, 96].map((radius) => new GreenMark((context) => context.circle(0, 0, radius), TARGET_GLOW));

/** Its lock has boxes of its own. */
function isLockedOn(target: WorldTarget): boolean {
  const { sensor, target: locked } = playerShooter.lock;
  return sensor === "box" && locked === target;
}

function isBoxed(target: WorldTarget): boolean {
  return target.alive && kindOf(target).isBoxed && !isLockedOn(target) && isPlaced(target);
}

export function drawTargetBoxes(): void {
  if (player.alpha <= 0 || player.isCrashing) return;
  for (const target of targetsNearView()) {
    if (!isNearView(target, FAR) || !isBoxed(target)) continue;
    const body = bodyOf(target);
    if (!isOnScreen(body, MARGIN)) continue;
    box.place(body);
    if (player.gunTargets.includes(target)) for (const ring of rings) ring.place(body);
  }
}
