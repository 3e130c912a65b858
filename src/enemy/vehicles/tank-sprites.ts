/** A tank drawn: hull, turret and wreck, and the points where its dust and its rounds start. */

import type { Texture } from "pixi.js";
import { HEADING_FRAMES, UNSQUASH } from "../../core/constants.js";
import { inDegrees, type Point } from "../../core/geometry.js";
import { frameAfter } from "../../core/pictures/heading-atlas.js";
import {
  TANK_SPRITE_DATA,
  TURRET_SPRITE_DATA,
  tankAtlasTextures,
  tankWreckTexture,
  turretAtlasTextures,
} from "../../core/pictures/sprite-registry.js";
import type { LandUnit } from "../../core/world/world-target.js";
import { onGround } from "../../world/index.js";
import { showUnit, standing } from "../drawing/unit-sprites.js";
import { looksWhole } from "../wrecks.js";

/** World units to a pixel of the hull's sheet and of the turret's. */
const TANK_SCALE = 0.235;
const TURRET_SCALE = 1.5 * TANK_SCALE;
const TANK_SIZE = standing(TANK_SCALE);
const TURRET_SIZE = standing(TURRET_SCALE);
/** The turret turns about a point this far below the middle of its frame, px. */
const PIVOT_BELOW = 11;

/** The frame that shows a compass heading, degrees. */
export function tankFrame(heading: number): number {
  return frameAfter(heading / 360, HEADING_FRAMES);
}

function turretFrame({ turretRotation = 0 }: LandUnit): number {
  return tankFrame(inDegrees(turretRotation));
}

export function drawTank(tank: LandUnit): void {
  if (!looksWhole(tank)) {
    drawWreck(tank);
    return;
  }
  const hull = tankAtlasTextures[tank.hullFrame ?? 0];
  const turret = turretAtlasTextures[turretFrame(tank)];
  if (!hull || !turret) return;
  const at = onGround(tank);
  showUnit(hull, at, TANK_SIZE);
  showUnit(turret, { x: at.x, y: at.y - PIVOT_BELOW * TURRET_SCALE * UNSQUASH }, TURRET_SIZE);
}

let wreckSize: Readonly<Point> | null = null;

/** The wreck's picture has the extent of a hull's frame, whatever its resolution. */
function drawWreck(tank: LandUnit): void {
  const hull = tankAtlasTextures[0];
  if (!tankWreckTexture || !hull) return;
  wreckSize ??= standing((TANK_SCALE * hull.width) / tankWreckTexture.width);
  showUnit(tankWreckTexture, onGround(tank), wreckSize);
}

/** A named point of the drawn tank, from the middle of a frame; the tank's own without such a point. */
function drawnPoint(
  tank: LandUnit,
  point: Point | undefined,
  frame: Texture | undefined,
  scale: number,
  below: number,
): Readonly<Point> {
  const { x, y } = onGround(tank);
  if (!point || !frame) return { x, y };
  return {
    x: x + (point.x - frame.width / 2) * scale,
    y: y + (point.y - frame.height / 2 - below) * scale * UNSQUASH,
  };
}

/** Where the tracks throw up dust. */
export function tankDustPoint(tank: LandUnit): Readonly<Point> {
  const frame = tank.hullFrame ?? 0;
  return drawnPoint(tank, TANK_SPRITE_DATA[frame]?.dirt, tankAtlasTextures[frame], TANK_SCALE, 0);
}

export function tankMuzzle(tank: LandUnit): Readonly<Point> {
  const frame = turretFrame(tank);
  const point = TURRET_SPRITE_DATA[frame]?.cannon;
  return drawnPoint(tank, point, turretAtlasTextures[frame], TURRET_SCALE, PIVOT_BELOW);
}
