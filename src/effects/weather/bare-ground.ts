/** Tracks and warm engines keep fresh snow off vehicles and the ground round them: a pilot finds them at once. */

import { isNearView } from "../../core/screen/camera.js";
import { isLandUnit } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import { groundLiftAt } from "../../world/index.js";
import { BARE_PLACES, inputs } from "./inputs.js";

/** High ground is drawn so far north of its place on the map, world units. */
const LIFT = 1000;

/** Each frame in which snow lies. */
export function clearVehicles(): void {
  const { uniforms } = inputs;
  let count = 0;
  for (const target of worldTargets) {
    if (!target.alive || !isNearView(target, LIFT) || !isLandUnit(target)) continue;
    uniforms.uBare[2 * count] = target.x;
    uniforms.uBare[2 * count + 1] = target.y - groundLiftAt(target.x, target.y);
    if (++count === BARE_PLACES) break;
  }
  uniforms.uBareCount = count;
}
