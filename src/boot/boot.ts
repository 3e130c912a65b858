/** The start of the game, run once: the main menu first, and the game behind it. */

import { loadAllAssets } from "../assets/load-all-assets.js";
import { loadBehindMenu } from "../assets/load-behind-menu.js";
import { audio, loadVoiceLines } from "../audio/index.js";
import { initLaunch, leadToNextMission, resumeCampaign } from "../campaign/index.js";
import { gameState } from "../core/campaign/game-state.js";
import { loadBalance } from "../core/campaign/unit-health.js";
import { loadFonts } from "../core/screen/fonts.js";
import { cloudLayer, initBaseSprites, setupLayers } from "../core/screen/layers.js";
import { initRenderer } from "../core/screen/renderer.js";
import { nextFrame } from "../core/time/waits.js";
import { warmUpFlight } from "../drawing/index.js";
import {
  createParticleTextures,
  initClouds,
  initSea,
  initTiltShift,
  initWeather,
  setForecastKeeper,
  setupFxLayers,
  setWeatherClouds,
} from "../effects/index.js";
import { hud, initHud, initLaptop, loadCockpitCorners, showMenu } from "../hud/index.js";
import { padStatus } from "../input/index.js";
import { initKeyboardFocus, initMenu, initPadNavigation } from "../menus/index.js";
import { connectStory, initMissionMenu } from "../missions/index.js";
import { publishCaptureHooks } from "../performance/capture.js";
import { patchLatest, publishSavingFailed, saveForecast } from "../saves/index.js";
import { groundView } from "../streaming/index.js";
import { theaterManager, warmUpTheatre } from "../theatre/index.js";
import { payloadManager } from "../weapons/index.js";
import { warmUpGround, warmUpPictures } from "../world/index.js";
import { wireButtons } from "./buttons.js";
import { explainReset, watchGraphicsCard } from "./graphics-reset.js";
import { showWorld, startMainLoop } from "./main-loop.js";
import { revealMenu } from "./reveal-menu.js";

/** The main menu, with which the player can start at once. */
async function openMainMenu(): Promise<void> {
  initMenu({ resume: resumeCampaign });
  initLaptop();
  void loadCockpitCorners();
  initLaunch();
  initMissionMenu();
  connectStory({ leadToNextMission, patchSave: (change) => patchLatest(gameState, change) });
  setForecastKeeper(saveForecast);
  theaterManager.openMap();
  wireButtons();
  initPadNavigation();
  initKeyboardFocus();
  publishCaptureHooks();
  publishSavingFailed();
  await loadFonts();
  showMenu("main");
}

/** The renderer, everything that it draws, and the tables and sounds of a sortie. */
async function loadGame(): Promise<void> {
  await initRenderer();
  watchGraphicsCard();

  setupLayers();
  initTiltShift();
  initWeather();
  initSea();
  setWeatherClouds(cloudLayer);
  setupFxLayers();
  initBaseSprites();

  void loadVoiceLines(); // The radio shows captions alone until they have come.
  initHud();
  initClouds();
  createParticleTextures();
  // For a developer's console.
  Object.assign(globalThis, { theaterManager, hud, padStatus, groundView });

  await Promise.all([loadAllAssets(), payloadManager.loadPayloads(), loadBalance()]);
  // Each holds the page up for a moment: the menu moves on in between.
  await warmUpGround();
  await nextFrame();
  warmUpPictures();
  await nextFrame();
  warmUpFlight();
  await warmUpTheatre();
  showWorld();
}

/** `launchedAt`: when the game's modules had loaded, ms of the game's clock. */
export async function boot(launchedAt: number): Promise<void> {
  audio.setMusic("menu");
  await openMainMenu();
  startMainLoop();
  void revealMenu(launchedAt).then(explainReset);
  const load = loadGame();
  loadBehindMenu(load);
  await load;
}
