/** The player's jet as those who fly with it see it. */

import { player, playerCentreX, playerCentreY, playerEngageable } from "../core/jet/player.js";
import type { Flyer } from "./steering.js";

const pose: Flyer = { x: 0, y: 0, heading: 0, speed: 0, bank: 0 };

/** Every call fills the same record. */
export function leadPose(): Readonly<Flyer> {
  pose.x = playerCentreX();
  pose.y = playerCentreY();
  pose.heading = player.heading;
  pose.speed = player.currentSpeed;
  pose.bank = player.bankAngle;
  return pose;
}

/** In free flight, neither lost nor on its way up or down. */
export function isLeadAirborne(): boolean {
  return !player.isTakingOff && !player.isClimbing && !player.isLanding && playerEngageable();
}

/** On its landing run, or with its gear coming down for one. */
export function isLeadLanding(): boolean {
  return player.isLanding || (player.gear > 0.5 && !player.isTakingOff && !player.isClimbing);
}
