/** The shock of a big blast ripples the ground round it: one displacement filter over the whole world layer. */

import { CanvasSource, DisplacementFilter, Rectangle, Sprite, Texture } from "pixi.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { camera, isNearView, view } from "../../core/screen/camera.js";
import { worldLayer } from "../../core/screen/layers.js";
import { newCanvas } from "../../core/screen/new-canvas.js";
import { haze } from "../blasts/blast-parts.js";

const MAP_SIZE = 128;
/** Where the ripple is strongest, as a share of its radius, and how wide it is there. */
const CREST = 0.72;
const CREST_WIDTH = 0.14;
/** The map's red and green shift to the right and down above this level, to the left and up below it. */
const STILL = 128;
const FURTHEST = 120;
/** Strength of a fresh ripple, screen px at zoom 1. */
const STRENGTH = 26;

interface Ripple {
  /** Its picture tells the filter which way each point is pushed; it is never drawn itself. */
  sprite: Sprite;
  filter: DisplacementFilter;
  area: Rectangle;
}
let ripple: Ripple | null = null;

/** A ring that pushes everything outwards. */
function paintMap(): Texture {
  const paint = newCanvas(MAP_SIZE, MAP_SIZE);
  const image = paint.createImageData(MAP_SIZE, MAP_SIZE);
  const middle = MAP_SIZE / 2;
  for (let row = 0; row < MAP_SIZE; row++) {
    for (let column = 0; column < MAP_SIZE; column++) {
      const dx = column + 0.5 - middle;
      const dy = row + 0.5 - middle;
      const distance = Math.hypot(dx, dy);
      const r = distance / middle;
      const push = r < 1 ? FURTHEST * Math.exp(-(((r - CREST) / CREST_WIDTH) ** 2)) : 0;
      const red = STILL + (push * dx) / distance;
      const green = STILL + (push * dy) / distance;
      image.data.set([red, green, STILL, 255], 4 * (row * MAP_SIZE + column));
    }
  }
  paint.putImageData(image, 0, 0);
  return new Texture({ source: new CanvasSource({ resource: paint.canvas, addressMode: "clamp-to-edge" }) });
}

function newRipple(): Ripple {
  const sprite = new Sprite({ texture: paintMap(), anchor: 0.5, label: "heatHaze" });
  worldLayer.addChild(sprite);
  return { sprite, filter: new DisplacementFilter({ sprite, scale: 0 }), area: new Rectangle() };
}

/** For its first use. */
export function rippleFilter(): DisplacementFilter {
  ripple ??= newRipple();
  return ripple.filter;
}

export function drawHeatHaze(): void {
  const wave = haze.now;
  if (!wave || !isNearView(wave, wave.r)) {
    if (worldLayer.filters?.length) worldLayer.filters = [];
    return;
  }
  ripple ??= newRipple();
  const { sprite, filter, area } = ripple;
  const rest = 1 - wave.t / wave.life;
  const width = 2 * wave.r * (0.15 + 0.85 * (1 - rest * rest));
  sprite.position.set(wave.x, wave.y);
  sprite.setSize(width, width);
  const strength = STRENGTH * rest * camera.zoom;
  filter.scale.x = strength;
  filter.scale.y = strength;
  area.x = camera.x;
  area.y = camera.y;
  area.width = view.w;
  area.height = view.h / VIEW_SQUASH;
  if (worldLayer.filters?.length) return;
  worldLayer.filterArea = area;
  worldLayer.filters = [filter];
}
