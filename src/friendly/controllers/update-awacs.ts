/** The voices that accompany a sortie, tick by tick. */

import { isLeadAirborne } from "../lead.js";
import { updateApproach } from "./approach.js";
import { forgetLaunchCall, updateLaunchCall } from "./launch-call.js";
import { magicNewSortie, updateMagic } from "./magic.js";
import { reportsNewSortie, watchLead } from "./reports.js";

export function awacsNewSortie(): void {
  forgetLaunchCall();
  magicNewSortie();
  reportsNewSortie();
}

export function updateAwacs(): void {
  updateLaunchCall();
  watchLead();
  // The launch call and the watch on the lead run on the ground too; the approach and magic
  // updates are skipped on ticks when the lead isn't airborne.
  if (!isLeadAirborne()) return;
  updateApproach();
  updateMagic();
}
