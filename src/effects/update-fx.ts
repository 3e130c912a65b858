/** All short-lived effects of the flown world together: their tick, their end and their number. */

import { booms, clearBlastParts, updateBlastParts } from "./blasts/blast-parts.js";
import { fires, updateFires } from "./blasts/burn-sites.js";
import { debris, updateDebris } from "./blasts/debris.js";
import { clearPendingBlasts, updatePendingBlasts } from "./blasts/explode.js";
import { shrapnel, updateShrapnel } from "./blasts/shrapnel.js";
import { sparks, updateSparks } from "./blasts/sparks.js";
import { clearFlashes, updateFlashes } from "./ordnance/flames.js";
import { clearPuffs, puffCount, updatePuffs } from "./smoke/puffs.js";
import { coolPlumes, updatePlumes } from "./smoke/smoke-columns.js";
import { updateWind } from "./smoke/wind.js";

/** One tick. */
export function updateFx(): void {
  updateWind();
  updatePendingBlasts();
  updateBlastParts();
  updatePuffs();
  updateDebris();
  updateShrapnel();
  updateSparks();
  updateFlashes();
  updatePlumes();
  updateFires();
}

/** Leaves the long smoke columns: they fill themselves in again when they are next in view. */
export function clearFx(): void {
  clearPendingBlasts();
  clearBlastParts();
  clearPuffs();
  clearFlashes();
  for (const list of [debris, shrapnel, sparks, fires]) list.clear();
  coolPlumes();
}

/** Smoke puffs, and all other moving effects together. */
export function fxCounts(): [puffs: number, others: number] {
  return [puffCount(), booms.count + debris.count + sparks.count + shrapnel.count];
}
