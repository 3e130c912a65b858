/**
 * While the player reads the laptop, the land round the jet is built in the time that the page has to spare; behind the
 * loading screen, too, in the gaps that drawing the ground leaves.
 */

import { isAllBlack } from "../../core/launch-black.js";
import { pageElement } from "../../core/page.js";
import { playerCentreX, playerCentreY } from "../../core/player.js";
import { terrainReadyNear, updateTerrainBuilds } from "../../world/index.js";

/** Less time than this is not worth a step, ms. */
const LEAST_TIME = 4;

function useIdleTime(idle: IdleDeadline): void {
  requestIdleCallback(useIdleTime);
  const isUnseen = !pageElement("laptop").hidden || isAllBlack();
  if (!isUnseen || idle.timeRemaining() < LEAST_TIME) return;
  const x = playerCentreX();
  const y = playerCentreY();
  if (!terrainReadyNear(x, y)) updateTerrainBuilds(x, y, idle.timeRemaining());
}

/** For the rest of the run, between the frames. */
export function buildAhead(): void {
  requestIdleCallback(useIdleTime);
}
