/** What hits do to a drone: badly hurt it goes home by itself, and worse brings it down for the sortie. */

import { isInvulnerableSeed } from "../../core/campaign/test-seeds.js";
import { SHADOW_OFFSET } from "../../core/constants.js";
import { pointAlong } from "../../core/geometry.js";
import type { CcaDrone } from "../../core/sortie/wingman.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";
import { explode } from "../../effects/index.js";
import { DAMAGE_STAGES } from "../../flight/damage/damage.js";
import { callForDrone, droneAirborne, sendHome } from "./flight.js";

/** The wreck goes in so far ahead and so much later, world units and ms. */
const WRECK_DRIFT = 500;
const WRECK_FALLS = 2200;

export function droneHit(drone: CcaDrone, damage: number): void {
  if (!(droneAirborne(drone) || drone.state === "landing") || isInvulnerableSeed()) return;
  drone.health -= damage;
  if (drone.health <= 0) {
    shootDown(drone);
    return;
  }
  const isBurning = drone.health <= DAMAGE_STAGES.fire;
  if (!drone.hitCalled) {
    drone.hitCalled = true;
    if (!isBurning) callForDrone(drone, "drone_damaged");
  }
  if (!isBurning || drone.state === "rtb" || drone.state === "landing") return;
  sendHome(drone);
  callForDrone(drone, "drone_rtb_damage");
}

function shootDown(drone: CcaDrone): void {
  drone.health = 0;
  drone.state = "lost";
  drone.landing = null;
  explode(drone.x, drone.y, "air", { size: 0.7 });
  const shadow = { x: drone.x + SHADOW_OFFSET.x, y: drone.y + SHADOW_OFFSET.y };
  const { x, y } = pointAlong(shadow, drone.heading, WRECK_DRIFT);
  laterInSortie(WRECK_FALLS, () => explode(x, y, "medium", { size: 0.6 }));
  callForDrone(drone, "drone_lost");
}
