/**
 * The enemy's share of every tick: one walk over all that can be destroyed, in the list's order. Most of it is far
 * away, where it has its turn only now and then, and moves on by all the ticks between.
 */

import { player } from "../core/jet/player.js";
import { isGameRunning, isPaused } from "../core/run-flags.js";
import { RADAR_SQ } from "../core/sortie/weapon-constants.js";
import { warTime } from "../core/time/clock.js";
import { isSamTruck, kindOf, type TargetKind } from "../core/world/target-kinds.js";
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
import { updateTaxiways } from "./air/ground-run.js";
import { answerNextCall } from "./command.js";
import { updatePart } from "./compounds/part-action.js";
import { updateRuins } from "./compounds/part-ruin.js";
import { emitTargetSmoke } from "./damage-smoke.js";
import { enemyTick } from "./enemy-tick.js";
import { dropLostLocks } from "./fire/lock-on.js";
import { updateSamTruck } from "./fire/sam-truck.js";
import { silenceGuns } from "./fire/shots.js";
import { updateUnitFire } from "./fire/unit-fire.js";
import { findReach, isInReach } from "./fire/victim.js";
import { updateDetection } from "./radar-picture.js";
import { updateTraffic } from "./roads/driving/traffic.js";
import { isUnderOrders, stepRoute } from "./roads/orders/orders.js";
import { updateSectors } from "./roads/orders/sector-handover.js";
import { updateRoutePlanner } from "./roads/routes/route-planner.js";
import { updateVessel } from "./sea/patrol.js";
import { joinRoad } from "./vehicles/join-road.js";
import { updateTank } from "./vehicles/tank-patrol.js";
import { updateVehicle } from "./vehicles/update-vehicle.js";
import { updateWreck } from "./wrecks.js";

/** From the jet, squared world units: farther off, vehicles and tanks stand still. */
const VEHICLE_REACH_SQ = 8000 ** 2;
const TANK_REACH_SQ = 2500 ** 2;
/** Beyond the jet's radar, world units, what stands or drives on land has its turn every so many ticks. */
const SEEN_FROM = Math.sqrt(RADAR_SQ);
const STRIDE = 16;

/** By the place in `worldTargets`: it was far from everything at its last turn. Nobody is in a list that has changed. */
let isFar_i: boolean[] = [];
let turn = 0;

/** Nor can it reach any of our aircraft. */
function isFarOff(target: WorldTarget, { place, body }: TargetKind): boolean {
  if (place !== "land" || body === "compound" || isInReach(target)) return false;
  return Math.abs(target.x - player.x) > SEEN_FROM || Math.abs(target.y - player.y) > SEEN_FROM;
}

/** Fire first, then the way it moves. */
function act(target: WorldTarget, { body }: TargetKind): void {
  if (body === "fighter") {
    if (enemyTick.isFighting) updateFighter(target as EnemyFighter);
    return;
  }
  const isHull = body === "hull";
  const isOnLand = body === "tank" || body === "vehicle" || body === "site";
  if (!isHull && !isOnLand) return;
  // First of all: it may have become a SAM site, or have ceased to be one.
  if (isSamTruck(target)) updateSamTruck(target as LandUnit);
  if (enemyTick.isFighting && isInReach(target)) updateUnitFire(target);
  if (isHull) updateVessel(target as Vessel);
  else moveLandUnit(target as LandUnit, body);
}

/** Units under orders drive wherever they are. */
function moveLandUnit(unit: LandUnit, body: TargetKind["body"]): void {
  if (isUnderOrders(unit) && !unit.mission) stepRoute(unit);
  const d2 = (unit.x - player.x) ** 2 + (unit.y - player.y) ** 2;
  if (d2 > VEHICLE_REACH_SQ) return;
  if (unit.vehicle) {
    // When a piece of land is finished, all its vehicles want a road: one of them a tick.
    if (!enemyTick.hasSoughtRoad) enemyTick.hasSoughtRoad = joinRoad(unit);
    updateVehicle(unit);
  } else if (body === "tank" && d2 <= TANK_REACH_SQ) updateTank(unit);
}

function updateTarget(target: WorldTarget, kind: TargetKind): void {
  if (!target.alive) {
    updateWreck(target);
    return;
  }
  act(target, kind);
  updateDetection(target);
  emitTargetSmoke(target);
}

export function updateTargetDetection(): void {
  enemyTick.now = warTime();
  enemyTick.isFighting = isGameRunning && !isPaused;
  enemyTick.isJetHidden = jetHidden();
  enemyTick.hasSoughtRoad = false;
  findReach();
  answerNextCall();
  updateRoutePlanner();
  updateSectors();
  updateTraffic();
  updateTaxiways();
  turn = (turn + 1) % STRIDE;
  if (isFar_i.length !== worldTargets.length) isFar_i = worldTargets.map(() => false);
  for (let i = 0; i < worldTargets.length; i++) {
    enemyTick.stride = isFar_i[i] ? STRIDE : 1;
    if ((i + turn) % enemyTick.stride > 0) continue;
    const target = worldTargets[i];
    const kind = kindOf(target);
    isFar_i[i] = isFarOff(target, kind);
    const { body } = kind;
    if (body === "bridge") continue;
    if (body === "part") {
      if (target.alive && enemyTick.isFighting) updatePart(target as CompoundPart);
      continue;
    }
    if (body === "compound") {
      if (target.unplaced) continue;
      updateRuins(target as Compound);
    }
    updateTarget(target, kind);
  }
  silenceGuns();
  dropLostLocks();
}
