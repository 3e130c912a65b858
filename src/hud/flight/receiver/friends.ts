/** The places to fly to and the friendly aircraft on the warning receiver. */

import { carrierApproachHeading } from "../../../core/carrier.js";
import { player } from "../../../core/player.js";
import { activeWaypoints, type Waypoint } from "../../../core/waypoint.js";
import { type CcaDrone, drones, wingman } from "../../../core/wingman.js";
import { droneAirborne, jollyInAir } from "../../../friendly/index.js";
import { DRONE_GREY, GREEN, JOLLY_COLOR, MSN_COLOR, WHITE, WINGMAN_COLOR } from "../hud-style.js";
import { type Marks, markShape, placeMark } from "../marks.js";
import { placeHeld, placeOnRing } from "./scope.js";

/** An aircraft as a narrow triangle pointing right: its tip, and its tail corners' distance. */
export function aircraftShape(tip: number, tail: number, outline?: number) {
  const x = Math.cos(2.5) * tail;
  const y = Math.sin(2.5) * tail;
  return markShape((graphics) => {
    graphics.poly([tip, 0, x, y, x, -y]).fill(WHITE);
    if (outline !== undefined) graphics.poly([tip, 0, x, y, x, -y]).stroke({ color: outline, width: 0.8 });
  });
}

/** The rescue helicopter: a ring with a cross in it. */
export function helicopterShape(r: number, arm: number, width: number) {
  return markShape((graphics) =>
    graphics
      .circle(0, 0, r)
      .moveTo(-arm, 0)
      .lineTo(arm, 0)
      .moveTo(0, -arm)
      .lineTo(0, arm)
      .stroke({ color: WHITE, width }),
  );
}

const WINGMAN = aircraftShape(6, 5);
const DRONE = aircraftShape(5.5, 4.5);
const JOLLY = helicopterShape(5, 3, 1.5);
const MISSION_DOT = markShape((graphics) => graphics.circle(0, 0, 3).fill(WHITE));
const PLACE_DOT = markShape((graphics) => graphics.circle(0, 0, 2.5).fill(WHITE));
const SELECTED = markShape((graphics) =>
  graphics.rect(-5, -5, 10, 10).fill({ color: WHITE, alpha: 0.6 }).stroke({ color: WHITE, width: 2 }),
);
/** Where landing jets come from: a line out to the right, with an arrowhead that points back in. */
const APPROACH = markShape((graphics) =>
  graphics
    .moveTo(8, 0)
    .lineTo(18, 0)
    .moveTo(23, -2.6)
    .lineTo(20, 0)
    .lineTo(23, 2.6)
    .stroke({ color: WHITE, width: 1.5 }),
);

/** Compass degrees as a turn of shapes that point right. */
export function turnOf(heading: number): number {
  return ((heading - 90) * Math.PI) / 180;
}

/** The turn towards where a landing jet comes from; null for places that aren't landed on. */
function approachTurn({ type, dir }: Waypoint): number | null {
  if (type === "carrier") return turnOf(carrierApproachHeading() + 180);
  return type === "airport" && dir ? Math.atan2(-dir.y, -dir.x) : null;
}

export function drawWaypoints(marks: Marks): void {
  for (let i = 0; i < activeWaypoints.length; i++) {
    const waypoint = activeWaypoints[i];
    const { x, y } = placeOnRing(waypoint);
    const isMission = waypoint.type === "mission";
    if (i === player.selectedWaypointIndex) {
      placeMark(marks, SELECTED, x, y, 0, isMission ? MSN_COLOR : GREEN);
      const turn = approachTurn(waypoint);
      if (turn !== null) placeMark(marks, APPROACH, x, y, turn, GREEN);
    } else if (isMission) placeMark(marks, MISSION_DOT, x, y, 0, MSN_COLOR);
    else if (waypoint.type !== "jolly") placeMark(marks, PLACE_DOT, x, y);
  }
}

function drawDrone(marks: Marks, drone: CcaDrone): void {
  if (!droneAirborne(drone)) return;
  const { x, y } = placeHeld(drone);
  placeMark(marks, DRONE, x, y, turnOf(drone.heading), DRONE_GREY);
}

export function drawFriends(marks: Marks): void {
  if (wingman.active) {
    const { x, y } = placeHeld(wingman);
    placeMark(marks, WINGMAN, x, y, turnOf(wingman.heading), WINGMAN_COLOR);
  }
  drawDrone(marks, drones.lead);
  drawDrone(marks, drones.wing);
  const jolly = jollyInAir();
  if (!jolly) return;
  const { x, y } = placeHeld(jolly);
  placeMark(marks, JOLLY, x, y, 0, JOLLY_COLOR);
}
