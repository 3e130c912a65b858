/** The places to fly to and the friendly aircraft on the warning receiver. */

import { type Point, type Pose, radians } from "../../../core/geometry.js";
import { jetShadow } from "../../../core/jet/landing-aim.js";
import { player } from "../../../core/jet/player.js";
import { carrier, carrierApproachHeading, carrierLocalToWorld } from "../../../core/ship/carrier.js";
import { activeWaypoints, type Waypoint } from "../../../core/sortie/waypoint.js";
import { drones, wingman } from "../../../core/sortie/wingman.js";
import type { StampBatch } from "../../../effects/index.js";
import { droneAirborne, jollyInAir } from "../../../friendly/index.js";
import { DRONE_GREY, GREEN, JOLLY_COLOR, MSN_COLOR, WHITE, WINGMAN_COLOR } from "../hud-style.js";
import { cssColour } from "../painting.js";
import { type DisplaySymbol, newSymbol } from "../symbol-sheet.js";
import { toScopeHeld, toScopeRing } from "./scope.js";

/** An aircraft as a narrow triangle pointing right: its tip, and its tail corners' distance. */
export function aircraftSymbol(tip: number, tail: number, outline?: number): DisplaySymbol {
  const x = Math.cos(2.5) * tail;
  const y = Math.sin(2.5) * tail;
  return newSymbol(2 * tip, 2 * tip, (context) => {
    context.beginPath();
    context.moveTo(tip, 0);
    context.lineTo(x, y);
    context.lineTo(x, -y);
    context.closePath();
    context.fill();
    if (outline === undefined) return;
    context.strokeStyle = cssColour(outline);
    context.lineWidth = 0.8;
    context.stroke();
  });
}

/** The rescue helicopter: a ring with a cross in it. */
export function helicopterSymbol(r: number, arm: number, width: number): DisplaySymbol {
  return newSymbol(2 * r + width, 2 * r + width, (context) => {
    context.beginPath();
    context.arc(0, 0, r, 0, 2 * Math.PI);
    context.moveTo(-arm, 0);
    context.lineTo(arm, 0);
    context.moveTo(0, -arm);
    context.lineTo(0, arm);
    context.lineWidth = width;
    context.stroke();
  });
}

/** A round dot; `outline` is the width of a dark line round it. */
export function dotSymbol(r: number, outline = 0): DisplaySymbol {
  return newSymbol(2 * r + outline, 2 * r + outline, (context) => {
    context.beginPath();
    context.arc(0, 0, r, 0, 2 * Math.PI);
    context.fill();
    if (outline === 0) return;
    context.strokeStyle = "rgba(0, 0, 0, 0.6)";
    context.lineWidth = outline;
    context.stroke();
  });
}

const WINGMAN = aircraftSymbol(6, 5);
const DRONE = aircraftSymbol(5.5, 4.5);
const JOLLY = helicopterSymbol(5, 3, 1.5);
const MISSION_DOT = dotSymbol(3);
const PLACE_DOT = dotSymbol(2.5);
const SELECTED = newSymbol(12, 12, (context) => {
  context.fillStyle = "rgba(255, 255, 255, 0.6)";
  context.fillRect(-5, -5, 10, 10);
  context.lineWidth = 2;
  context.strokeRect(-5, -5, 10, 10);
});
/** Where landing jets come from: an arrow on the right that points in. */
const APPROACH = newSymbol(48, 10, (context) => {
  context.beginPath();
  context.moveTo(23, 0);
  context.lineTo(9, 0);
  context.moveTo(14, -4);
  context.lineTo(9, 0);
  context.lineTo(14, 4);
  context.lineWidth = 1.5;
  context.stroke();
});

/** Compass degrees as a turn of shapes that point right. */
export function turnOf(heading: number): number {
  return radians(heading - 90);
}

const isLandedOn = ({ type, dir }: Waypoint): boolean =>
  type === "carrier" || (type === "airport" && dir !== undefined);

/** Deck and runways lie as the jet's shadow has them: who follows their approach line has the landing mark on it. */
export function placeOnScope(waypoint: Waypoint): Point {
  if (!isLandedOn(waypoint)) return toScopeRing(waypoint);
  const { x, y } = waypoint.type === "carrier" ? carrierLocalToWorld(carrier.deckTouchdown) : waypoint;
  const shadow = jetShadow();
  return toScopeRing({ x: x - shadow.x + player.x, y: y - shadow.y + player.y });
}

/** Marks where landing jets come from at a place that is landed on. */
function drawApproach(marks: StampBatch, waypoint: Waypoint, place: Readonly<Point>): void {
  if (!isLandedOn(waypoint)) return;
  const { type, dir } = waypoint;
  const approach = marks.next(APPROACH.texture, place, GREEN);
  approach.rotation =
    dir && type === "airport" ? Math.atan2(-dir.y, -dir.x) : turnOf(carrierApproachHeading() + 180);
}

export function drawWaypoints(marks: StampBatch): void {
  for (let i = 0; i < activeWaypoints.length; i++) {
    const waypoint = activeWaypoints[i];
    const isMission = waypoint.type === "mission";
    const isSelected = i === player.selectedWaypointIndex;
    // The helicopter has its own symbol.
    if (waypoint.type === "jolly" && !isSelected) continue;
    const symbol = isSelected ? SELECTED : isMission ? MISSION_DOT : PLACE_DOT;
    const tint = isMission ? MSN_COLOR : isSelected ? GREEN : WHITE;
    const place = placeOnScope(waypoint);
    marks.next(symbol.texture, place, tint);
    if (isSelected) drawApproach(marks, waypoint, place);
  }
}

function drawFriend(marks: StampBatch, symbol: DisplaySymbol, at: Pose, tint: number): void {
  const mark = marks.next(symbol.texture, toScopeHeld(at), tint);
  if (symbol !== JOLLY) mark.rotation = turnOf(at.heading);
}

export function drawFriends(marks: StampBatch): void {
  if (wingman.active) drawFriend(marks, WINGMAN, wingman, WINGMAN_COLOR);
  if (droneAirborne(drones.lead)) drawFriend(marks, DRONE, drones.lead, DRONE_GREY);
  if (droneAirborne(drones.wing)) drawFriend(marks, DRONE, drones.wing, DRONE_GREY);
  const jolly = jollyInAir();
  if (jolly) drawFriend(marks, JOLLY, jolly, JOLLY_COLOR);
}
