/** The camera looks ahead of the jet, and after the player's bombs. */

import { VIEW_SQUASH } from "../../core/constants.js";
import { DEGREE, type Point } from "../../core/geometry.js";
import { hasTouchedDown, player, playerCentre } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import { camera, view } from "../../core/screen/camera.js";
import type { Bomb } from "../../core/sortie/projectile.js";
import { projectiles } from "../../core/world/world-lists.js";

/** Share of the view that the camera looks ahead, and how quickly it gets there. */
const AHEAD = 0.25;
const AHEAD_EASING = 0.03;
/** A bomb draws the view part of the way to its aim, up to this share of the view off centre. */
const BOMB_PULL = 0.55;
const BOMB_REACH = 0.36;
const BOMB_EASING = 0.05;
/** The view stays on the crater for a second and a half. */
const IMPACT_TICKS = 90;
/** On deck and runway the jet stands this much higher in the picture. */
const GROUND_OFFSET = 120;

const lastBombImpact = { x: 0, y: 0, ttl: 0 };

/** A bomb of the player's has struck here. */
export function setLastBombImpact(x: number, y: number): void {
  lastBombImpact.x = x;
  lastBombImpact.y = y;
  lastBombImpact.ttl = IMPACT_TICKS;
}

export function forgetBombImpact(): void {
  lastBombImpact.ttl = 0;
}

function lastFallingBomb(): Bomb | null {
  for (let i = projectiles.length - 1; i >= 0; i--) {
    const shot = projectiles[i];
    if (shot.type === "bomb" && !shot.fromWingman) return shot;
  }
  return null;
}

/** Where the look-ahead wants to be. */
interface Aim extends Point {
  easing: number;
}

function aheadOfJet(): Aim {
  const heading = player.heading * DEGREE;
  return {
    x: view.w * AHEAD * Math.sin(heading),
    y: -view.h * AHEAD * Math.cos(heading),
    easing: AHEAD_EASING,
  };
}

function towardsBomb(x: number, y: number): Aim {
  const mostX = view.w * BOMB_REACH;
  const mostY = view.h * BOMB_REACH;
  const jet = playerCentre();
  return {
    x: clamp((x - jet.x) * BOMB_PULL, -mostX, mostX),
    y: clamp((y - jet.y) * VIEW_SQUASH * BOMB_PULL, -mostY, mostY),
    easing: BOMB_EASING,
  };
}

function findAim(): Aim {
  const bomb = lastFallingBomb();
  const isOnCrater = !bomb && lastBombImpact.ttl > 0 && --lastBombImpact.ttl > 0;
  const aim =
    player.isCrashing || !(bomb || isOnCrater)
      ? aheadOfJet()
      : bomb
        ? towardsBomb(bomb.targetX, bomb.targetY)
        : towardsBomb(lastBombImpact.x, lastBombImpact.y);
  return player.ejected ? { ...aim, x: 0, y: 0 } : aim;
}

/** The look-ahead of the last tick, which the drawing eases from. */
export function rememberLookAhead(): void {
  camera.prevOffsetX = camera.offsetX;
  camera.prevOffsetY = camera.offsetY;
  camera.prevBaseOffsetY = camera.baseOffsetY;
}

export function updateLookAhead(): void {
  const aim = findAim();
  camera.offsetX += aim.easing * (aim.x - camera.offsetX);
  camera.offsetY += aim.easing * (aim.y - camera.offsetY);

  const isOnGround = (player.isTakingOff && !player.isTakeoffStarted) || hasTouchedDown();
  camera.baseOffsetY += AHEAD_EASING * ((isOnGround ? GROUND_OFFSET : 0) - camera.baseOffsetY);
}

/** Puts the camera where it would come to rest, so that a sortie opens with its settled picture. */
export function settleCamera(): void {
  const { x, y } = aheadOfJet();
  camera.offsetX = x;
  camera.offsetY = y;
  camera.baseOffsetY = player.isTakingOff && !player.isTakeoffStarted ? GROUND_OFFSET : 0;
  rememberLookAhead();
}
