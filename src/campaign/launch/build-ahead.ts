/**
 * While the player reads the laptop, the land round the jet is built in the time that the page has to spare; behind the
 * loading screen, too, in the gaps that drawing the ground leaves.
 */

import { playerCentre } from "../../core/jet/player.js";
import { terrainReadyNear, updateTerrainBuilds } from "../../streaming/index.js";

/** Less time than this is not worth a step, ms. */
const LEAST_TIME = 4;

let isAsked = false;

function useIdleTime(idle: IdleDeadline): void {
  isAsked = false;
  if (idle.timeRemaining() < LEAST_TIME) return;
  const { x, y } = playerCentre();
  if (!terrainReadyNear(x, y)) updateTerrainBuilds({ x, y }, idle.timeRemaining());
}

/** Takes what time is left until the next frame. */
export function buildAhead(): void {
  if (isAsked) return;
  isAsked = true;
  requestIdleCallback(useIdleTime);
}
