/**
 * The game's one physics tick, 60 a second. Every subsystem takes its step here, in a fixed order, so that each sees
 * what the ones before it left.
 */

import { audio } from "../audio/index.js";
import { updateSortieEnds } from "../campaign/index.js";
import { canHurt } from "../core/arsenal/arsenal.js";
import { CANNON } from "../core/arsenal/guns-and-bombs.js";
import { cannonRadar } from "../core/campaign/mission.js";
import { VIEW_SQUASH } from "../core/constants.js";
import { player, playerEngageable } from "../core/jet/player.js";
import { hasLanded } from "../core/run-flags.js";
import { camera } from "../core/screen/camera.js";
import { warTime } from "../core/time/clock.js";
import { updateSortieWaits } from "../core/time/sortie-waits.js";
import type { WorldTarget } from "../core/world/world-target.js";
import { followJet } from "../drawing/index.js";
import { clouds, updateEjection, updateForecast, updateFx, updateParticles } from "../effects/index.js";
import {
  sailOn,
  updateCoastal,
  updateShelters,
  updateTargetDetection,
  updateVesselWakes,
  vesselsTick,
} from "../enemy/index.js";
import {
  boundaryCheck,
  FLY_JET,
  STAND_ON_DECK,
  TAKE_OFF_AND_LAND,
  TRAIL_SMOKE_AND_FIRE,
  updateEscortSounds,
  updateGear,
  updateHeading,
  updateLandform,
  updateLookAhead,
  updateLoopSounds,
  updateWaypoints,
  washFromOthers,
} from "../flight/index.js";
import { jetStep } from "../flight/jet/motion.js";
import {
  holdOnTanker,
  updateAwacs,
  updateRescue,
  updateTanker,
  updateUavs,
  updateWingman,
} from "../friendly/index.js";
import { updateCruiseMusic } from "../hud/index.js";
import { keyHeld, letGoOfTappedKeys } from "../input/index.js";
import { updateMissions } from "../missions/index.js";
import { STEAM_ON, updateShipGuns } from "../ship/index.js";
import { theaterManager } from "../theatre/index.js";
import {
  deployFlares,
  fireSelectedWeapon,
  nearHome,
  updateCountermeasures,
  updateGunSolution,
  updateIglooChains,
  updatePlayerLock,
  updateProjectiles,
} from "../weapons/index.js";

/** A held countermeasures key runs one more programme this often. */
const FLARES_AGAIN_MS = 1000;

function readyEnemyJets(): void {
  const isEngageable = playerEngageable();
  updateShelters(theaterManager.islands, player, isEngageable);
  updateCoastal(theaterManager.islands, isEngageable && !player.isTakingOff && !player.isLanding);
}

/** On the drogue the tanker is in the line of fire, on deck or runway the crew. */
function keepWeaponsSafe(): void {
  const { isRefueling, isTakingOff, isLanding } = player;
  player.disarmed = isRefueling || isTakingOff || isLanding || nearHome();
  if (player.disarmed) audio.stopCannon();
}

function pullTrigger(): void {
  if (keyHeld("fire")) fireSelectedWeapon();
}

const feelsCannon = (target: WorldTarget): boolean => canHurt(CANNON, target);

/** The cannon fires by itself once its radar has something in the sights that it can hurt. */
function fireAutomaticGun(): void {
  const fires = cannonRadar() === 2 && player.gunTargets.some(feelsCannon);
  if (fires) fireSelectedWeapon();
  else if (player.autoGun && !keyHeld("fire")) audio.stopCannon();
  player.autoGun = fires;
}

function mayDeployFlares(): boolean {
  return !player.flaresWasHeld || warTime() - player.lastFlareTime > FLARES_AGAIN_MS;
}

function useFlares(): void {
  if (player.isHoldingFlares && mayDeployFlares()) deployFlares();
  player.flaresWasHeld = player.isHoldingFlares;
}

function driftClouds(): void {
  clouds?.update(jetStep.dx * camera.zoom, jetStep.dy * VIEW_SQUASH * camera.zoom);
}

/** Everybody's turn, in order. `npm run bench` says what each of them costs. */
export const TURNS: readonly (() => void)[] = [
  ...FLY_JET,
  updateTanker,
  ...STEAM_ON,
  readyEnemyJets,
  vesselsTick,
  updateIglooChains,
  updateTargetDetection,
  updateVesselWakes,
  driftClouds,
  ...TAKE_OFF_AND_LAND,
  updateWaypoints,
  updateLoopSounds,
  // The land may take the stick before the turn, the tanker's drogue after it.
  updateLandform,
  updateHeading,
  holdOnTanker,
  keepWeaponsSafe,
  followJet,
  updatePlayerLock,
  pullTrigger,
  updateGunSolution,
  fireAutomaticGun,
  useFlares,
  updateCountermeasures,
  updateGear,
  boundaryCheck,
  ...TRAIL_SMOKE_AND_FIRE,
  updateRescue,
  updateWingman,
  updateUavs,
  updateEscortSounds,
  updateShipGuns,
  updateAwacs,
  updateMissions,
  updateForecast,
  updateCruiseMusic,
  updateProjectiles,
  updateParticles,
  updateFx,
  updateEjection,
  washFromOthers,
  updateLookAhead,
  updateSortieEnds,
  updateSortieWaits,
  letGoOfTappedKeys,
];

/** Sea, ships and smoke. */
const AFTER_LANDING: readonly (() => void)[] = [
  ...STEAM_ON,
  vesselsTick,
  sailOn,
  updateVesselWakes,
  ...STAND_ON_DECK,
  followJet,
  updateParticles,
  updateFx,
];

export function updatePhysics(): void {
  for (const turn of hasLanded ? AFTER_LANDING : TURNS) turn();
}
