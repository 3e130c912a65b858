/** The tanker's tick, its way home and its end. */

import { PIXELS_PER_KM, PIXELS_PER_MILE } from "../../core/constants.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { tanker } from "../../core/sortie/tanker.js";
import { explode } from "../../effects/index.js";
import { isWarnedOfFuel } from "../controllers/fuel-calls.js";
import { magicTankerLost } from "../controllers/reports.js";
import { tankerOnScreen } from "./call-up.js";
import { approachDrogue, breakContact } from "./contact.js";
import { swingDrogue, trailHose } from "./drogue.js";
import { updateProbes } from "./probe.js";
import { flyTanker, isTankerHome } from "./racetrack.js";
import { isAwaited } from "./reach.js";
import { endForgottenVisit, isWingmanPluggedIn } from "./wingman-visit.js";

/** It goes home once the jet is two kilometres off. */
export const SERVED = 2 * PIXELS_PER_KM;
/** The jet has left it behind: this far away, or so much farther than it started. */
const LEFT_BEHIND = 60 * PIXELS_PER_MILE;
const LEFT_AFTER_START = 15 * PIXELS_PER_MILE;

function leave(): void {
  breakContact(false);
  tanker.active = false;
  tanker.sabre = null;
}

/** Everybody who came for fuel has had it. A lead who is low on it may be on his way, whoever called the tanker. */
function isServed(): boolean {
  if (tanker.lock || isAwaited()) return false;
  return tanker.gaveFuel || (tanker.sabreFed && !tanker.called && !isWarnedOfFuel());
}

export function updateTanker(): void {
  updateProbes();
  if (!tanker.active) return;
  const jet = playerCentre();
  const away = Math.hypot(jet.x - tanker.x, jet.y - tanker.y);
  tanker.t++;
  flyTanker();
  // Nobody sees it vanish.
  const isAboard = isTankerHome() && !tankerOnScreen();
  const isLeftBehind = away > Math.max(LEFT_BEHIND, tanker.spawnD + LEFT_AFTER_START) && !isAwaited();
  if (isAboard || isLeftBehind) {
    leave();
    return;
  }
  endForgottenVisit();
  trailHose(away);
  swingDrogue(tanker.lock !== null || isWingmanPluggedIn());
  const { isCrashing, isLanding, isTakingOff, isClimbing } = player;
  if (isCrashing || isLanding || isTakingOff || isClimbing) {
    breakContact(false);
    return;
  }
  approachDrogue();
  if (tanker.mode === "pattern" && away > SERVED && isServed()) tanker.mode = "rtb";
}

/** An enemy shot has reached it. Shot down, it is gone for the sortie. */
export function tankerHit(damage: number): void {
  if (!tanker.active) return;
  tanker.health -= damage;
  if (tanker.health > 0) return;
  explode(tanker.x, tanker.y, "air", { size: 1.3 });
  leave();
  tanker.lost = true;
  magicTankerLost();
}
