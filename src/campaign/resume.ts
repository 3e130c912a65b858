/** Takes up a saved campaign from the Resume card. */

import type { DifficultyName } from "../core/campaign/difficulty.js";
import { gameState } from "../core/campaign/game-state.js";
import { fightersLoad, vehicleLoad } from "../enemy/index.js";
import { showMenu } from "../hud/index.js";
import { missionsLoad, sceneThen } from "../missions/index.js";
import { loadGame, nextMissionSave, recordResume } from "../saves/index.js";
import type { SaveRecord } from "../saves/save-store.js";
import { setupIslands } from "../streaming/index.js";
import { theaterManager } from "../theatre/index.js";
import { payloadManager } from "../weapons/index.js";
import { setLandShapes } from "../world/index.js";
import { placeForTakeoff } from "./launch/takeoff-placement.js";
import { missionWon } from "./mission-start.js";
import { behindTheatreWait } from "./screens/theatre-wait.js";

/** Makes the saved theatre anew and puts everything in it where it was. */
function rebuildTheatre(): void {
  payloadManager.resetUnlocks();
  // A save from before the loadouts were kept has none: those of the campaign played before must not fly on.
  payloadManager.importLoadouts(gameState.loadouts ?? {});
  theaterManager.generateTheater(gameState.seed ?? "");
  // Where they may stand is asked of this theatre's land, not of the one played before.
  setLandShapes(theaterManager.islands);
  vehicleLoad(gameState.vehicles);
  fightersLoad(theaterManager.islands, gameState.fighters);
  missionsLoad();
  setupIslands(theaterManager);
  placeForTakeoff();
}

function openLaptop(): void {
  showMenu("theater");
  theaterManager.draw();
}

function takeUp(save: SaveRecord, difficulty: DifficultyName): void {
  if (!loadGame(save.data)) throw new Error("the save describes no campaign");
  gameState.difficulty = difficulty;
  rebuildTheatre();
  recordResume(save, difficulty);
}

export function resumeCampaign(save: SaveRecord, difficulty: DifficultyName): Promise<void> {
  return behindTheatreWait(async () => {
    takeUp(save, difficulty);
    // A mission that was won leads to where the campaign has come since, and never begins the next one anew over that.
    for (let next = nextMissionSave(gameState); next && missionWon(); next = nextMissionSave(gameState))
      takeUp(next, difficulty);
    // A player who left before a scene, or during a mission's last one, has not missed it.
    await sceneThen(openLaptop);
  }, "This save could not be read. Your other saves are untouched.");
}
