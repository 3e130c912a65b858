/**
 * The one display-frame callback of the game, in menus and in flight: it reads the gamepad, runs the physics at a
 * fixed 60 ticks a second while a sortie flies, and draws what lies between the last two ticks.
 */

import { Ticker } from "pixi.js";
import { buildAhead } from "../campaign/index.js";
import { timeStep } from "../core/constants.js";
import { player } from "../core/jet/player.js";
import { hasLanded, isGameRunning, isPaused, setInterpolationAlpha } from "../core/run-flags.js";
import { isAllBlack } from "../core/screen/launch-black.js";
import { pageElement } from "../core/screen/page.js";
import { app, canvas } from "../core/screen/renderer.js";
import { carrier } from "../core/ship/carrier.js";
import { tanker } from "../core/sortie/tanker.js";
import { now, passWarTime } from "../core/time/clock.js";
import { render, renderBelowLaptop } from "../drawing/index.js";
import { updateWeather } from "../effects/index.js";
import { cockpitOpen, updateCockpit } from "../hud/index.js";
import { handleGamepadInput } from "../input/index.js";
import { keepKeyboardInFront, navigateByPad } from "../menus/index.js";
import { perfRecord } from "../performance/frame-record.js";
import { updatePhysics } from "./tick.js";
import { updateWakeLock } from "./wake-lock.js";

/** After a stall at most this many ticks catch up in one frame; the rest of the lost time is dropped. */
const MAX_TICKS_PER_FRAME = 3;
/** What a dropped backlog leaves: just under a tick, so that nothing is drawn ahead of its place. */
const KEPT_BACKLOG = 0.999 * timeStep;
/** Frames are counted over this long, ms. */
const FPS_WINDOW = 1000;

/** Each covers the whole window. */
const menu = pageElement("menu");
const laptop = pageElement("laptop");

/** The pictures of the world have come. */
let isWorldReady = false;

/** Times in ms. */
const loop = {
  lastFrame: 0,
  /** Game time not yet run as ticks. */
  backlog: 0,
  /** Frames counted since the window began, and in the one before. */
  windowStart: 0,
  frames: 0,
  fps: 0,
};

function countFrame(time: number): void {
  loop.frames++;
  if (time - loop.windowStart < FPS_WINDOW) return;
  loop.fps = loop.frames;
  loop.frames = 0;
  loop.windowStart = time;
}

/** Keeps the places before a tick, between which and after which the frame is drawn. */
function rememberPlaces(): void {
  player.prevX = player.x;
  player.prevY = player.y;
  player.prevHeading = player.heading;
  tanker.prevX = tanker.x;
  tanker.prevY = tanker.y;
  carrier.prevX = carrier.x;
  carrier.prevY = carrier.y;
}

const isFlying = (): boolean => isGameRunning && !isPaused;
const doesTimePass = (): boolean => isFlying() || hasLanded;

/** Runs the ticks that are due after `dt` more ms; returns how many. One that ends the sortie is the last. */
export function runTicks(dt: number): number {
  loop.backlog += dt;
  let ticks = 0;
  while (loop.backlog >= timeStep && ticks < MAX_TICKS_PER_FRAME && doesTimePass()) {
    rememberPlaces();
    passWarTime(timeStep);
    updatePhysics();
    loop.backlog -= timeStep;
    ticks++;
  }
  if (loop.backlog >= timeStep) loop.backlog = KEPT_BACKLOG;
  setInterpolationAlpha(loop.backlog / timeStep);
  return ticks;
}

/** Starts the loop for the rest of the run. At first it serves the menus alone. */
export function startMainLoop(): void {
  requestAnimationFrame(gameLoop);
}

/** From here on every frame draws the world. */
export function showWorld(): void {
  isWorldReady = true;
}

function gameLoop(time: number): void {
  // Asked for first, so that a failure later in this frame does not stop the game.
  requestAnimationFrame(gameLoop);
  handleGamepadInput();
  navigateByPad();
  keepKeyboardInFront();
  updateWakeLock();
  if (isWorldReady) drawFrame(time);
  loop.lastFrame = time;
}

function drawFrame(time: number): void {
  if (!menu.hidden) {
    // Nothing shows below it, but the rain must fall silent.
    updateWeather();
  } else if (!laptop.hidden) {
    renderBelowLaptop();
    buildAhead();
  } else if (cockpitOpen()) {
    // It covers the window, and the game is held.
    updateCockpit();
  } else drawWorld(time, time - loop.lastFrame);
}

function drawWorld(time: number, dt: number): void {
  countFrame(time);
  const ticksFrom = now();
  const ticks = doesTimePass() ? runTicks(dt) : 0;
  const sceneFrom = now();
  const isBlack = isAllBlack();
  const isSeen = !isBlack && !canvas.hidden;
  if (isBlack) buildAhead();
  render(loop.fps, isSeen);
  const drawFrom = now();
  if (isSeen) {
    app.render();
    Ticker.system.update(time);
  }
  const done = now();
  if (isFlying()) perfRecord(time, dt, sceneFrom - ticksFrom, drawFrom - sceneFrom, done - drawFrom, ticks);
}
