/** Aircraft push the smoke aside that they fly through. */

import { player, playerCentre } from "../../core/jet/player.js";
import { isNearView } from "../../core/screen/camera.js";
import { type CcaDrone, drones, wingman } from "../../core/sortie/wingman.js";
import { NEAR_VIEW, targetsNearView } from "../../core/world/near-view.js";
import { isBandit } from "../../core/world/target-kinds.js";
import { jetWash } from "../../effects/index.js";
import { droneAirborne } from "../../friendly/index.js";

/** Share of the flying height below which the jet stirs nothing. */
const LOWEST_WASH = 0.3;

export function washFromJet(): void {
  const height = player.shadowOffsetMultiplier;
  if (height <= LOWEST_WASH || player.isExploded || player.alpha === 0) return;
  const { x, y } = playerCentre();
  jetWash({ x, y, prevX: x - (player.x - player.prevX), prevY: y - (player.y - player.prevY) }, height);
}

function washFromDrone(drone: CcaDrone): void {
  if (droneAirborne(drone) && isNearView(drone, NEAR_VIEW)) jetWash(drone);
}

export function washFromOthers(): void {
  washFromDrone(drones.lead);
  washFromDrone(drones.wing);
  if (wingman.active && isNearView(wingman, NEAR_VIEW)) jetWash(wingman);
  for (const target of targetsNearView())
    if (target.alive && isNearView(target, NEAR_VIEW) && isBandit(target)) jetWash(target);
}
