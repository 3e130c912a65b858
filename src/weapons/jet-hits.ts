/** What a hit does to the player's jet. */

import { audio } from "../audio/index.js";
import { isInvulnerableSeed } from "../core/campaign/test-seeds.js";
import { hasTouchedDown, player } from "../core/jet/player.js";

/** Takes health off the jet; at none it goes down. From the touchdown on nothing more can kill it. */
export function hurtJet(damage: number): void {
  if (!isInvulnerableSeed() && !hasTouchedDown()) player.health -= damage;
  if (player.health > 0 || player.isCrashing) return;
  player.health = 0;
  player.isCrashing = true;
  audio.triggerCrashAudio();
}
