/**
 * The launch, from the click on Start Sortie to the running game: a second in which the button's press is seen, a fade
 * to black with the loading screen in it, the land built round the jet, and the black lifting once the player takes
 * off.
 */

import { audio, isAudioStarted, setAudioStarted } from "../../audio/index.js";
import { gameState } from "../../core/campaign/game-state.js";
import { playerCentre } from "../../core/jet/player.js";
import { setGameRunning } from "../../core/run-flags.js";
import { fadeToBlack, isAllBlack, liftBlack } from "../../core/screen/launch-black.js";
import { pageElement } from "../../core/screen/page.js";
import { app } from "../../core/screen/renderer.js";
import { now } from "../../core/time/clock.js";
import { settleCamera } from "../../flight/index.js";
import { holdUnseenFlight, showNotice, surveyTheatre } from "../../hud/index.js";
import { patchLatest, saveLoadouts, setFlownSinceLoad } from "../../saves/index.js";
import { carrierToLastSector, prepareCarrierRoutes } from "../../ship/index.js";
import { setupIslands, terrainReadyNear, updateTerrainBuilds } from "../../streaming/index.js";
import { BUILD_RANGE } from "../../streaming/terrain-builds.js";
import { fastFightersNewSortie, motorPoolsNewSortie, theaterManager } from "../../theatre/index.js";
import { payloadManager } from "../../weapons/index.js";
import { terrainTilesSettled } from "../../world/index.js";
import { loadBeats } from "./beat-pulse.js";
import { resetGame } from "./new-sortie.js";
import { briefReady, listenToBriefKeys, openBrief, pollBrief } from "./takeoff-brief.js";

/** Milliseconds: from the click to the fade, the fade to black, music out and game sound in, the black lifting. */
const LAUNCH = { press: 1000, toBlack: 350, soundIn: 2000, fromBlack: 2000 } as const;
/** What the land gets of each frame, ms: the button's press must be seen, and behind the black only a ring turns. */
const PRESS_BUDGET = 40;
const LOAD_BUDGET = 150;
/**
 * Off a ship no land is near. Until the screen is black some of what lies as far away as a flight builds is built: the
 * engine gets to know the code before a flight's frame would feel it.
 */
const AHEAD_BUDGET = 8;
/** And between two frames, so little at a time that the next one isn't late. */
const GAP_BUDGET = 12;
/** The land must have stood ready for this many frames in a row, so that nothing pops in. */
const SETTLED_FRAMES = 8;

let launching = false;

function takeHighlightsOff(): void {
  if (gameState.highlightWeapons.length === 0) return;
  gameState.highlightWeapons = [];
  patchLatest(gameState, (data) => {
    data.highlightWeapons = [];
  });
}

/** The laptop takes no clicks, and its button shows the press, until the loading screen is up. */
function holdLaptop(on: boolean): void {
  const button = pageElement<HTMLButtonElement>("launchMissionButton");
  button.classList.toggle("loading", on);
  button.disabled = on;
  pageElement("laptop").classList.toggle("launching", on);
}

/** The game's sound waits for the takeoff; the first click of the program may wake the sound engine. */
function holdSound(): void {
  audio.fadeTo(0);
  if (isAudioStarted || !audio.ctx) return;
  audio.ctx.resume().then(() => {
    audio.startEngine();
    setAudioStarted(true);
  });
}

export function prepareSortie(): void {
  payloadManager.applyToPlayer();
  motorPoolsNewSortie(theaterManager);
  fastFightersNewSortie(theaterManager);
  setupIslands(theaterManager);
  resetGame();
  setFlownSinceLoad(true);
}

/** Builds the land near a point, or up to a distance from it. */
function buildAround(x: number, y: number, budgetMs: number, radius?: number): void {
  const end = now() + budgetMs;
  // A step ends early after heavy work, for the sake of a flight's frames: here the next one follows at once.
  while (!terrainReadyNear(x, y, radius) && now() < end) updateTerrainBuilds({ x, y }, end - now());
}

/** True when nothing round the jet waits to be built. Land that cannot be built holds nobody up. */
function buildLand(budgetMs: number): boolean {
  const { x, y } = playerCentre();
  try {
    buildAround(x, y, budgetMs);
    const isReady = terrainReadyNear(x, y);
    if (isReady && !isAllBlack()) buildAround(x, y, AHEAD_BUDGET, BUILD_RANGE);
    return isReady && terrainTilesSettled();
  } catch (error) {
    console.error("Part of the land could not be built:", error);
    return true;
  }
}

/** Under the black: the laptop is put away, the displays take the theatre in, and the ship plans its way. */
function clearStage(): void {
  pageElement("payloadMenu").hidden = true;
  pageElement("laptop").hidden = true;
  holdLaptop(false);
  surveyTheatre(theaterManager);
  prepareCarrierRoutes();
  carrierToLastSector();
}

function reveal(): void {
  setGameRunning(true);
  launching = false;
  liftBlack(LAUNCH.fromBlack);
  holdUnseenFlight();
}

/** While the graphics card is busy with the last frame, the page would idle. */
function buildBetweenFrames(): void {
  if (launching && !buildLand(GAP_BUDGET)) setTimeout(buildBetweenFrames);
}

/** Builds the land and shows the loading screen, frame by frame, until the game is revealed. */
function waitForTakeoff(clickedAt: number): void {
  let settled = 0;
  let stage: "laptop" | "fading" | "loading" | "ready" = "laptop";
  const frame = (): void => {
    if (!launching) return;
    requestAnimationFrame(frame);
    settleCamera();
    settled = buildLand(isAllBlack() ? LOAD_BUDGET : PRESS_BUDGET) ? settled + 1 : 0;
    if (stage === "laptop" && now() - clickedAt >= LAUNCH.press) {
      stage = "fading";
      fadeToBlack(LAUNCH.toBlack);
      openBrief({
        takeoff() {
          audio.setMusic(null, LAUNCH.soundIn / 1000);
          audio.fadeTo(1, LAUNCH.soundIn / 1000);
        },
        reveal,
      });
    } else if (stage === "fading" && isAllBlack()) {
      stage = "loading";
      settled = 0; // The ground's pictures come only now.
      clearStage();
    } else if (stage === "loading" && settled >= SETTLED_FRAMES) {
      stage = "ready";
      app.render(); // The first picture of a flight takes longest: nobody sees it being drawn.
      briefReady();
    }
    pollBrief();
  };
  requestAnimationFrame(frame);
  setTimeout(buildBetweenFrames);
}

/** The laptop's Start Sortie; a second click during a launch does nothing. */
export function launchSortie(): void {
  if (launching) return;
  launching = true;
  const clickedAt = now();
  takeHighlightsOff();
  saveLoadouts();
  holdLaptop(true);
  pageElement("gameCanvas").hidden = false;
  holdSound();
  try {
    prepareSortie();
  } catch (error) {
    console.error("Failed to launch:", error);
    launching = false;
    holdLaptop(false);
    audio.stopEngine();
    audio.fadeTo(1);
    liftBlack(LAUNCH.toBlack);
    showNotice("The sortie could not be started.");
    return;
  }
  waitForTakeoff(clickedAt);
}

/** Once at boot, before the game listens to its own keys. */
export function initLaunch(): void {
  listenToBriefKeys();
  loadBeats();
}
