/** What a hit does to the player's jet. */

import { audio } from "../audio/index.js";
import { hasTouchedDown, player } from "../core/player.js";
import { isInvulnerableSeed } from "../core/test-seeds.js";

/** The jet can be engaged: it is up, manned and whole. */
export function playerEngageable(): boolean {
  return !player.isCrashing && !player.ejected && player.alpha > 0;
}

/** Takes health off the jet; at none it goes down. From the touchdown on nothing more can kill it. */
export function hurtJet(damage: number): void {
  if (!isInvulnerableSeed() && !hasTouchedDown()) player.health -= damage;
  if (player.health > 0 || player.isCrashing) return;
  player.health = 0;
  player.isCrashing = true;
  audio.triggerCrashAudio();
}
