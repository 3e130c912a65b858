/** The start of the game, run once: from the black page to the main menu with everything loaded behind it. */

import { audio, loadVoiceLines } from "../../audio/index.js";
import {
  CloudManager,
  initSea,
  initTiltShift,
  initWeather,
  setupFxLayers,
  setWeatherClouds,
} from "../../effects/index.js";
import { padStatus } from "../../flight/index.js";
import { HUD, initLaptop, payloadManager, showMenu } from "../../hud/index.js";
import { initMenu } from "../../menus/index.js";
import { theaterManager } from "../../theatre/index.js";
import { loadAllAssets } from "../assets/load-all-assets.js";
import { initLaunch, resumeCampaign } from "../campaign/index.js";
import { createParticleTextures } from "../drawing/index.js";
import { loadFonts } from "../fonts.js";
import { cloudLayer, initBaseSprites, setupLayers } from "../layers.js";
import { startMainLoop } from "../main-loop.js";
import { publishCaptureHooks } from "../performance/capture.js";
import { initRenderer } from "../renderer.js";
import { loadBalance } from "../unit-health.js";
import { addBombIndicator } from "./bomb-indicator.js";
import { wireButtons } from "./buttons.js";
import { revealMenu } from "./reveal-menu.js";

/** `launchedAt`: when the game's modules had loaded, ms of the game's clock. */
export async function boot(launchedAt: number): Promise<void> {
  audio.setMusic("menu");
  await initRenderer();

  setupLayers();
  initTiltShift();
  initWeather();
  initSea();
  setWeatherClouds(cloudLayer);
  setupFxLayers();
  initBaseSprites();

  void loadVoiceLines(); // The radio shows captions alone until they have come.
  const hud = new HUD();
  const clouds = new CloudManager();
  createParticleTextures();
  addBombIndicator();

  initMenu({ resume: resumeCampaign });
  initLaptop();
  initLaunch();
  theaterManager.openMap();
  wireButtons();
  publishCaptureHooks();
  // For a developer's console.
  Object.assign(globalThis, { theaterManager, hud, padStatus });

  await Promise.all([loadAllAssets(), payloadManager.loadPayloads(), loadBalance(), loadFonts()]);

  showMenu("main");
  startMainLoop(hud, clouds);
  void revealMenu(launchedAt);
}
