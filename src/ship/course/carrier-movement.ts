/**
 * How the ship moves: north along her course to the line level with the fighting, round a holding pattern there,
 * or, once the player has struck a coastal sector, along a way of her own to the water off its shore.
 */

import { gameState } from "../../core/campaign/game-state.js";
import { carrierAnchored, isSecured, syncCarrierPresence } from "../../core/campaign/mission.js";
import { THEATER_SIZE } from "../../core/constants.js";
import { away, type Pose, turnBetween } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import { carrier, carrierPivotWorld, placeCarrierPivot } from "../../core/ship/carrier.js";
import type { CarrierRoute, HoldingPattern } from "../../core/ship/carrier-course.js";
import { theaterManager } from "../../theatre/index.js";
import { isPlanning, orderHold, updateCarrierOrders } from "../orders/carrier-orders.js";
import { CLEAR_U } from "../orders/reroute-planner.js";
import { holdLength, holdPose } from "./holding-pattern.js";
import { layOnCourse } from "./route-north.js";

/** Speeds while the jet is near the ship and while it is far off, units a tick. */
const CRUISE = 0.25;
const DASH = 1;
/** The jet is far off beyond this, world units. */
const FAR_OFF = 20_000;
/** Most change of speed in a tick. */
const ACCELERATION = 0.01;
/** A holding pattern is planned this far south of the stop line, world units. */
const HOLD_BEFORE_LINE = 4000;
/** The line must have moved on by a turn and this much before the ship leaves her pattern, world units. */
const HOLD_SLACK = 2000;
/** Tightest turn on a reroute, world units. */
const TURN_RADIUS = 3000;
/** A point of a reroute counts as reached within this, and its last one within the second, world units. */
const POINT_REACHED = 1500;
const END_REACHED = 1000;

/** Where the ship comes to in this tick: her turning point and her heading. */
const next: Pose = { x: 0, y: 0, heading: 0 };

/** The ship's tick. */
export function updateCarrier(): void {
  syncCarrierPresence();
  if (!carrier.active) return;
  updateCarrierOrders();
  if (carrier.route) steamReroute(carrier.route);
  else if (carrier.hold) steamHold(carrier.hold);
  else if (carrier.relocated) drift();
  else steamNorth();
}

/** She hurries while nobody is near who could see it. */
function wantedPace(): number {
  const jet = { x: player.x + player.width / 2, y: player.y + player.height / 2 };
  return away(jet, carrierPivotWorld()) > FAR_OFF ? DASH : CRUISE;
}

function moveOn(): void {
  placeCarrierPivot(next);
  carrier.heading = next.heading;
}

function changeSpeed(target: number): void {
  const change = target - carrier.speed;
  carrier.speed += clamp(change, -ACCELERATION, ACCELERATION);
}

/** The line that the ship does not pass: level with the fighting; infinitely far when nothing is left to fight for. */
const stopLine = { y: 0 };

function findStopLine(): void {
  if (carrierAnchored()) stopLine.y = carrierPivotWorld().y;
  else if (gameState.mission === 2) stopLine.y = THEATER_SIZE / 2;
  else {
    stopLine.y = Number.NEGATIVE_INFINITY;
    for (const island of theaterManager.islands) {
      if (isSecured(island.name)) continue;
      for (const { y } of island.airports) stopLine.y = Math.max(stopLine.y, y);
    }
  }
}

function steamNorth(): void {
  const pivotY = carrierPivotWorld().y;
  findStopLine();
  const left = Math.max(0, pivotY - stopLine.y);
  const mayHold = left <= HOLD_BEFORE_LINE && !carrierAnchored() && carrier.holdFailed !== stopLine.y;
  if (mayHold && !isPlanning()) orderHold(stopLine.y);
  // Slow enough to come to rest on the line.
  changeSpeed(Math.min(wantedPace(), Math.sqrt(2 * ACCELERATION * left)));
  carrier.speed = Math.min(carrier.speed, left);
  next.y = pivotY - carrier.speed * Math.cos((carrier.heading * Math.PI) / 180);
  layOnCourse(next);
  moveOn();
}

function steamHold(hold: HoldingPattern): void {
  changeSpeed(wantedPace());
  hold.s += carrier.speed;
  const length = holdLength(hold);
  if (hold.s >= length) {
    hold.s -= length;
    if (isLineFarNorthOf(hold)) {
      hold.s = 0;
      carrier.hold = null;
    }
  }
  holdPose(hold, next);
  moveOn();
}

/** The fighting has moved on, so the ship goes on north at the end of her lap. */
function isLineFarNorthOf(hold: HoldingPattern): boolean {
  if (carrier.relocated) return false;
  findStopLine();
  return stopLine.y < hold.py - hold.R - HOLD_SLACK;
}

/** At the end of a reroute she looks for a holding pattern; without room for one she stops where she is. */
function drift(): void {
  if (carrier.holdFailed === null && !isPlanning()) orderHold("route", CLEAR_U);
  changeSpeed(0);
}

function steamReroute(route: CarrierRoute): void {
  changeSpeed(wantedPace());
  const goal = route.pts[route.i];
  const isLast = route.i === route.pts.length - 1;
  const reach = isLast ? END_REACHED : POINT_REACHED;
  const isReached = away({ x: goal[0], y: goal[1] }, carrierPivotWorld()) < reach;
  if (isReached && isLast) {
    carrier.route = null;
    return;
  }
  if (isReached) route.i++;
  steerFor(route.pts[route.i]);
  moveOn();
}

/** A ship turns only as she moves. */
function steerFor(goal: readonly [x: number, y: number]): void {
  const { x, y } = carrierPivotWorld();
  const bearing = (Math.atan2(goal[0] - x, y - goal[1]) * 180) / Math.PI;
  const off = turnBetween(carrier.heading, bearing);
  const most = ((carrier.speed / TURN_RADIUS) * 180) / Math.PI;
  next.heading = (carrier.heading + clamp(off, -most, most) + 360) % 360;
  const course = (next.heading * Math.PI) / 180;
  next.x = x + carrier.speed * Math.sin(course);
  next.y = y - carrier.speed * Math.cos(course);
}
