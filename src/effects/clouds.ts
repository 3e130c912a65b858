/** A few thin clouds between the aircraft and the weather: they pass faster than the ground and so seem nearer. */

import { Sprite, Texture } from "pixi.js";
import { between, chance } from "../core/chance.js";
import { camera } from "../core/screen/camera.js";
import { cloudLayer } from "../core/screen/layers.js";
import { newCanvas } from "../core/screen/new-canvas.js";
import { app } from "../core/screen/renderer.js";

const TEXTURES = 5;
const CLOUDS = 12;
/** Share of the ground's motion across the screen by which a cloud moves. */
const SPEED_FACTOR = 2;
/** Drift to the left and up, screen px a tick at zoom 1. */
const DRIFT_X = 0.5;
const DRIFT_Y = 0.2;
/** How far beyond the screen's edges a cloud goes before it comes back on the other side, px at zoom 1. */
const MARGIN = 1000;

interface Cloud {
  sprite: Sprite;
  /** Centre, screen px. */
  x: number;
  y: number;
  scale: number;
}

/** Soft white puffs, painted over one another. */
function paintCloud(): Texture {
  const paint = newCanvas(Math.floor(between(600, 1000)), Math.floor(between(400, 600)));
  const { canvas } = paint;
  for (let left = Math.ceil(between(15, 30)); left > 0; left--) {
    const radius = between(40, 100);
    const x = between(radius, canvas.width - radius);
    const y = between(radius, canvas.height - radius);
    const puff = paint.createRadialGradient(x, y, 0, x, y, radius);
    puff.addColorStop(0, "rgba(255, 255, 255, 0.6)");
    puff.addColorStop(0.6, "rgba(255, 255, 255, 0.2)");
    puff.addColorStop(1, "rgba(255, 255, 255, 0)");
    paint.fillStyle = puff;
    paint.beginPath();
    paint.arc(x, y, radius, 0, 2 * Math.PI);
    paint.fill();
  }
  return Texture.from(canvas);
}

/**
 * Moved on; back on the other side when more than the margin beyond an edge. There it has up to as far to come again:
 * else all that are in sight together would always pass together, and leave the sky empty in between.
 */
function wrap(from: number, move: number, size: number, margin: number): number {
  const at = from + move;
  const beyond = move < 0 ? -at : at - size;
  if (beyond <= margin) return at;
  const start = margin * between(1, 2);
  return move < 0 ? size + start : -start;
}

export class CloudManager {
  private readonly clouds: Cloud[];

  constructor() {
    console.log(`CloudManager: Generating ${TEXTURES} procedural cloud textures...`);
    const textures = Array.from({ length: TEXTURES }, paintCloud);
    this.clouds = Array.from({ length: CLOUDS }, () => {
      const texture = textures[Math.floor(chance() * TEXTURES)];
      const x = chance() * (app.screen.width || window.innerWidth);
      const y = chance() * (app.screen.height || window.innerHeight);
      const scale = between(1, 3);
      const alpha = 1.5 * between(0.05, 0.15);
      const sprite = new Sprite({ texture, anchor: 0.5, x, y, alpha, visible: false });
      cloudLayer.addChild(sprite);
      return { sprite, x, y, scale };
    });
  }

  /** One tick; the jet's move in it, screen px. */
  update(playerDx: number, playerDy: number): void {
    const width = app.screen.width || window.innerWidth;
    const height = app.screen.height || window.innerHeight;
    const zoom = camera.zoom || 1;
    for (const cloud of this.clouds) {
      const { x, y } = cloud;
      cloud.x = wrap(x, -playerDx * SPEED_FACTOR - DRIFT_X * zoom, width, MARGIN * zoom);
      cloud.y = wrap(y, -playerDy * SPEED_FACTOR - DRIFT_Y * zoom, height, MARGIN * zoom);
      // It comes back at another place: in straight flight the same sky would pass every few seconds.
      if (Math.abs(cloud.y - y) > height) cloud.x = chance() * width;
      else if (Math.abs(cloud.x - x) > width) cloud.y = chance() * height;
      cloud.sprite.position.set(cloud.x, cloud.y);
      cloud.sprite.scale.set(cloud.scale * zoom);
      cloud.sprite.visible = true;
    }
  }
}

/** Null until the boot has a sky for them. */
export let clouds: CloudManager | null = null;
export function initClouds(): void {
  clouds = new CloudManager();
}
