/** Draws the small things that fly low, and their shadows close below them. */

import type { Texture } from "pixi.js";
import { AIRCRAFT_SCALE } from "../../core/constants.js";
import {
  type AtlasFrame,
  type AtlasRow,
  atlasFrame,
  frameForCompass,
} from "../../core/pictures/heading-atlas.js";
import { betweenTicks } from "../../core/run-flags.js";
import { isNearView } from "../../core/screen/camera.js";
import { airLayer, shadowLayer } from "../../core/screen/layers.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { LowDrone } from "../../core/world/world-target.js";
import { terrainLiftAt } from "../../world/index.js";
import { SpritePool } from "../drawing/sprite-pool.js";
import { standing } from "../drawing/unit-sprites.js";
import { DRONE_SHADOW } from "./low-drone.js";

/** Outside the view by more, neither a drone nor its shadow shows, world units. */
const MARGIN = 300;
const SIZE = standing(AIRCRAFT_SCALE);
const SHADOW_SIZE = standing(0.8 * AIRCRAFT_SCALE);
const SHADOW_ALPHA = 0.3;
const BLACK = 0x000000;
const WHITE = 0xffffff;

let frames: AtlasFrame[] = [];

/** `sprites/drone-data.json`. */
export function initDroneSprites(sheet: Texture | null, data: unknown): void {
  const { rows } = data as { rows: AtlasRow[] };
  if (sheet) frames = rows.map((row) => atlasFrame(sheet, row));
}

const drones = new SpritePool(airLayer);
const shadows = new SpritePool(shadowLayer);
function drawDrone({ x, y, prevX, prevY, heading }: LowDrone): void {
  const { tex } = frames[frameForCompass(heading, frames.length)];
  const at = { x: betweenTicks(prevX, x), y: betweenTicks(prevY, y) };
  drones.show(tex, at, SIZE, WHITE);
  const ground = { x: at.x + DRONE_SHADOW.x, y: at.y + DRONE_SHADOW.y };
  ground.y -= terrainLiftAt(ground.x, ground.y);
  shadows.show(tex, ground, SHADOW_SIZE, BLACK, SHADOW_ALPHA);
}

export function drawDrones(): void {
  if (frames.length === 0) return;
  drones.begin();
  shadows.begin();
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (target.type === "drone" && target.alive && isNearView(target, MARGIN)) drawDrone(target as LowDrone);
  }
  drones.end();
  shadows.end();
}
