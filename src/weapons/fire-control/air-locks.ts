/** The two locks on aircraft: the heat seeker's and the radar's. */

import { audio } from "../../audio/index.js";
import { PIXELS_PER_MILE, UNSQUASH } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import { unit } from "../../core/numbers.js";
import type { MissileTarget } from "../../core/sortie/projectile.js";
import { now } from "../../core/time/clock.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { jetHidden } from "../../world/index.js";
import { isAirTarget, isWorldTarget } from "../aim.js";
import { distanceSq, isOnScreen, offNose } from "./bearing.js";
import { TARGET_GLOW } from "./green-lines.js";
import { GreenMark } from "./green-marks.js";

/** The seeker looks anew after this time, and sees the forward half, degrees. */
const SIDEWINDER_RETARGET_MS = 2000;
const SEEKER_CONE = 90;
/** Its tone: full near the nose, quiet from the second angle on, degrees. */
const SW_TONE_QUIET = 0.16;
const SW_TONE_FULL = 4;
const SW_NOSE_FULL = 4;
const SW_NOSE_OFF = 15;
/** The radar's wedge either side of the nose, degrees. */
const RADAR_CONE = 30;
const DIAMOND = 70;

/** Falls off by equal ratios, as the ear hears it. */
function swToneLevel(offNoseDeg: number): number {
  const away = unit((offNoseDeg - SW_NOSE_FULL) / (SW_NOSE_OFF - SW_NOSE_FULL));
  return SW_TONE_FULL * (SW_TONE_QUIET / SW_TONE_FULL) ** away;
}

/** The live aircraft nearest the nose that passes a test. */
function nearestNose(cone: number, passes: (target: WorldTarget) => boolean): WorldTarget | null {
  let best: WorldTarget | null = null;
  let least = cone;
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (!target.alive || !isAirTarget(target) || !passes(target)) continue;
    const off = offNose(target);
    if (off > least || (best && off === least)) continue;
    best = target;
    least = off;
  }
  return best;
}

function isAlive(target: MissileTarget): boolean {
  return !isWorldTarget(target) || target.alive;
}

const isSeen = ({ x, y }: WorldTarget): boolean => isOnScreen(x, y);

const HALF = DIAMOND / 2;
const diamond = new GreenMark(
  (context) => context.poly([0, -HALF * UNSQUASH, HALF, 0, 0, HALF * UNSQUASH, -HALF, 0]),
  TARGET_GLOW,
);

/** Per frame, while the heat seeker is selected and ready. */
export function updateSidewinderSeeker(isArmed: boolean): void {
  if (!isArmed) {
    player.sidewinderTarget = null;
    player.sidewinderCanFire = false;
    audio.stopSidewinder();
    return;
  }
  const held = player.sidewinderTarget;
  let target = held && isAlive(held) && offNose(held) <= SEEKER_CONE ? held : null;
  if (!target || now() >= player.sidewinderRetargetAt) {
    target = nearestNose(SEEKER_CONE, isSeen) ?? target;
    if (target) player.sidewinderRetargetAt = now() + SIDEWINDER_RETARGET_MS;
  }
  player.sidewinderTarget = target;
  player.sidewinderCanFire = target !== null && isOnScreen(target.x, target.y);
  audio.startSidewinder(target && player.sidewinderCanFire ? swToneLevel(offNose(target)) : SW_TONE_QUIET);
  if (target) diamond.place(target);
}

/** Per frame, while a radar missile is selected or still needs its guidance. */
export function updateAmraamRadar(isArmed: boolean, lockMiles = 10): void {
  if (!isArmed || jetHidden()) {
    player.amraamTarget = null;
    return;
  }
  const reach = (lockMiles * PIXELS_PER_MILE) ** 2;
  const held = player.amraamTarget;
  if (held && isAlive(held) && offNose(held) <= RADAR_CONE && distanceSq(held) <= reach) return;
  player.amraamTarget = nearestNose(RADAR_CONE, (target) => distanceSq(target) <= reach);
  if (player.amraamTarget) audio.playLock();
}
