/**
 * Every end of a sortie but a landing: a crash, a return from the pause, the edge of the area, and on Ace the end of
 * the whole campaign. What comes after a fade first makes sure that its sortie has not been left meanwhile.
 */

import { audio } from "../audio/index.js";
import { homePoint } from "../core/airfields/home-base.js";
import { DIFFICULTY } from "../core/campaign/difficulty.js";
import { gameState } from "../core/campaign/game-state.js";
import { isJetLost, player } from "../core/jet/player.js";
import { dialogueActive, isGameRunning, isPaused, setGameRunning } from "../core/run-flags.js";
import { fadeToBlack, liftBlack } from "../core/screen/launch-black.js";
import { forgetSortieWaits, laterInSortie } from "../core/time/sortie-waits.js";
import {
  clearFade,
  clearFx,
  fadeThen,
  pilotDown,
  rescueActive,
  resetEjection,
  startRescue,
} from "../effects/index.js";
import { isCrashOver, takeRecall, takeStandstill } from "../flight/index.js";
import { hideDialogue, showBanner, showMenu } from "../hud/index.js";
import { campaignLost } from "../saves/campaign-flags.js";
import {
  campaignId,
  deleteCampaign,
  saveProgress,
  setCampaignLost,
  setFlownSinceLoad,
} from "../saves/index.js";
import { endLanding } from "./landed.js";
import { launchSortie } from "./launch/launch.js";

/** The Ace player sees the banner this long before the screen goes black. */
const CAMPAIGN_OVER_MS = 3500;
/** From a wreck's last trace to the way home. */
const CRASH_RETURN_MS = 1500;
/** Far out of the area: the fade, and when the next launch begins under it. */
const OUT_FADE_MS = 800;
const RELAUNCH_MS = 900;

/** Stops everything of the sortie that is left. The jet is not where the next one starts: later saves keep that place. */
function leaveSortie(): void {
  setFlownSinceLoad(false);
  if (isPaused) {
    // The pause has silenced the flight: nobody hears it again as it fades.
    audio.fadeTo(0);
    audio.soundBack();
  }
  hideDialogue();
  resetEjection();
  clearFx();
  audio.stopWeapons();
  audio.leaveRadio();
  forgetSortieWaits();
  setGameRunning(false);
}

/** Back to the laptop; the next sortie starts where this one did. */
function returnToPayload(): void {
  clearFade();
  leaveSortie();
  saveProgress();
  showMenu("payload");
}

/** Leaves the sortie without saving it. */
export function exitToMenu(): void {
  clearFade();
  leaveSortie();
  showMenu("main");
}

/** Ace: the campaign is deleted at once, and nothing of it is saved any more. */
function campaignOver(): void {
  if (campaignLost) return;
  setCampaignLost(true);
  const lost = campaignId(gameState);
  deleteCampaign(lost);
  showBanner("CAMPAIGN OVER", ["YOUR JET WAS LOST", "ACE: THE CAMPAIGN HAS BEEN DELETED"], 4000);
  laterInSortie(CAMPAIGN_OVER_MS, () =>
    fadeThen(() => {
      if (!isGameRunning) return;
      clearFade();
      leaveSortie();
      showMenu("main");
    }),
  );
}

/** The pause's return to ship or base. */
export function returnHome(): void {
  if (rescueActive()) {
    // He is on his way already.
    hideDialogue();
  } else if (DIFFICULTY[gameState.difficulty].permadeath && isJetLost()) {
    hideDialogue();
    campaignOver();
  } else if (player.isCrashing && pilotDown()) {
    hideDialogue();
    startRescue(homePoint(), returnToPayload);
  } else {
    returnToPayload();
  }
}

/** The same for a game that cannot go on: nobody waits for the helicopter. */
export function returnHomeAtOnce(): void {
  returnHome();
  if (isGameRunning && !campaignLost) returnToPayload();
}

/** Home by helicopter, or through black. */
function crashReturn(): void {
  if (rescueActive() || !player.isCrashing) return;
  if (DIFFICULTY[gameState.difficulty].permadeath) {
    campaignOver();
  } else if (pilotDown()) {
    startRescue(homePoint(), returnToPayload);
  } else {
    fadeThen(() => {
      if (isGameRunning) returnToPayload();
    });
  }
}

/**
 * After each tick: a jet that has landed ends its sortie, a crash that has run its course leads home, and out of the
 * area the last takeoff comes again.
 */
export function updateSortieEnds(): void {
  if (takeStandstill()) endLanding();
  if (isCrashOver() && !dialogueActive && !player.crashDialogueQueued) {
    player.crashDialogueQueued = true;
    laterInSortie(CRASH_RETURN_MS, crashReturn);
  }
  if (takeRecall()) boundaryRelaunch();
}

/** Far out of the area: black, and out of it the same takeoff again. Nothing is saved. */
function boundaryRelaunch(): void {
  fadeToBlack(OUT_FADE_MS);
  setTimeout(() => {
    if (!isGameRunning) {
      liftBlack(OUT_FADE_MS);
      return;
    }
    leaveSortie();
    showMenu("payload");
    launchSortie();
  }, RELAUNCH_MS);
}
