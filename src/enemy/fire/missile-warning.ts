/** The missile warning. It means the pilot who hears it; of those for his companions he hears what goes on near him. */

import { audio } from "../../audio/index.js";
import { player, playerEngageable } from "../../core/jet/player.js";
import type { MissileTarget } from "../../core/sortie/projectile.js";
import { warTime } from "../../core/time/clock.js";
import { wingAudible } from "../../friendly/index.js";

/** Warnings that come together are one, ms. */
const TOGETHER = 333;
/** A companion's, right beside him, is this much fainter than his own: he knows whom it means. */
const FOR_OTHERS = 0.5;
/** Fainter than this it is not worth its place among the sounds. */
const INAUDIBLE = 0.02;

/** The last one that was heard. */
const latest = { at: -Infinity, loudness: 0 };

/** Somebody's missile, or the radar that will guide it, is after this aircraft. */
export function soundWarning(prey: MissileTarget, loudness: number): void {
  const isForHim = prey === player && playerEngageable();
  const heard = loudness * (isForHim ? 1 : FOR_OTHERS * wingAudible(prey.x, prey.y));
  // One for him is heard through one for somebody else.
  const isSaid = warTime() - latest.at < TOGETHER && heard <= latest.loudness;
  if (heard < INAUDIBLE || isSaid) return;
  latest.at = warTime();
  latest.loudness = heard;
  audio.playOneShot("missile-warning", heard);
}
