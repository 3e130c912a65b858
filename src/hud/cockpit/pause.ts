/** The box that holds the game in flight: the pause, with its ways home. */

import { audio } from "../../audio/index.js";
import { homeBase } from "../../core/airfields/home-base.js";
import { dialogueActive, isGameRunning, setDialogueActive, setPaused } from "../../core/run-flags.js";
import { pageElement } from "../../core/screen/page.js";
import { isWindowSeen } from "../../core/screen/window-seen.js";
import { holdBanner } from "../banner/banner.js";
import { hideCockpit, showCockpit } from "./cockpit.js";

/** The pilot's pause. */
export function holdFlight(): void {
  if (!isGameRunning || dialogueActive) return;
  setDialogueActive(true);
  setPaused(true);
  audio.stopCannon();
  audio.toggleMute(true);
  holdBanner(true);
  pageElement("restartButton").textContent = homeBase() ? "RETURN TO BASE" : "RETURN TO SHIP";
  pageElement("dialogue").hidden = false;
  showCockpit();
}

export function holdUnseenFlight(): void {
  if (!isWindowSeen()) holdFlight();
}

export function hideDialogue(): void {
  setDialogueActive(false);
  setPaused(false);
  audio.toggleMute(false);
  holdBanner(false);
  hideCockpit();
  pageElement("dialogue").hidden = true;
}
