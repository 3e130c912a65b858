/**
 * The one display-frame callback of the game, in menus and in flight: it reads the gamepad, runs the physics at a
 * fixed 60 ticks a second while a sortie flies, and draws what lies between the last two ticks.
 */

import { buildAhead } from "../campaign/index.js";
import { carrier } from "../core/carrier.js";
import { now } from "../core/clock.js";
import { timeStep } from "../core/constants.js";
import { isAllBlack } from "../core/launch-black.js";
import { pageElement } from "../core/page.js";
import { player } from "../core/player.js";
import { app, canvas } from "../core/renderer.js";
import { isGameRunning, isPaused, setInterpolationAlpha } from "../core/run-flags.js";
import { tanker } from "../core/tanker.js";
import { render, renderBelowLaptop } from "../drawing/index.js";
import { type CloudManager, updateWeather } from "../effects/index.js";
import { handleGamepadInput, updatePhysics } from "../flight/index.js";
import type { HUD } from "../hud/index.js";
import { perfRecord } from "../performance/frame-record.js";

/** After a stall at most this many ticks catch up in one frame; the rest of the lost time is dropped. */
const MAX_TICKS_PER_FRAME = 3;
/** What a dropped backlog leaves: just under a tick, so that nothing is drawn ahead of its place. */
const KEPT_BACKLOG = 0.999 * timeStep;
/** Frames are counted over this long, ms. */
const FPS_WINDOW = 1000;

/** Each covers the whole window. */
const menu = pageElement("menu");
const laptop = pageElement("laptop");

let hud: HUD | null = null;
let clouds: CloudManager | null = null;

let lastTime = 0;
/** Game time not yet run as ticks, ms. */
let accumulator = 0;

let fps = 0;
let framesCounted = 0;
let windowStart = 0;

function countFrame(time: number): void {
  framesCounted++;
  if (time - windowStart < FPS_WINDOW) return;
  fps = framesCounted;
  framesCounted = 0;
  windowStart = time;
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

/** Runs the ticks that are due after `dt` more ms; returns how many. One that ends the sortie is the last. */
export function runTicks(dt: number): number {
  accumulator += dt;
  let ticks = 0;
  while (accumulator >= timeStep && ticks < MAX_TICKS_PER_FRAME && isFlying()) {
    rememberPlaces();
    updatePhysics(clouds);
    accumulator -= timeStep;
    ticks++;
  }
  if (accumulator >= timeStep) accumulator = KEPT_BACKLOG;
  setInterpolationAlpha(accumulator / timeStep);
  return ticks;
}

/** Starts the loop for the rest of the run. At first it serves the menus alone. */
export function startMainLoop(): void {
  requestAnimationFrame(gameLoop);
}

/** From here on every frame draws the world: its pictures have come. */
export function showWorld(flightHud: HUD, sky: CloudManager): void {
  hud = flightHud;
  clouds = sky;
}

function gameLoop(time: number): void {
  // Asked for first, so that a failure later in this frame does not stop the game.
  requestAnimationFrame(gameLoop);
  const dt = time - lastTime;
  lastTime = time;
  countFrame(time);
  handleGamepadInput();
  if (!hud) return;
  if (!menu.hidden) {
    // Nothing shows below it, but the rain must fall silent.
    updateWeather();
  } else if (!laptop.hidden) {
    renderBelowLaptop();
    buildAhead();
  } else drawWorld(time, dt, hud);
}

function drawWorld(time: number, dt: number, flightHud: HUD): void {
  const ticksFrom = now();
  const ticks = isFlying() ? runTicks(dt) : 0;
  const sceneFrom = now();
  const isBlack = isAllBlack();
  const isSeen = !isBlack && !canvas.hidden;
  if (isBlack) buildAhead();
  render(fps, flightHud, isSeen);
  const drawFrom = now();
  if (isSeen) app.render();
  const done = now();
  if (isFlying()) perfRecord(time, dt, sceneFrom - ticksFrom, drawFrom - sceneFrom, done - drawFrom, ticks);
}
