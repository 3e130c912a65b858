/** Calls a jet back that leaves the theatre: a warning, a last call, and far out the last takeoff again. */

import { say } from "../../audio/index.js";
import { PIXELS_PER_MILE, THEATER_SIZE } from "../../core/constants.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";
import { showBanner } from "../../hud/index.js";

/** Distances outside at which the last call comes and the sortie is called off. */
const FINAL_CALL = 3 * PIXELS_PER_MILE;
const OUT_OF_AREA = 6 * PIXELS_PER_MILE;
/** Back inside for this long, the next crossing is warned of anew. */
const FORGIVEN_TICKS = 180;
const RELAUNCH_MS = 3000;

/** The way back by compass, from the sign of the way east and south. */
const COMPASS = [
  ["northwest", "north", "northeast"],
  ["west", "", "east"],
  ["southwest", "south", "southeast"],
] as const;

/** 0 inside, 1 warned, 2 called for the last time, 3 called off. */
const crossing = { stage: 0, insideTicks: 0, isRecalled: false };

export function forgetBoundary(): void {
  crossing.stage = 0;
  crossing.insideTicks = 0;
  crossing.isRecalled = false;
}

/** Answers once that the player has been told, and now goes back to his last takeoff. */
export function takeRecall(): boolean {
  const { isRecalled } = crossing;
  crossing.isRecalled = false;
  return isRecalled;
}

/** How far a coordinate lies outside the theatre: negative before it, positive past it. */
function outside(value: number): number {
  return value < 0 ? value : Math.max(0, value - THEATER_SIZE);
}

function call(event: string, dir?: string): void {
  say(event, { speaker: "daver", dir, force: true });
}

export function boundaryCheck(): void {
  if (player.isCrashing || player.ejected || player.isLanding || player.isTakingOff) return;
  if (crossing.stage === 3) return;
  const { x, y } = playerCentre();
  const outX = outside(x);
  const outY = outside(y);
  const out = Math.max(Math.abs(outX), Math.abs(outY));
  if (out === 0) {
    if (crossing.stage > 0 && ++crossing.insideTicks > FORGIVEN_TICKS) crossing.stage = 0;
    return;
  }

  crossing.insideTicks = 0;
  const wayBack = COMPASS[1 - Math.sign(outY)][1 - Math.sign(outX)];
  if (crossing.stage === 0) {
    crossing.stage = 1;
    call("boundary_warn", wayBack);
  } else if (crossing.stage === 1 && out > FINAL_CALL) {
    crossing.stage = 2;
    call("boundary_final", wayBack);
  } else if (crossing.stage === 2 && out > OUT_OF_AREA) {
    crossing.stage = 3;
    call("boundary_rtb");
    showBanner("OUT OF THE AREA", ["BACK TO YOUR LAST TAKEOFF"]);
    laterInSortie(RELAUNCH_MS, () => {
      // A jet that is lost out there is lost: its crash leads home.
      crossing.isRecalled = !player.isCrashing;
    });
  }
}
