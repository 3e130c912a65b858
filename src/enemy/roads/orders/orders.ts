/**
 * What a land unit does that was sent somewhere. It waits for a way, drives, stops to fight, arrives and holds its spot;
 * if it answers a report, it stands by there for a while and then goes back to the nearest compound.
 */

import type { Point } from "../../../core/geometry.js";
import { warTime } from "../../../core/time/clock.js";
import type { Island } from "../../../core/world/island.js";
import { worldTargets } from "../../../core/world/world-lists.js";
import type { Compound, LandUnit, VehicleRoute } from "../../../core/world/world-target.js";
import { theaterManager, whoseLand } from "../../../theatre/index.js";
import { roomOnDeck } from "../../../world/index.js";
import { enemyTick } from "../../enemy-tick.js";
import { GUN_RANGE } from "../../fire/unit-fire.js";
import { gunVictim, isInReach } from "../../fire/victim.js";
import { driveOn, isStopped } from "../driving/drive-on.js";
import { isOccupied } from "../driving/traffic.js";
import { BRIDGE_SIGHT, isBridgeDown, rememberBridge } from "../network/fallen-bridges.js";
import { isBehindWall, islandsOf, landKey } from "../network/lands.js";
import { closeRoadsAt } from "../network/lay-roads.js";
import { forgetSeekers, routeUnit, seekAgain } from "../routes/route-planner.js";
import { driveHalf } from "./half-way.js";
import { arrive } from "./order-states.js";
import { checkSector } from "./sector-handover.js";
import { makeWay, pullOver, sendTo } from "./send-units.js";

/** After the last report that it heard of, a unit stands by for this long, ms. */
const STAND_DOWN = 180_000;
/** Ticks between two tries of a unit that found no way. */
const RETRY = 120;
/** From middle to middle, world units. */
const IN_EACH_OTHER = 35;
/** This near to its middle a unit is on a bridge, world units. */
const ON_BRIDGE = 30;
/** Entries of the same bridge lie this near each other, world units. */
const SAME_BRIDGE = 120;
/** From here a unit sees whether its spot is free, and so much room it wants there, world units. */
const SPOT_SIGHT = 70;
const SPOT_ROOM = 40;
/** So near its spot a unit is among those that have been sent there with it, world units. */
const AMONG_OTHERS = 400;
/** Where a unit that stands down stops: so far outside a compound's ground, world units. */
const OUTSIDE = 150;
const COMPOUND_R = 600;

/** Sent somewhere, or standing by there. */
export function isUnderOrders({ route, pendingGoal, answer }: LandUnit): boolean {
  return Boolean(route ?? pendingGoal ?? answer);
}

/** One tick of a unit under orders. */
export function stepRoute(unit: LandUnit): void {
  if (unit.route) drive(unit, unit.route);
  else if (unit.pendingGoal) waitForWay(unit, enemyTick.stride);
  else standBy(unit);
}

/** The one pace of each vehicle of a tasking on all roads: so its column stays together on every way that it takes. */
const columnPaces = new WeakMap<LandUnit, number>();

/** One tick of a tasking's vehicle: it fights nobody on its way. */
export function driveForTasking(unit: LandUnit): void {
  const { route, halted } = unit;
  if (halted) return;
  if (!route) {
    if (unit.pendingGoal) waitForWay(unit, 1);
    return;
  }
  const pace = columnPaces.get(unit) ?? route.k[route.i];
  columnPaces.set(unit, pace);
  if (route.k[route.i] !== pace) route.k.fill(pace);
  if (!findsBridgeDown(unit, route) && driveOn(unit, route)) arrive(unit);
}

/** It stays where it is: its tasking is over. */
export function stopForGood(unit: LandUnit): void {
  unit.route = unit.goal = unit.pendingGoal = null;
  unit.parked = true;
}

/** A column that has stopped where its road is narrow or turns may stand in itself: then they make room while they wait. */
function waitForWay(unit: LandUnit, ticks: number): void {
  if (!unit.waited && isOccupied(unit, IN_EACH_OTHER, unit) && pullOver(unit)) return;
  unit.waited = (unit.waited ?? 0) + ticks;
  if (unit.waited < RETRY) return;
  unit.waited = 0;
  seekAgain(unit);
}

function standBy(unit: LandUnit): void {
  if (!unit.fighting && warTime() - unit.answer!.at > STAND_DOWN) standDown(unit);
}

