/** Starts a campaign from the New game card. */

import { audio } from "../audio/index.js";
import type { DifficultyName } from "../core/campaign/difficulty.js";
import { gameState } from "../core/campaign/game-state.js";
import { isSecured } from "../core/campaign/mission.js";
import { missionForSeed, presetSectors } from "../core/campaign/test-seeds.js";
import { chance } from "../core/chance.js";
import type { Island } from "../core/world/island.js";
import { showMenu } from "../hud/index.js";
import { sceneThen } from "../missions/index.js";
import { saveGame, setCampaignLost } from "../saves/index.js";
import { setupIslands } from "../streaming/index.js";
import { pushU, theaterManager } from "../theatre/index.js";
import { payloadManager } from "../weapons/index.js";
import { placeForTakeoff } from "./launch/takeoff-placement.js";
import { beginMission, cannonUpgradeNews } from "./mission-start.js";
import { behindTheatreWait } from "./screens/theatre-wait.js";
import { startAtHeldField } from "./takeoff-field.js";

const NAME_LENGTH = 8;

/** For a campaign without a seed of the player's, and to tell two campaigns on one seed apart. */
function randomName(): string {
  return Array.from({ length: NAME_LENGTH }, () => Math.floor(chance() * 36).toString(36)).join("");
}

/** The order in which a sector falls: along the push, which runs north, then east, then from corner to corner. */
function pushOrder(island: Island): number {
  if (gameState.mission >= 3) return pushU(island.x, island.y) ?? 0;
  return gameState.mission === 2 ? island.x : -island.y;
}

/** A test seed starts with its first sectors secured; the theatre is then made again as a load would make it. */
function securePresetSectors(seed: string): void {
  const count = presetSectors(seed);
  if (count === 0) return;
  const open = theaterManager.islands
    .filter(({ name }) => name && !isSecured(name))
    .sort((a, b) => pushOrder(a) - pushOrder(b))
    .slice(0, count);
  gameState.sectorsSecured.push(...open.map(({ name }) => name));
  gameState.scenesSeen = Array.from({ length: open.length + 1 }, (_, scene) => scene);
  theaterManager.generateTheater(seed);
  payloadManager.refreshUnlocks();
}

function beginCampaign(seed: string, difficulty: DifficultyName): void {
  Object.assign(gameState, {
    seed,
    campaign: randomName(),
    difficulty,
    day: 0,
    unlockedWeapons: [],
    newWeapons: [],
    highlightWeapons: [],
    missions: null,
  });
  beginMission(missionForSeed(seed));
  setCampaignLost(false);
  audio.newMusicQueue();
  payloadManager.resetUnlocks();
  payloadManager.dropLockedWeapons();
  cannonUpgradeNews();
}

/** Starts a campaign; without a seed on one of its own. */
export function startNewGame(seedText: string, difficulty: DifficultyName): Promise<void> {
  const seed = seedText.trim() || randomName();
  return behindTheatreWait(() => {
    beginCampaign(seed, difficulty);
    theaterManager.generateTheater(seed);
    securePresetSectors(seed);
    setupIslands(theaterManager);
    startAtHeldField();
    placeForTakeoff();
    saveGame();
    return sceneThen(() => showMenu("theater"));
  }, "This campaign could not be started. Try another seed.");
}
