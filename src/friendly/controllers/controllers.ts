/** The voices that accompany a sortie, tick by tick. */

import { player } from "../../core/player.js";
import { playerEngageable } from "../../weapons/index.js";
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
