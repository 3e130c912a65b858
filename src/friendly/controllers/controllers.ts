/** The voices that accompany a sortie, tick by tick. */

import { player, playerEngageable } from "../../core/jet/player.js";
import { updateApproach } from "./approach.js";
import { forgetLaunchCall, updateLaunchCall } from "./launch-call.js";

export function awacsNewSortie(): void {
  forgetLaunchCall();
}

export function updateAwacs(): void {
  updateLaunchCall();
  const isAirborne = !player.isTakingOff && !player.isClimbing && !player.isLanding && playerEngageable();
  if (isAirborne) updateApproach();
}