function drive(unit: LandUnit, route: VehicleRoute): void {
  if (unit.halted || stopsToFight(unit) || findsBridgeDown(unit, route) || findsSpotTaken(unit)) return;
  if (!driveOn(unit, route, enemyTick.stride) && !staysWhereItIs(unit)) return;
  arrive(unit);
  makeWay(unit);
  checkSector(unit);
}

function stopsToFight(unit: LandUnit): boolean {
  unit.fighting = !unit.retreat && !unit.onTask && isInReach(unit) && gunVictim(unit, GUN_RANGE) !== null;
  return unit.fighting;
}

/**
 * Whoever stands on its spot may have orders to leave it and no way to do so: the unit takes another one beside it.
 */
function findsSpotTaken(unit: LandUnit): boolean {
  const { x, y, goal, pendingGoal } = unit;
  if (!goal || pendingGoal || Math.abs(goal.x - x) > SPOT_SIGHT || Math.abs(goal.y - y) > SPOT_SIGHT)
    return false;
  if (!isOccupied(goal, SPOT_ROOM, unit) || sendTo([unit], goal.x, goal.y) === 0) return false;
  unit.route = null;
  return true;
}

/** Among all who have come to the same place it can't get to its own spot: it takes the one where it has stopped. */
function staysWhereItIs(unit: LandUnit): boolean {
  const { x, y, goal, pendingGoal } = unit;
  if (!isStopped(unit) || !goal || pendingGoal || Math.hypot(goal.x - x, goal.y - y) > AMONG_OTHERS)
    return false;
  // Nobody stays on a bridge.
  if (roomOnDeck(unit) !== null) return false;
  unit.goal = { x, y };
  return true;
}

/** Looks out for the next bridge on the way; whoever comes up to one that is down tells everybody. */
function findsBridgeDown({ x, y }: LandUnit, route: VehicleRoute): boolean {
  const bridge = route.bridges[route.bi];
  if (!bridge) return false;
  const away = Math.sqrt((bridge.x - x) ** 2 + (bridge.y - y) ** 2);
  if (away < ON_BRIDGE || route.i > bridge.i) route.bi++;
  else if (away < BRIDGE_SIGHT && isBridgeDown(bridge)) {
    discovered(bridge);
    return true;
  }
  return false;
}

/** A bridge has been found down: its road is closed, and all whose way still leads over it look for another. */
function discovered(bridge: Readonly<Point>): void {
  rememberBridge(bridge);
  closeRoadsAt(bridge);
  for (const target of worldTargets) {
    const { alive, route } = target as LandUnit;
    const isAhead = ({ x, y, i }: VehicleRoute["bridges"][number]): boolean =>
      i >= route!.i && Math.hypot(x - bridge.x, y - bridge.y) <= SAME_BRIDGE;
    if (alive && route?.bridges.some(isAhead)) turnBack(target as LandUnit, route);
  }
}

function turnBack(unit: LandUnit, { pts }: VehicleRoute): void {
  unit.route = null;
  const goal = unit.goal ?? { x: pts[pts.length - 2], y: pts[pts.length - 1] };
  routeUnit(unit, goal.x, goal.y);
}

function nearestCompound(unit: LandUnit, islands: readonly Island[]): Compound | null {
  let nearest: Compound | null = null;
  let least = Infinity;
  for (const { structures } of islands)
    for (const compound of structures) {
      const away = Math.hypot(compound.x - unit.x, compound.y - unit.y);
      if (!compound.alive || compound.unplaced || away >= least || isBehindWall(unit, compound)) continue;
      nearest = compound;
      least = away;
    }
  return nearest;
}

/** Sends a unit that answered a report back to its land's nearest compound; without one it holds where it is. */
function standDown(unit: LandUnit): void {
  unit.answer = null;
  const island = whoseLand(unit);
  const compound = nearestCompound(unit, island ? islandsOf(landKey(island)) : theaterManager.islands);
  if (!compound) return;
  const { x, y, clearR = COMPOUND_R } = compound;
  const away = Math.hypot(unit.x - x, unit.y - y);
  const reach = away > 0 ? (clearR + OUTSIDE) / away : 0;
  sendTo([unit], x + (unit.x - x) * reach, y + (unit.y - y) * reach);
}

/** At every launch, once the flown world is laid out: time has passed since the last one. */
export function vehiclesNewSortie(): void {
  forgetSeekers();
  for (const target of worldTargets) {
    const unit = target as LandUnit;
    if (!unit.alive || unit.mission) continue;
    unit.fighting = false;
    if (unit.route) driveHalf(unit, unit.route);
    else if (unit.pendingGoal) {
      unit.halfOnPlan = true;
      seekAgain(unit);
    }
  }
}
