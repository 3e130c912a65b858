/**
 * Draws one frame of the world, in menus and in flight alike. The order here is the order in which things need each
 * other; what covers what is settled by the tree of layers.
 */

import { VIEW_SQUASH } from "../core/constants.js";
import { player } from "../core/jet/player.js";
import { camera, view } from "../core/screen/camera.js";
import { isAllBlack } from "../core/screen/launch-black.js";
import { reticleLayer, targetMarkLayer, uiLayer } from "../core/screen/layers.js";
import {
  drawEjection,
  drawFx,
  drawParticles,
  overlayGrade,
  setOverlayGradeBox,
  updateSea,
  updateTiltShift,
  updateWeather,
} from "../effects/index.js";
import { drawDrones, drawFighters, drawTargets } from "../enemy/index.js";
import {
  drawAirfields,
  drawBoundary,
  drawCanyonBridges,
  drawLandingIndicator,
  drawPullUp,
} from "../flight/index.js";
import { drawRescue, drawTanker, drawUavs, drawWingman } from "../friendly/index.js";
import { hud } from "../hud/index.js";
import { drawMissionMarks } from "../missions/index.js";
import { drawCarrier } from "../ship/index.js";
import { buildInFlight } from "../streaming/index.js";
import { theaterManager } from "../theatre/index.js";
import {
  beginGreenMarks,
  drawBombAim,
  drawLockCues,
  drawProjectiles,
  endGreenMarks,
} from "../weapons/index.js";
import { updatePeakOverlays, updateTerrainCache } from "../world/index.js";
import { drawBridges } from "./draw-bridges.js";
import { drawJet, drawJetShadow, settleJetOnGround } from "./draw-jet.js";
import { drawLongWakes } from "./draw-long-wakes.js";
import { drawGunFunnel } from "./marks/gun-funnel.js";
import { drawLockText } from "./marks/lock-text.js";
import { drawSafeMark } from "./marks/safe-mark.js";
import { drawTargetBoxes } from "./marks/target-boxes.js";
import { placeCamera, placeOcean } from "./place-camera.js";
import { updateTrees } from "./trees/trees-in-view.js";

/** What hazes the peaks as it does the ground below them. */
const weather = { overlayGrade, setOverlayGradeBox };

function hazePeaks(): void {
  updatePeakOverlays(weather);
}

function drawCanyonDecks(): void {
  drawCanyonBridges(theaterManager.landmass?.canyonDecks);
}

function drawEscort(): void {
  drawRescue();
  drawWingman();
  drawUavs();
}

function drawEnemyJets(): void {
  drawFighters();
  drawDrones();
}

function markUnsafe(): void {
  drawSafeMark(drawBombAim());
}

/** The land is built round the middle of the view. */
function buildGround(): void {
  buildInFlight({ x: camera.x + view.w / 2, y: camera.y + view.h / VIEW_SQUASH / 2 });
}

/** The ground's pictures are dear: behind the black only those to come are drawn. */
function drawGround(isSeen: boolean): void {
  if (isSeen || isAllBlack()) updateTerrainCache(camera, view.w, view.h, isSeen);
}

/** Whoever has ejected no longer looks through the helmet. */
function showPilotsView(): void {
  const isPilotAboard = !player.ejected;
  uiLayer.visible = isPilotAboard;
  reticleLayer.visible = isPilotAboard;
  targetMarkLayer.visible = isPilotAboard;
}

type Turn = (isSeen: boolean) => void;

const SEA_AND_SKY: readonly Turn[] = [updateTiltShift, updateWeather, placeOcean, updateSea];

const AIRCRAFT: readonly Turn[] = [drawTanker, settleJetOnGround, drawEscort, drawJet];

const ENEMIES: readonly Turn[] = [drawTargets, drawEnemyJets, drawBridges, drawEjection];

/** What the pilot sees through the helmet. */
const MARKS: readonly Turn[] = [
  beginGreenMarks,
  drawLockCues,
  drawTargetBoxes,
  drawLockText,
  drawJetShadow,
  markUnsafe,
  endGreenMarks,
  drawLandingIndicator,
];

const GROUND: readonly Turn[] = [
  buildGround,
  drawGround,
  drawAirfields,
  drawBoundary,
  drawMissionMarks,
  updateTrees,
];

/** Everything's turn to be drawn. */
const TURNS: readonly Turn[] = [
  placeCamera,
  drawCanyonDecks,
  drawPullUp,
  hazePeaks,
  ...SEA_AND_SKY,
  drawCarrier,
  ...AIRCRAFT,
  drawGunFunnel,
  ...ENEMIES,
  ...MARKS,
  ...GROUND,
  drawParticles,
  drawLongWakes,
  drawFx,
  drawProjectiles,
  showPilotsView,
];

export function render(fps: number, isSeen = true): void {
  for (const turn of TURNS) turn(isSeen);
  hud?.update(fps, theaterManager);
}

/** A frame below the laptop: the weather is heard all the same, and the land round the next takeoff is built. */
export function renderBelowLaptop(): void {
  placeCamera();
  updateWeather();
  buildGround();
}
