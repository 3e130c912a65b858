/** The enemy's share of every tick: one walk over all that can be destroyed, in the list's order. */

import { now } from "../core/clock.js";
import { player } from "../core/player.js";
import { isGameRunning, isPaused } from "../core/run-flags.js";
import { worldTargets } from "../core/world-lists.js";
import type {
  Compound,
  CompoundPart,
  EnemyFighter,
  LandUnit,
  Vessel,
  WorldTarget,
} from "../core/world-target.js";
import { updateIglooChains } from "./compounds/compound-loss.js";
import { updatePart } from "./compounds/part-action.js";
import { updateRuins } from "./compounds/part-ruin.js";
import { emitDamageSmoke } from "./damage-smoke.js";
import { silenceGuns } from "./fire/shots.js";
import { updateUnitFire } from "./fire/unit-fire.js";
import {
  checkSector,
  stepRoute,
  updateFighter,
  updateSamTruck,
  updateVehicle,
  updateVessel,
} from "./pending.js";
import { updateDetection } from "./radar-picture.js";
import { updateTank } from "./vehicles/tank-patrol.js";
import { updateWreck } from "./wrecks.js";

/** From the jet, squared world units: farther off, vehicles and tanks without orders stand still. */
const VEHICLE_REACH_SQ = 8000 ** 2;
const TANK_REACH_SQ = 2500 ** 2;

function updateLandUnit(unit: LandUnit, d2: number): void {
  if (unit.vehicle) {
    if (d2 <= VEHICLE_REACH_SQ) updateVehicle(unit, d2);
  } else if (unit.type === "ground" && d2 <= TANK_REACH_SQ) updateTank(unit);
}

function updateLive(target: WorldTarget, isFighting: boolean, atMs: number): void {
  const dx = target.x - player.x;
  const dy = target.y - player.y;
  const d2 = dx * dx + dy * dy;
  const { type } = target;
  const isOnLand = type === "ground" || type === "sam";
  if (isOnLand) {
    const unit = target as LandUnit;
    // First, since it changes whether the truck is a launcher now.
    if (unit.vehicle === "sam_truck") updateSamTruck(unit, d2);
    if (unit.route || unit.pendingGoal || unit.answer) stepRoute(unit);
    checkSector(unit);
  }
  const isHull = type === "ship" || type === "boat";
  if (isFighting) {
    if (isOnLand || isHull) updateUnitFire(target, atMs);
    else if (type === "fighter") updateFighter(target as EnemyFighter);
  }
  if (isOnLand) updateLandUnit(target as LandUnit, d2);
  else if (isHull) updateVessel(target as Vessel);
  updateDetection(target, dx, dy);
  emitDamageSmoke(target);
}

export function updateTargetDetection(): void {
  updateIglooChains();
  const isFighting = isGameRunning && !isPaused;
  const atMs = now();
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (target.bridge || target.unplaced) continue;
    if (target.compound === true) updateRuins(target as Compound);
    if (target.type === "part") {
      if (target.alive && isFighting) updatePart(target as CompoundPart, atMs);
    } else if (target.alive) updateLive(target, isFighting, atMs);
    else updateWreck(target);
  }
  silenceGuns();
}
