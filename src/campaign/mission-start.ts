/** What begins anew with every mission, and where a campaign stands in its four missions. */

import { CANNON } from "../core/arsenal/guns-and-bombs.js";
import { DIFFICULTY } from "../core/campaign/difficulty.js";
import { type GameState, gameState, type Mission } from "../core/campaign/game-state.js";
import { LAST_MISSION, MISSION_MODE, MISSION_RANK_BASE } from "../core/campaign/mission.js";
import { NEW_THEATER_SIZE } from "../core/constants.js";
import { clearTakeoffPoint } from "../core/jet/takeoff-point.js";
import { clearPlumes } from "../effects/index.js";
import { jollyLoad, wingmanLoad } from "../friendly/index.js";
import { setFlownSinceLoad } from "../saves/index.js";
import { isTheatreWon } from "../theatre/index.js";

function freshMissionKeys(): Partial<GameState> {
  return {
    sectorsSecured: [],
    recentlySecured: [],
    destroyedTargets: [],
    sectorsCleared: [],
    carrierSectors: [],
    fighters: null,
    carrier: { heading: 0, x: null, y: null },
    vehicles: [],
    bridgesKnownDown: [],
    reinforcements: [],
    smoke: [],
    theaterSize: NEW_THEATER_SIZE,
    forecast: null,
    forecastLock: null,
    wingmanDown: null,
    jolly: null,
    scenesSeen: [],
    landedLocation: { type: "carrier", airportId: null, x: null, y: null, heading: 0 },
    carrierPath: 1,
    airportPairs: 1,
    airportHeadings: 1,
    militaryBases: 1,
    roadNet: 1,
  };
}

/** Puts the campaign at the start of a mission; the difficulty must be set, since it lays out mission 1. */
export function beginMission(mission: Mission): void {
  Object.assign(gameState, freshMissionKeys(), {
    mission,
    rankBase: MISSION_RANK_BASE[mission],
    theaterMode: mission === 1 ? DIFFICULTY[gameState.difficulty].terrain : MISSION_MODE[mission],
  });
  clearPlumes();
  jollyLoad(null);
  wingmanLoad();
  clearTakeoffPoint();
  setFlownSinceLoad(false);
}

/** From mission 2 on the gun is a better one: the payload page announces it like a new weapon. */
export function cannonUpgradeNews(): void {
  if (gameState.mission > 1) gameState.newWeapons.push(CANNON);
}

/** Every sector is secured and another mission follows. */
export function missionWon(): boolean {
  return gameState.mission < LAST_MISSION && isTheatreWon();
}
