/** What the page's buttons do. Each screen's own controls are wired by the screen; these lead from one to another. */

import { audio } from "../audio/index.js";
import { exitToMenu, launchSortie, returnHome, startNewGame } from "../campaign/index.js";
import { inDesktopShell } from "../core/screen/desktop-shell.js";
import { pageElement } from "../core/screen/page.js";
import { closePopup } from "../core/screen/popup.js";
import { announceNewWeapons, hideDialogue, holdUnseenFlight, showMenu } from "../hud/index.js";
import { openControllerSetup } from "../input/index.js";
import { confirmAce, newGameDifficulty, renderWiki, showWikiArticle } from "../menus/index.js";
import { holdUnseenScene } from "../missions/index.js";
import { perfRequest } from "../performance/capture.js";
import { saveGame, saveLoadouts } from "../saves/index.js";
import { theaterManager } from "../theatre/index.js";
import { payloadManager } from "../weapons/index.js";

function startCampaign(): void {
  const difficulty = newGameDifficulty();
  const start = (): void => {
    const seed = pageElement<HTMLInputElement>("seedInput");
    void startNewGame(seed.value, difficulty);
    // Else the next New Game would begin this campaign again, over its saves.
    seed.value = "";
  };
  if (difficulty === "ace") confirmAce(start);
  else start();
}

function showSpeaker(): void {
  const muted = audio.musicMuted();
  const speaker = pageElement("tbSpeaker");
  speaker.classList.toggle("muted", muted);
  speaker.title = muted ? "Unmute music" : "Mute music";
}

function toggleLaptopMusic(): void {
  audio.setMusicMuted(!audio.musicMuted());
  showSpeaker();
}

function toggleStartMenu(): void {
  const menu = pageElement("startMenu");
  menu.hidden = !menu.hidden;
}

function shutDownLaptop(): void {
  pageElement("startMenu").hidden = true;
  saveLoadouts();
  showMenu("main");
}

function openPayloadPage(): void {
  showMenu("payload");
  pageElement("showPayloadButton").classList.remove("flash");
  if (announceNewWeapons()) saveGame();
}

function openWiki(): void {
  showMenu("wiki");
  renderWiki();
}

function openWeaponArticle(event: Event): void {
  event.preventDefault();
  showMenu("wiki");
  showWikiArticle((event.currentTarget as HTMLElement).dataset.weapon || "weapons");
}

function closeSecuredPopup(): void {
  closePopup(pageElement("sectorSecuredPopup"));
  saveGame();
  theaterManager.draw();
}

/** Element id to what a click on it does. */
const CLICKS: Readonly<Record<string, (event: Event) => void>> = {
  // Main menu.
  startNewGameButton: startCampaign,
  backToMainButton: () => showMenu("main"),
  exitGameButton: () => window.close(),
  // Laptop.
  launchMissionButton: () => launchSortie(),
  tbSpeaker: toggleLaptopMusic,
  startButton: toggleStartMenu,
  shutdownButton: shutDownLaptop,
  showPayloadButton: openPayloadPage,
  leadLoadoutButton: () => payloadManager.setSlot("lead"),
  wingLoadoutButton: () => payloadManager.setSlot("wing"),
  leadDroneLoadoutButton: () => payloadManager.setSlot("leadDrone"),
  wingDroneLoadoutButton: () => payloadManager.setSlot("wingDrone"),
  wikiTab: openWiki,
  previewWeaponMore: openWeaponArticle,
  backToTheaterButton: () => showMenu("theater"),
  theaterOverviewButton: () => theaterManager.selectIsland(null),
  closeSecuredPopup,
  // Pause.
  resumeButton: () => hideDialogue(),
  pausePadSetupButton: () => openControllerSetup(),
  restartButton: () => returnHome(),
  exitButton: () => exitToMenu(),
  ckPerf: () => perfRequest(),
};

/** A click beside the laptop's open start menu closes it, as Esc does; the music may be switched meanwhile. */
function closeStartMenu(event: Event): void {
  const clicked = event.target as Element;
  if (!clicked.closest("#startMenu, #startButton, #tbSpeaker")) pageElement("startMenu").hidden = true;
}

function holdUnseen(): void {
  holdUnseenFlight();
  holdUnseenScene();
}

export function wireButtons(): void {
  for (const [id, act] of Object.entries(CLICKS)) pageElement(id).addEventListener("click", act);
  document.addEventListener("click", closeStartMenu);
  document.addEventListener("keydown", ({ key }) => {
    if (key === "Escape") pageElement("startMenu").hidden = true;
  });
  document.addEventListener("visibilitychange", holdUnseen);
  for (const turn of ["blur", "focus"]) addEventListener(turn, holdUnseen);
  showSpeaker();
  pageElement("exitGameButton").hidden = !inDesktopShell;
}
