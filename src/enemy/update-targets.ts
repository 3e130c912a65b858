/**
 * The enemy's share of every tick: one walk over all that can be destroyed, in the list's order. Most of it is far
 * away, so a target is first asked only for what every record has: its type, its place and whether it lives.
 */

import { player } from "../core/jet/player.js";
import { isGameRunning, isPaused } from "../core/run-flags.js";
import { isLandUnit, kindOf } from "../core/world/target-kinds.js";
import { worldTargets } from "../core/world/world-lists.js";
import type {
  Compound,
  CompoundPart,
  EnemyFighter,
  LandUnit,
  Vessel,
  WorldTarget,
} from "../core/world/world-target.js";
import { jetHidden } from "../world/index.js";
import { updateFighter } from "./air/fighter.js";
import { updatePart } from "./compounds/part-action.js";
import { updateRuins } from "./compounds/part-ruin.js";
import { emitDamageSmoke } from "./damage-smoke.js";
import { enemyTick } from "./enemy-tick.js";
import { updateSamTruck } from "./fire/sam-truck.js";
import { silenceGuns } from "./fire/shots.js";
import { updateUnitFire } from "./fire/unit-fire.js";
import { findReach, isInReach } from "./fire/victim.js";
import { updateDetection } from "./radar-picture.js";
import { isUnderOrders, stepRoute } from "./roads/orders.js";
import { updateRoutePlanner } from "./roads/route-planner.js";
import { updateSectors } from "./roads/sector-handover.js";
import { updateTraffic } from "./roads/traffic.js";
import { updateVessel } from "./sea/patrol.js";
import { joinRoad } from "./vehicles/join-road.js";
import { updateTank } from "./vehicles/tank-patrol.js";
import { updateVehicle } from "./vehicles/update-vehicle.js";
import { updateWreck } from "./wrecks.js";

/** From the jet, squared world units: farther off, vehicles and tanks stand still. */
const VEHICLE_REACH_SQ = 8000 ** 2;
const TANK_REACH_SQ = 2500 ** 2;

/** Fire first, then the way it moves. */
function act(target: WorldTarget): void {
  const { body } = kindOf(target);
  if (body === "fighter") {
    if (enemyTick.isFighting) updateFighter(target as EnemyFighter);
    return;
  }
  const isHull = body === "hull";
  if (!isHull && !isLandUnit(target)) return;
  // First of all: it may have become a SAM site, or have ceased to be one.
  if (target.vehicle === "sam_truck") updateSamTruck(target as LandUnit);
  if (enemyTick.isFighting && isInReach(target)) updateUnitFire(target);
  if (isHull) updateVessel(target as Vessel);
  else moveLandUnit(target as LandUnit);
}

/** Units under orders drive wherever they are. */
function moveLandUnit(unit: LandUnit): void {
  if (isUnderOrders(unit) && !unit.mission) stepRoute(unit);
  const d2 = (unit.x - player.x) ** 2 + (unit.y - player.y) ** 2;
  if (d2 > VEHICLE_REACH_SQ) return;
  if (unit.vehicle) {
    // When a piece of land is finished, all its vehicles want a road: one of them a tick.
    if (!enemyTick.hasSoughtRoad) enemyTick.hasSoughtRoad = joinRoad(unit);
    updateVehicle(unit);
  } else if (kindOf(unit).body === "tank" && d2 <= TANK_REACH_SQ) updateTank(unit);
}

function updateTarget(target: WorldTarget): void {
  if (!target.alive) {
    updateWreck(target);
    return;
  }
  act(target);
  updateDetection(target);
  emitDamageSmoke(target);
}

export function updateTargetDetection(): void {
  enemyTick.isFighting = isGameRunning && !isPaused;
  enemyTick.isJetHidden = jetHidden();
  enemyTick.hasSoughtRoad = false;
  findReach();
  updateRoutePlanner();
  updateSectors();
  updateTraffic();
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    const { body } = kindOf(target);
    if (body === "bridge") continue;
    if (body === "part") {
      if (target.alive && enemyTick.isFighting) updatePart(target as CompoundPart);
      continue;
    }
    if (body === "compound") {
      if (target.unplaced) continue;
      updateRuins(target as Compound);
    }
    updateTarget(target);
  }
  silenceGuns();
}
