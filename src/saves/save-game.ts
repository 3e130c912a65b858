/** Saves the running campaign: first what lives outside its record is written into it, then the store takes a copy. */

import { gameState } from "../core/campaign/game-state.js";
import { player } from "../core/jet/player.js";
import { takeoffPoint } from "../core/jet/takeoff-point.js";
import { carrier } from "../core/ship/carrier.js";
import { plumeSave } from "../effects/index.js";
import type { Forecast } from "../effects/weather/forecast-record.js";
import { fightersSave, vehicleSave } from "../enemy/index.js";
import { jollySave } from "../friendly/index.js";
import { showNotice } from "../hud/index.js";
import { theaterManager } from "../theatre/index.js";
import { payloadManager } from "../weapons/index.js";
import { campaignLost, flownSinceLoad } from "./campaign-flags.js";
import { patchLatest, recordSave } from "./save-store.js";

/** After a landing: the next sortie takes off where the jet stands. */
export function saveGame(): void {
  if (flownSinceLoad && gameState.seed && !campaignLost) recordLanding();
  saveProgress();
}

/** After any other end of a sortie: the next one takes off where the last one did. */
export function saveProgress(): void {
  if (!gameState.seed || campaignLost) return;
  const { x, y, heading, hold, route, relocated } = carrier;
  gameState.carrier = structuredClone({ x, y, heading, hold, route, relocated });
  gameState.smoke = plumeSave();
  gameState.vehicles = vehicleSave();
  gameState.fighters = fightersSave(theaterManager.islands);
  gameState.jolly = jollySave();
  gameState.unlockedWeapons = payloadManager.weapons
    .filter((weapon) => weapon.unlocked)
    .map(({ name }) => name);
  gameState.loadouts = payloadManager.exportLoadouts();
  storeCampaign();
}

/** Notes in the newest save what the flight carries: a player who leaves before his next landing finds it loaded. */
export function saveLoadouts(): void {
  patchLatest(gameState, (data) => {
    data.loadouts = payloadManager.exportLoadouts();
  });
}

/** Notes a fresh forecast in the newest save, unless an older one is played: that takes no newer day's weather back. */
export function saveForecast(forecast: Forecast): void {
  patchLatest(gameState, (data) => {
    if ((data.day ?? 0) !== forecast.day) return;
    data.forecast = { ...forecast };
    data.forecastLock = null;
  });
}

/** Stores the record as it stands and tells the player when there was no room for it. */
function storeCampaign(): void {
  if (recordSave(gameState, { total: theaterManager.islands.length })) return;
  showNotice("This game could not be saved: the storage is full. Delete a campaign under Load Game.");
}

/** What the game has stored did not reach the disk: the shell, which writes it there, tries on. */
function savingFailed(isDiskFull: boolean): void {
  showNotice(
    isDiskFull
      ? "This game could not be saved: the disk is full. It will be saved as soon as there is room."
      : "This game could not be saved: its folder can't be written.",
  );
}

/** The shell finds this by name. */
export function publishSavingFailed(): void {
  Object.assign(globalThis, { savingFailed });
}

function recordLanding(): void {
  const { x, y, heading } = player;
  const airfield = player.isLandingAtAirport ? player.airportTarget : null;
  const airportId = airfield?.id ?? null;
  gameState.landedLocation = { x, y, heading, isLandingAtAirport: airfield !== null, airportId };
  Object.assign(takeoffPoint, { x, y, heading, isAirport: airfield !== null, airportId });
}
