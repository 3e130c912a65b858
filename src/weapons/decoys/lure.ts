/** What flares and chaff do: each gives every missile that comes for an aircraft one chance to take it instead. */

import { isRadarGuided } from "../../core/arsenal/arsenal.js";
import { chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { DEGREE, type Pose, toFrame } from "../../core/geometry.js";
import type { Particle } from "../../core/sortie/particle.js";
import type { Missile, MissileTarget } from "../../core/sortie/projectile.js";
import { projectiles } from "../../core/world/world-lists.js";

/** Missiles farther away don't see the decoy, world units. */
export const CM_RANGE = 2 * PIXELS_PER_MILE;
const CM_RANGE_SQ = CM_RANGE ** 2;
/** A heat seeker takes a flare; less often behind a lit afterburner, which is the hotter. */
export const FLARE_P = 0.9;
export const FLARE_HOT_P = 0.3;
/** A radar missile takes chaff; nearly always when the aircraft flies square to its radar and stands still in its eyes. */
export const CHAFF_P = 0.2;
export const CHAFF_NOTCH_P = 0.95;
/** Off square by no more than this. */
export const NOTCH_DEGREES = 5;
const NOTCH_COS = Math.sin(NOTCH_DEGREES * DEGREE);

/** True for an aircraft that flies square to its line to the radar that guides the missile, if one does. */
function inNotch({ x, y, heading }: Readonly<Pose>, { siteX, siteY }: Missile): boolean {
  if (siteX === Infinity) return false;
  const line = { x: x - siteX, y: y - siteY };
  return Math.abs(toFrame(line, heading).ahead) <= NOTCH_COS * (Math.hypot(line.x, line.y) || 1);
}

/** The throws for every enemy missile that comes for an aircraft, which has just released a decoy; `isHot`: its afterburner is lit. */
export function releaseCountermeasures(
  aircraft: MissileTarget,
  pose: Readonly<Pose>,
  decoy: Particle,
  isHot: boolean,
): void {
  for (const missile of projectiles) {
    if (missile.type !== "missile" || !missile.isEnemy || missile.target !== aircraft) continue;
    if ((missile.x - pose.x) ** 2 + (missile.y - pose.y) ** 2 > CM_RANGE_SQ) continue;
    if (isRadarGuided(missile.name)) {
      if (
        decoy.kind.lures === "radar-guided" &&
        chance() < (inNotch(pose, missile) ? CHAFF_NOTCH_P : CHAFF_P)
      )
        missile.target = decoy;
    } else if (decoy.kind.lures === "heat-seeking" && chance() < (isHot ? FLARE_HOT_P : FLARE_P))
      missile.target = decoy;
  }
}
