/**
 * The states of a land unit under orders, as its fields say them, and the only places where they change:
 *
 *   sent → waiting for a way (`pendingGoal`) → driving (`route`) → holding its spot (`holding`)
 *
 * A new order may come in any of them. A unit that drives keeps to its route until it has a way to the new goal.
 */

import { radians } from "../../../core/geometry.js";
import type { LandUnit, VehicleRoute } from "../../../core/world/world-target.js";

export function sendOff(unit: LandUnit, x: number, y: number): void {
  unit.goal = { x, y };
  unit.pendingGoal = unit.goal;
  unit.waited = 0;
}

/** It leaves whatever it did before: its patrol, its town, its spot. */
export function setOut(unit: LandUnit, route: VehicleRoute): void {
  unit.route = route;
  // Where no dry way leads to its spot, the route ends at another one.
  const [x, y] = route.pts.slice(-2);
  unit.goal = { x, y };
  unit.pendingGoal = unit.holding = null;
  unit.parked = false;
  unit.leash = undefined;
  // A tank on patrol knows its heading by the compass alone.
  if (!unit.vehicle && !unit.moved && unit.patrolHeading) unit.heading = radians(unit.patrolHeading - 90);
  unit.moved = true;
}

/** It still waits for its way, but beside the place where it stood. */
export function waitAside(unit: LandUnit, route: VehicleRoute): void {
  const [x, y] = route.pts.slice(-2);
  unit.route = route;
  unit.goal = { x, y };
}

export function arrive(unit: LandUnit): void {
  if (unit.pendingGoal) {
    // It has only pulled over, or was on its way elsewhere: it still waits for a way.
    unit.route = null;
    unit.goal = unit.pendingGoal;
    return;
  }
  unit.holding = unit.goal ?? { x: unit.x, y: unit.y };
  unit.route = unit.goal = null;
  unit.parked = true;
  unit.retreat = false;
}
