/** What the drones carry, which their leaders fire as if it were theirs. */

import { PIXELS_PER_MILE, SHADOW_OFFSET } from "../../core/constants.js";
import type { Pose } from "../../core/geometry.js";
import { type CcaDrone, type DroneId, drones } from "../../core/sortie/wingman.js";

/** On its way back it fires for its leader from this near its slot on. */
const WITH_LEADER = 2 * PIXELS_PER_MILE;

/** The drone that fires this weapon for its leader now. */
export function droneFor(leader: DroneId, weapon: string): CcaDrone | null {
  const drone = drones[leader];
  if (!drone.weapons[weapon]) return null;
  const isThere = drone.state === "wing" || (drone.state === "join" && drone.slotAway < WITH_LEADER);
  return isThere ? drone : null;
}

export function droneRounds(leader: DroneId, weapon: string): number {
  return droneFor(leader, weapon)?.weapons[weapon] ?? 0;
}

/** Where a shot leaves the drone: its drawn centre, and `gx`, `gy` on the ground below. */
export interface DroneLaunch extends Pose {
  gx: number;
  gy: number;
}

/** Takes one round off the drone. */
export function droneTake(drone: CcaDrone, weapon: string): DroneLaunch {
  drone.weapons[weapon]--;
  const { x, y, heading } = drone;
  return { x, y, gx: x + SHADOW_OFFSET.x, gy: y + SHADOW_OFFSET.y, heading };
}

export function isArmed({ weapons }: Readonly<CcaDrone>): boolean {
  for (const weapon in weapons) if (weapons[weapon] > 0) return true;
  return false;
}
