/**
 * While the player reads the laptop, the land round the jet is built in the time that the page has to spare; behind the
 * loading screen, too, in the gaps that drawing the ground leaves.
 */

import { playerCentreX, playerCentreY } from "../../core/jet/player.js";
import { isGameRunning } from "../../core/run-flags.js";
import { terrainReadyNear, updateTerrainBuilds } from "../../streaming/index.js";

/** Less time than this is not worth a step, ms. */
const LEAST_TIME = 4;

let isAsked = false;

function useIdleTime(idle: IdleDeadline): void {
  isAsked = false;
  if (isGameRunning) return;
  const x = playerCentreX();
  const y = playerCentreY();
  if (terrainReadyNear(x, y)) return;
  if (idle.timeRemaining() >= LEAST_TIME) updateTerrainBuilds({ x, y }, idle.timeRemaining());
  // Where pictures take their time, the page may idle several times between two frames.
  buildAhead();
}

/** Takes what time is left until the next frame. */
export function buildAhead(): void {
  if (isAsked) return;
  isAsked = true;
  requestIdleCallback(useIdleTime);
}
