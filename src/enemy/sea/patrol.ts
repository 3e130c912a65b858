/** Enemy hulls circle their island; when one of them has fired, those near it sail there and circle the spot. */

import type { Vessel } from "../../core/world/world-target.js";
import { hulls } from "./hulls.js";
import { moveVessel, steerVessel, vesselTurnR } from "./steer-vessel.js";
import { emitVesselWake } from "./vessel-wakes.js";

/** World units a tick: 40 mph. */
export const SPEED = 1;
/** This near a spot is reached; so is one inside the hull's tightest circle, or it would go round it for ever. */
const ARRIVAL = 450;
/** Off its circle by this share of the radius, a hull steers back onto it as hard as it ever does. */
const BACK_WITHIN = 0.25;

/** One tick of a hull that nobody else moves. */
export function updateVessel(vessel: Vessel): void {
  const { seaGoal } = vessel;
  if (seaGoal) sailTo(vessel, seaGoal.x - vessel.x, seaGoal.y - vessel.y);
  else if (vessel.patrolRadius > 0) circle(vessel);
}

function sail(vessel: Vessel, course: number): void {
  steerVessel(vessel, course);
  moveVessel(vessel, SPEED);
  emitVesselWake(vessel);
}

function sailTo(vessel: Vessel, dx: number, dy: number): void {
  const room = Math.max(ARRIVAL, vesselTurnR(vessel, SPEED));
  if (dx * dx + dy * dy >= room * room) {
    sail(vessel, Math.atan2(dy, dx));
    return;
  }
  vessel.islandCenterX = vessel.x + dx;
  vessel.islandCenterY = vessel.y + dy;
  vessel.patrolRadius = room;
  vessel.patrolDir ??= 1;
  vessel.seaGoal = null;
}

/** One tick of all of them, while nothing else of the enemy has its turn. */
export function sailOn(): void {
  hulls.forEach(updateVessel);
}

/** Along the circle in its sense, bent back onto it from either side. */
function circle(vessel: Vessel): void {
  const dx = vessel.x - vessel.islandCenterX;
  const dy = vessel.y - vessel.islandCenterY;
  const { patrolRadius, patrolDir } = vessel;
  const off = (Math.sqrt(dx * dx + dy * dy) - patrolRadius) / (BACK_WITHIN * patrolRadius);
  const inward = Math.max(-1, Math.min(1, off));
  sail(vessel, Math.atan2(dy, dx) + patrolDir * (Math.PI / 2 + (inward * Math.PI) / 4));
}
