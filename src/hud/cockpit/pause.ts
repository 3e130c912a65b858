/** The box that holds the game in flight: the pause, with its ways home. */

import { audio } from "../../audio/index.js";
import { homeBase } from "../../core/airfields/home-base.js";
import { dialogueActive, isGameRunning, setDialogueActive, setPaused } from "../../core/run-flags.js";
import { pageElement } from "../../core/screen/page.js";
import { holdBanner, letGoBanner } from "../banner/banner.js";
import { hideCockpit, showCockpit } from "./cockpit.js";

/** The pilot's pause. */
export function holdFlight(): void {
  if (!isGameRunning || dialogueActive) return;
  setDialogueActive(true);
  setPaused(true);
  audio.stopCannon();
  audio.toggleMute(true);
  holdBanner();
  pageElement("restartButton").textContent = homeBase() ? "RETURN TO BASE" : "RETURN TO SHIP";
  pageElement("dialogue").hidden = false;
  showCockpit();
}

/**
 * Nobody flies in a window that was put away. Of a full screen the browser doesn't say so: there only the keyboard has
 * gone elsewhere.
 */
export function holdUnseenFlight(): void {
  const isFullscreen = matchMedia("(display-mode: fullscreen)").matches;
  if (document.hidden || (isFullscreen && !document.hasFocus())) holdFlight();
}

export function hideDialogue(): void {
  setDialogueActive(false);
  setPaused(false);
  audio.toggleMute(false);
  letGoBanner();
  hideCockpit();
  pageElement("dialogue").hidden = true;
}
