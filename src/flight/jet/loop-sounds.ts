/** The sounds that go on for the whole flight, as loud as the jet's state and its distances make them. */

import { audio, isAudioStarted } from "../../audio/index.js";
import type { EscortId } from "../../audio/sound-records.js";
import { away, type Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { carrier } from "../../core/ship/carrier.js";
import { tanker } from "../../core/sortie/tanker.js";
import { type CcaDrone, drones, isWingmanUp, wingman } from "../../core/sortie/wingman.js";
import { seaWaveVolume } from "../../effects/index.js";
import { droneAirborne } from "../../friendly/index.js";
import { landingEngineAt } from "../landing/engine-plan.js";

/** Farther than anything is heard. */
const OUT_OF_EARSHOT = 1e9;
/** A drone's engine against a jet's. */
const DRONE_LOUDNESS = 0.7;

const distanceTo = (source: Readonly<Point>): number => away(source, playerCentre());

function updateEngineSound(): void {
  if (player.isLanding && player.landingEngine) {
    const pulledBack = landingEngineAt(player.landingEngine, player.landingProgress);
    audio.updateEngine(player.afterburnerIntensity, pulledBack, true);
  } else {
    audio.updateEngine(player.afterburnerIntensity, player.airBrakeIntensity);
  }
}

export function updateLoopSounds(): void {
  if (!isAudioStarted) return;
  updateEngineSound();
  audio.updateAirBrakeAudio(player.airBrakeIntensity);
  audio.updateTankerEngine(tanker.active ? distanceTo(tanker) : OUT_OF_EARSHOT);
  const toCarrier = carrier.active
    ? distanceTo({ x: carrier.x + carrier.width / 2, y: carrier.y + carrier.height / 2 })
    : OUT_OF_EARSHOT;
  audio.updateCarrierAudio(toCarrier, seaWaveVolume());
}

/** In the air with its engine up; on its final approach a drone counts as landed. */
function isFlying(drone: CcaDrone): boolean {
  if (drone.state === "landing") return drone.landing?.phase !== "final";
  return droneAirborne(drone);
}

function updateDroneSound(id: EscortId, drone: CcaDrone): void {
  const distance = isFlying(drone) ? distanceTo(drone) : OUT_OF_EARSHOT;
  audio.updateEscort(id, distance, drone.ab, DRONE_LOUDNESS);
}

/** The wingman and the drones, heard as they come close. */
export function updateEscortSounds(): void {
  audio.updateEscort("wing", isWingmanUp() ? distanceTo(wingman) : OUT_OF_EARSHOT, wingman.ab);
  updateDroneSound("wingDrone", drones.wing);
  updateDroneSound("leadDrone", drones.lead);
}
