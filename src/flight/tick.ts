/**
 * The game's one physics tick, 60 a second. Every subsystem takes its step here, in a fixed order, so that each sees
 * what the ones before it left.
 */

import { audio } from "../audio/index.js";
import { camera } from "../core/camera.js";
import { now } from "../core/clock.js";
import { VIEW_SQUASH } from "../core/constants.js";
import { cannonRadar } from "../core/mission.js";
import { player } from "../core/player.js";
import { updateSortieWaits } from "../core/sortie-waits.js";
import type { WorldTarget } from "../core/world-target.js";
import { emitAfterburnerParticles, emitVaporParticles, updateVesselWakes } from "../drawing/index.js";
import {
  type CloudManager,
  updateEjection,
  updateForecast,
  updateFx,
  updateParticles,
} from "../effects/index.js";
import { updateCoastal, updateShelters, updateTargetDetection, vesselsTick } from "../enemy/index.js";
import { holdOnTanker, updateAwacs, updateTanker, updateUavs, updateWingman } from "../friendly/index.js";
import { updateCruiseMusic } from "../hud/index.js";
import { updateMissions } from "../missions/index.js";
import { theaterManager } from "../theatre/index.js";
import {
  deployFlares,
  fireWeapon,
  nearHome,
  playerEngageable,
  updateCountermeasures,
  updateGunSolution,
  updateProjectiles,
} from "../weapons/index.js";
import { updateCarrier } from "./carrier/carrier-movement.js";
import { updateCrashGlide } from "./damage/crash-glide.js";
import { updateDamage } from "./damage/damage.js";
import { emitRisingSmoke, fireBuzz } from "./damage/damage-smoke.js";
import { boundaryCheck } from "./edge/boundary-check.js";
import { keyHeld } from "./input/key-bindings.js";
import { letGoOfTappedKeys } from "./input/keyboard.js";
import { burnFuel, updateFlameout } from "./jet/fuel.js";
import { rememberLookAhead, updateLookAhead } from "./jet/look-ahead.js";
import { updateEscortSounds, updateLoopSounds } from "./jet/loop-sounds.js";
import { jetStep, updatePlayerPosition } from "./jet/motion.js";
import { washFromJet, washFromOthers } from "./jet/smoke-wash.js";
import { updateBankAngle, updateHeading } from "./jet/steering.js";
import { updateThrottle } from "./jet/throttle.js";
import { updateLandform } from "./landform/landform-flight.js";
import { updateAirfields } from "./landing/airfields.js";
import { captureOnCarrier } from "./landing/capture.js";
import { updateGear } from "./landing/gear.js";
import { updateLanding, updateRollSpeed } from "./landing/glide.js";
import { updateClimbOut, updateTakeoff } from "./landing/takeoff.js";
import { updateManeuver } from "./maneuvers/maneuver.js";
import { updateWaypoints } from "./waypoints.js";

/** A held countermeasures key runs one more programme this often. */
const FLARES_AGAIN_MS = 1000;

/** Engine, wounds, fuel and the way flown. */
function flyJet(): void {
  rememberLookAhead();
  updateThrottle();
  updateRollSpeed();
  updateFlameout();
  updateDamage();
  if (player.isCrashing) updateCrashGlide();
  else burnFuel();
  updatePlayerPosition();
  updateBankAngle();
  updateManeuver();
}

/** Everybody else on the map: the tanker, the ship, the enemy. */
function moveWorld(): void {
  const isEngageable = playerEngageable();
  updateTanker();
  updateCarrier();
  updateShelters(theaterManager.islands, player, isEngageable);
  updateCoastal(theaterManager.islands, isEngageable && !player.isTakingOff && !player.isLanding);
  vesselsTick();
  updateTargetDetection();
  updateVesselWakes();
}

function takeOffAndLand(): void {
  updateAirfields();
  captureOnCarrier();
  updateLanding();
  updateTakeoff();
  updateClimbOut();
}

const feelsCannon = (target: WorldTarget): boolean => !target.heavyOnly;

/** The cannon fires by itself once its radar has something in the sights that it can hurt. */
function fireAutomaticGun(isFireHeld: boolean): void {
  const fires = cannonRadar() === 2 && player.gunTargets.some(feelsCannon);
  if (fires) fireWeapon();
  else if (player.autoGun && !isFireHeld) audio.stopCannon();
  player.autoGun = fires;
}

function mayDeployFlares(): boolean {
  return !player.flaresWasHeld || now() - player.lastFlareTime > FLARES_AGAIN_MS;
}

function useWeapons(): void {
  player.disarmed = nearHome();
  if (player.disarmed) audio.stopCannon();
  const isFireHeld = keyHeld("fire");
  if (isFireHeld) fireWeapon();
  updateGunSolution();
  fireAutomaticGun(isFireHeld);

  if (player.isHoldingFlares && mayDeployFlares()) deployFlares();
  player.flaresWasHeld = player.isHoldingFlares;
  updateCountermeasures();
}

function trailSmokeAndFire(): void {
  emitAfterburnerParticles();
  emitVaporParticles();
  emitRisingSmoke();
  fireBuzz();
  washFromJet();
}

function moveFlight(): void {
  updateWingman();
  updateUavs();
  updateEscortSounds();
  updateAwacs();
}

export function updatePhysics(clouds: CloudManager | null): void {
  flyJet();
  moveWorld();
  clouds?.update(jetStep.dx * camera.zoom, jetStep.dy * VIEW_SQUASH * camera.zoom);
  takeOffAndLand();
  updateWaypoints();
  updateLoopSounds();
  // The land may take the stick before the turn, the tanker's drogue after it.
  updateLandform();
  updateHeading();
  holdOnTanker();
  useWeapons();
  updateGear();
  boundaryCheck();
  trailSmokeAndFire();
  moveFlight();
  updateMissions();
  updateForecast();
  updateCruiseMusic();
  updateProjectiles();
  updateParticles();
  updateFx();
  updateEjection();
  washFromOthers();
  updateLookAhead();
  updateSortieWaits();
  letGoOfTappedKeys();
}
