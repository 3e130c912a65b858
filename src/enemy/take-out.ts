/** Takes a target out of the world that has not been shot down: it flies home, or its side mission is over. */

import { wingman } from "../core/sortie/wingman.js";
import { projectiles, worldTargets } from "../core/world/world-lists.js";
import type { WorldTarget } from "../core/world/world-target.js";
import { playerShooter, wingmanShooter } from "../weapons/index.js";

/** It is gone, and nothing that was after it finds it any more. */
export function takeOut(target: WorldTarget): void {
  const place = worldTargets.indexOf(target);
  if (place >= 0) worldTargets.splice(place, 1);
  for (const shot of projectiles) if (shot.type === "missile" && shot.target === target) shot.target = null;
  for (const { lock } of [playerShooter, wingmanShooter])
    if (lock.target === target) Object.assign(lock, { target: null, isReady: false });
  if (wingman.target === target) wingman.target = null;
}
