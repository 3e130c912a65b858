/**
 * How the ship moves: north along her course to the line level with the fighting, round a holding pattern there,
 * or, once the player has struck a coastal sector, along a way of her own to the water off its shore.
 */

import { gameState } from "../../core/campaign/game-state.js";
import { carrierAnchored, isSecured, syncCarrierPresence } from "../../core/campaign/mission.js";
import { THEATER_SIZE } from "../../core/constants.js";
import { away, bearingTo, DEGREE, type Pose, turnBetween } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import { carrier, carrierPivotWorld, placeCarrierPivot } from "../../core/ship/carrier.js";
import type { CarrierRoute, HoldingPattern } from "../../core/ship/carrier-course.js";
import { theaterManager } from "../../theatre/index.js";
import { isPlanning, orderHold, updateCarrierOrders } from "../orders/carrier-orders.js";
import { CLEAR_U } from "../orders/reroute-planner.js";
import { holdLength, holdPose } from "./holding-pattern.js";
import { carrierPathAt } from "./route-north.js";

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

/** Brings her turning point and her heading to where she comes in this tick. */
function moveTo(pose: Readonly<Pose>): void {
  placeCarrierPivot(pose);
  carrier.heading = pose.heading;
}

function changeSpeed(target: number): void {
  const change = target - carrier.speed;
  carrier.speed += clamp(change, -ACCELERATION, ACCELERATION);
}

/** The line that the ship does not pass: level with the fighting; infinitely far when nothing is left to fight for. */
function stopLine(): number {
  if (carrierAnchored()) return carrierPivotWorld().y;
  if (gameState.mission === 2) return THEATER_SIZE / 2;
  const contested = theaterManager.islands.filter(({ name }) => !isSecured(name));
  return Math.max(...contested.flatMap(({ airports }) => airports.map(({ y }) => y)));
}

function steamNorth(): void {
  const pivotY = carrierPivotWorld().y;
  const line = stopLine();
  const left = Math.max(0, pivotY - line);
  const mayHold = left <= HOLD_BEFORE_LINE && !carrierAnchored() && carrier.holdFailed !== line;
  if (mayHold && !isPlanning()) orderHold(line);
  // Slow enough to come to rest on the line.
  changeSpeed(Math.min(wantedPace(), Math.sqrt(2 * ACCELERATION * left)));
  carrier.speed = Math.min(carrier.speed, left);
  moveTo(carrierPathAt(pivotY - carrier.speed * Math.cos((carrier.heading * Math.PI) / 180)));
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
  moveTo(holdPose(hold));
}

/** The fighting has moved on, so the ship goes on north at the end of her lap. */
function isLineFarNorthOf(hold: HoldingPattern): boolean {
  if (carrier.relocated) return false;
  return stopLine() < hold.py - hold.R - HOLD_SLACK;
}

/** At the end of a reroute she looks for a holding pattern; without room for one she stops where she is. */
function drift(): void {
  if (carrier.holdFailed === null && !isPlanning()) orderHold("route", CLEAR_U);
  changeSpeed(0);
}

function steamReroute(route: CarrierRoute): void {
  changeSpeed(wantedPace());
  const [x, y] = route.pts[route.i];
  const isLast = route.i === route.pts.length - 1;
  const reach = isLast ? END_REACHED : POINT_REACHED;
  const isReached = away({ x, y }, carrierPivotWorld()) < reach;
  if (isReached && isLast) {
    carrier.route = null;
    return;
  }
  if (isReached) route.i++;
  steerFor(route.pts[route.i]);
}

/** A ship turns only as she moves. */
function steerFor([goalX, goalY]: readonly [x: number, y: number]): void {
  const pivot = carrierPivotWorld();
  const off = turnBetween(carrier.heading, bearingTo(pivot, { x: goalX, y: goalY }));
  const most = carrier.speed / TURN_RADIUS / DEGREE;
  const heading = (carrier.heading + clamp(off, -most, most) + 360) % 360;
  const course = heading * DEGREE;
  moveTo({
    x: pivot.x + carrier.speed * Math.sin(course),
    y: pivot.y - carrier.speed * Math.cos(course),
    heading,
  });
}
