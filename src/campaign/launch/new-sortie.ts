/** Resets everything that flies, burns or speaks for a new sortie, and puts the jet at its takeoff point. */

import { audio } from "../../audio/index.js";
import { unitHealth } from "../../core/campaign/unit-health.js";
import { JET_FLIGHT_SCALE, JET_GROUND_SCALE } from "../../core/constants.js";
import { player, resetPlayerState } from "../../core/jet/player.js";
import { carrier } from "../../core/ship/carrier.js";
import { tanker } from "../../core/sortie/tanker.js";
import { particles } from "../../core/world/world-lists.js";
import { clearFx, forecastNewSortie, plumesNewSortie, resetEjection } from "../../effects/index.js";
import {
  clearFighterWrecks,
  clearSeaWrecks,
  coastalNewSortie,
  radarNewSortie,
  resetVesselWakes,
  vehiclesNewSortie,
} from "../../enemy/index.js";
import { flightNewSortie } from "../../flight/index.js";
import {
  awacsNewSortie,
  dronesNewSortie,
  setWingmanHudVisible,
  wingmanNewSortie,
} from "../../friendly/index.js";
import { hideDialogue, mfdNewSortie, resetCruiseMusic } from "../../hud/index.js";
import { missionsNewSortie } from "../../missions/index.js";
import { shipGunsNewSortie } from "../../ship/index.js";
import { weaponsNewSortie } from "../../weapons/index.js";
import { placeForTakeoff } from "./takeoff-placement.js";

/** The order is fixed: each step finds what the ones before it have settled. */
export function resetGame(): void {
  clearFx();
  plumesNewSortie();
  vehiclesNewSortie();
  radarNewSortie();
  resetEjection();
  resetPlayerState();
  flightNewSortie();
  clearSeaWrecks();
  clearFighterWrecks();
  resetVesselWakes();
  Object.assign(tanker, { active: false, lock: null, lost: false });
  carrier.deckClosed = false;
  wingmanNewSortie();
  dronesNewSortie();
  setWingmanHudVisible(true);
  awacsNewSortie();
  shipGunsNewSortie();
  missionsNewSortie();
  coastalNewSortie();
  resetCruiseMusic();
  mfdNewSortie();
  forecastNewSortie();
  placeForTakeoff();
  player.health = unitHealth.player ?? player.maxHealth;
  player.shadowScale = JET_GROUND_SCALE / JET_FLIGHT_SCALE;
  weaponsNewSortie();
  particles.clear();
  audio.stopAllM60s();
  audio.startEngine();
  hideDialogue();
}
