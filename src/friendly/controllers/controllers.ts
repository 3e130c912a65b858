/** The voices that accompany a sortie, tick by tick. */

import { isLeadAirborne } from "../lead.js";
import { updateApproach } from "./approach.js";
import { forgetLaunchCall, updateLaunchCall } from "./launch-call.js";

export function awacsNewSortie(): void {
  forgetLaunchCall();
}

export function updateAwacs(): void {
  updateLaunchCall();
  if (isLeadAirborne()) updateApproach();
}
