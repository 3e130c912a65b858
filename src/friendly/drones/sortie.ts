/** The drones' sortie: parked and loaded at first, and in the air, behind their leaders, once those fly. */

import { type Point, radians } from "../../core/geometry.js";
import { isNearView } from "../../core/screen/camera.js";
import { carrier } from "../../core/ship/carrier.js";
import { type CcaDrone, drones, newDrone } from "../../core/sortie/wingman.js";
import { payloadManager } from "../../weapons/index.js";
import type { Leader } from "../formation.js";
import { isLeadAirborne } from "../lead.js";
import { drawnOnStand, waitingStand } from "../stands.js";
import { leaderOf, SLOTS } from "./leaders.js";

/** Off the runway's middle, metres: on the connector, behind the wingman. */
const CONNECTOR = { lead: 47, wing: 62 } as const;
/** They come up so far behind their slots, a little faster than the leader, once nobody sees where they stood. */
const BEHIND = 2500;
const FASTER = 2;
export const OUT_OF_VIEW = 300;

export function dronesNewSortie(): void {
  const areReady = payloadManager.dronesUnlocked();
  for (const id of ["lead", "wing"] as const) {
    const load = areReady ? payloadManager.droneLoadout(id) : {};
    Object.assign(drones[id], newDrone(id), {
      state: areReady ? "parked" : "off",
      weapons: { ...load },
      sortieLoad: load,
      parked: areReady ? waitingStand(CONNECTOR[id], carrier.droneSpots[id]) : null,
    });
  }
}

function behindSlot({ id }: CcaDrone, { x, y, heading }: Readonly<Leader>): Point {
  const angle = radians(heading);
  const { right, back } = SLOTS[id];
  return {
    x: x + Math.cos(angle) * right - Math.sin(angle) * (back + BEHIND),
    y: y + Math.sin(angle) * right + Math.cos(angle) * (back + BEHIND),
  };
}

/** Puts it into the air behind its leader, or at a point, on its way to its slot. */
export function launch(drone: CcaDrone, leader: Readonly<Leader>, from = behindSlot(drone, leader)): void {
  drone.x = drone.prevX = from.x;
  drone.y = drone.prevY = from.y;
  drone.heading = drone.prevHeading = leader.heading;
  drone.speed = leader.speed + FASTER;
  drone.state = "join";
  drone.slotAway = Infinity;
  drone.parked = null;
}

/** Each tick while it waits. */
export function followIntoAir(drone: CcaDrone): void {
  const leader = isLeadAirborne() ? leaderOf(drone) : null;
  if (!leader) return;
  const spot = drone.parked && drawnOnStand(drone.parked);
  if (!spot || !isNearView(spot, OUT_OF_VIEW)) launch(drone, leader);
}
