/** The tongues of fire behind a missile's motor and before a gun's muzzle. */

import { enemyMissileNamed, explosiveNamed, flightOf } from "../../core/arsenal/arsenal.js";
import { between } from "../../core/chance.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { betweenTicks, interpolationAlpha } from "../../core/run-flags.js";
import { isNearView } from "../../core/screen/camera.js";
import { ShortLived } from "../../core/short-lived.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { now } from "../../core/time/clock.js";
import { projectiles } from "../../core/world/world-lists.js";
import type { Passing } from "../blasts/blast-parts.js";
import { fxAirLayer, painted } from "../drawing/fx-layers.js";
import { weaponLength } from "./weapon-sprites.js";

/** World units, as of a missile of full size. */
const MOTOR_LENGTH = 52;
const MOTOR_WIDTH = 13;
/** A booster burns longer. */
const BOOSTED = 1.5;
const ORANGE = 0xff8420;
const WHITE_HOT = 0xfff4d0;
/** A flash is as wide as this share of its length. */
const FLASH_WIDTH = 0.5;
const FLASH_TICKS = 2;
const MARGIN = 100;

/** A tongue of fire: its root as drawn, the way it points on the map, its size and its colour. */
interface Flame extends Point {
  ux: number;
  uy: number;
  length: number;
  width: number;
  tint: number;
}

function lick({ x, y, ux, uy, length, width, tint }: Readonly<Flame>, alpha: number): void {
  const { tongue } = painted;
  // As the view shortens what points north or south.
  const uyDrawn = uy * VIEW_SQUASH;
  fxAirLayer.cover(tongue, {
    x,
    y,
    scaleX: (length * Math.sqrt(ux * ux + uyDrawn * uyDrawn)) / tongue.width,
    scaleY: width / tongue.height,
    alpha,
    turn: Math.atan2(uyDrawn, ux),
    tint,
  });
}

/** A coloured flame with a white-hot core, and its light. */
function drawFlame(flame: Readonly<Flame>): void {
  const { x, y, length, width, tint } = flame;
  lick(flame, 0.9);
  lick({ ...flame, length: 0.6 * length, width: 0.55 * width, tint: WHITE_HOT }, 1);
  const scale = (2.4 * width) / painted.glow.width;
  fxAirLayer.shine(painted.glow, { x, y, scaleX: scale, scaleY: scale, alpha: 0.45, turn: 0, tint });
}

function drawMotor(missile: Missile): void {
  const { name, vx, vy, accel } = missile;
  const flight = enemyMissileNamed(name) ? null : flightOf(name);
  const speed = Math.sqrt(vx * vx + vy * vy);
  const x = betweenTicks(missile.prevX, missile.x);
  const y = betweenTicks(missile.prevY, missile.y);
  if (flight?.hasJetEngine || speed === 0 || !isNearView({ x, y }, MARGIN)) return;
  const size = flight?.size ?? 1;
  const tail = (0.42 * size * weaponLength(explosiveNamed(name).sprite)) / speed;
  const flicker = 1 + 0.2 * Math.sin(now() / 11 + missile.lifespan);
  drawFlame({
    x: x - vx * tail,
    y: y - vy * tail,
    ux: -vx / speed,
    uy: -vy / speed,
    length: MOTOR_LENGTH * Math.sqrt(size) * (accel > 0 ? BOOSTED : 1) * flicker,
    width: MOTOR_WIDTH * Math.sqrt(size),
    tint: flight?.glow ?? ORANGE,
  });
}

/** Of a shot that has just left its muzzle. It goes with the gun. */
interface MuzzleFlash extends Passing {
  vx: number;
  vy: number;
  ux: number;
  uy: number;
  length: number;
}
const flashes = new ShortLived<MuzzleFlash>();

/** A blink of fire at a drawn muzzle whose barrel points along a map angle; `vx`, `vy`: how the gun itself moves. */
export function muzzleFlash(x: number, y: number, angle: number, length: number, vx = 0, vy = 0): void {
  flashes.add({
    x,
    y,
    t: 0,
    life: FLASH_TICKS,
    vx,
    vy,
    ux: Math.cos(angle),
    uy: Math.sin(angle),
    length: length * between(0.75, 1.2),
  });
}

const passFlash = (flash: MuzzleFlash): boolean => {
  flash.x += flash.vx;
  flash.y += flash.vy;
  return ++flash.t <= flash.life;
};

export function updateFlashes(): void {
  flashes.advance(passFlash);
}

export function clearFlashes(): void {
  flashes.clear();
}

function drawFlash({ x, y, vx, vy, ux, uy, length }: MuzzleFlash): void {
  if (!isNearView({ x, y }, MARGIN)) return;
  const back = 1 - interpolationAlpha;
  const width = FLASH_WIDTH * length;
  drawFlame({ x: x - vx * back, y: y - vy * back, ux, uy, length, width, tint: ORANGE });
}

export function drawFlames(): void {
  for (let i = 0; i < projectiles.length; i++) {
    const shot = projectiles[i];
    if (shot.type === "missile") drawMotor(shot);
  }
  for (let i = 0; i < flashes.count; i++) drawFlash(flashes.all[i]);
}
