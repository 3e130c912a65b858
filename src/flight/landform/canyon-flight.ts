/**
 * Flying in the third mission's canyon. Over it an aircraft drops in by itself, nose down, and climbs out past the
 * rim. Down there the jet is hidden: the enemy's radars lose it, and its own is blind.
 */

import type { Point } from "../../core/geometry.js";
import { CANYON_SCALE, type CanyonState, canyon, newCanyonState } from "../../core/jet/canyon-state.js";
import { player } from "../../core/jet/player.js";
import { asShare } from "../../core/numbers.js";
import { isInCanyon, landform } from "../../world/index.js";
import { HIDDEN_DEPTH } from "../../world/sight.js";
import { nudgeUnderBridges } from "./bridge-piers.js";
import { groundUnder, isJetFlying, jetGround } from "./jet-ground.js";

/** Ticks of nose movement before the size changes, and ticks from rim to floor. */
const NOSE_TICKS = 12;
const DROP_TICKS = 36;
/** With more bank than this an aircraft waits at its height. */
const LEVEL_BANK = 15;

/** One tick towards the floor (`isDown`) or back up. */
function canyonStep(state: CanyonState, isDown: boolean, isLevel: boolean): void {
  const end = isDown ? 1 : 0;
  if (isDown ? state.k >= 1 : state.k <= 0) {
    state.k = end;
    state.pitch = 0;
    state.dir = 0;
    return;
  }
  const dir = isDown ? 1 : -1;
  if (state.dir !== dir) {
    state.dir = dir;
    const startsSettled = state.k === 1 - end;
    state.nose = startsSettled ? NOSE_TICKS : 0;
  }
  state.pitch = isDown ? -5 : 5;
  if (!isLevel) return;
  if (state.nose > 0) state.nose--;
  else state.k = asShare(state.k + dir / DROP_TICKS);
}

/** The jet's tick over a canyon. */
export function updateCanyonFlight(): void {
  const isLevel = Math.abs(player.bankAngle) < LEVEL_BANK && !player.maneuver;
  canyonStep(canyon, isJetFlying() && isInCanyon(jetGround()), isLevel);
  if (canyon.k > HIDDEN_DEPTH) nudgeUnderBridges();
}

/** One tick of another aircraft's canyon state. */
export function canyonFollow(
  aircraft: Readonly<Point> & { cy?: CanyonState },
  isFlying = true,
  isLevel = true,
): void {
  if (landform?.kind !== "canyon") {
    if (!aircraft.cy) return;
    aircraft.cy.k = 0;
    aircraft.cy.pitch = 0;
    return;
  }
  aircraft.cy ??= newCanyonState();
  canyonStep(aircraft.cy, isFlying && isInCanyon(groundUnder(aircraft)), isLevel);
}

/** The drawn size of an aircraft in the canyon. */
export function canyonScale(state: CanyonState | null | undefined): number {
  return state ? 1 - (1 - CANYON_SCALE) * state.k : 1;
}
