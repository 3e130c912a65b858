/** Moves the campaign to its next mission and theatre, behind the black mission card. */

import { gameState, type Mission } from "../core/campaign/game-state.js";
import { liftBlack } from "../core/screen/launch-black.js";
import { wait } from "../core/time/waits.js";
import { showMenu, showNotice } from "../hud/index.js";
import { sceneThen } from "../missions/index.js";
import { saveGame } from "../saves/index.js";
import { setupIslands } from "../streaming/index.js";
import { theaterManager } from "../theatre/index.js";
import { payloadManager } from "../weapons/index.js";
import { placeForTakeoff } from "./launch/takeoff-placement.js";
import { beginMission, cannonUpgradeNews, missionWon } from "./mission-start.js";
import { missionCard } from "./screens/mission-card.js";
import { startAtHeldField } from "./takeoff-field.js";

const MISSION_LATER: Readonly<Record<number, string>> = {
  2: "SEVEN WEEKS LATER",
  3: "SIX WEEKS LATER",
  4: "TEN WEEKS LATER",
};

/** The card is painted before the new theatre keeps the game busy. */
const BLACK_FIRST_MS = 400;
const SCENE_SHOWS_MS = 1000;

function makeNextMission(): void {
  // An older campaign gets the name that its earlier missions are known by.
  gameState.campaign ??= gameState.difficulty;
  const log = gameState.missions?.log ?? [];
  beginMission((gameState.mission + 1) as Mission);
  if (gameState.missions) gameState.missions = { log };
  theaterManager.generateTheater(gameState.seed ?? "");
  setupIslands(theaterManager);
  startAtHeldField();
  placeForTakeoff();
  payloadManager.refreshUnlocks();
  cannonUpgradeNews();
  saveGame();
}

async function nextMission(): Promise<void> {
  const card = missionCard();
  // The card is as black as the sortie's end, which lies over it.
  liftBlack(BLACK_FIRST_MS);
  await wait(BLACK_FIRST_MS);
  try {
    makeNextMission();
  } catch (error) {
    console.error("Failed to begin the next mission:", error);
    card.remove();
    showMenu("main");
    showNotice("The next mission could not be started. Resume the campaign to try again.");
    return;
  }
  await card.show(
    `${theaterManager.theaterName.toUpperCase()} THEATRE`,
    MISSION_LATER[gameState.mission] ?? "",
    (context, width, height) => theaterManager.drawMap(context, width, height),
  );
  await sceneThen(() => {
    showMenu("theater");
    theaterManager.draw();
    card.remove();
  });
  // The scene rises out of the card's black.
  await wait(SCENE_SHOWS_MS);
  card.remove();
}

/** A mission won leads to the next; false while there is more to win in this one. */
export function leadToNextMission(): boolean {
  if (!missionWon()) return false;
  void nextMission();
  return true;
}
