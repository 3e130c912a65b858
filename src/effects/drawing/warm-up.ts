/** Has the effects' programs compiled before the first blast. */

import { type Container, Sprite, Texture } from "pixi.js";
import { painted } from "./fx-layers.js";
import { rippleFilter } from "./heat-haze.js";
import { brush, PictureBatch } from "./picture-batch.js";

/** Adds something to a layer that needs each program, a pixel large. */
export function addEffectSamples(layer: Container): void {
  const pictures = new PictureBatch("sample", painted.dot.source);
  pictures.begin(brush);
  pictures.cover(painted.dot);
  pictures.end();
  const rippled = new Sprite(Texture.WHITE);
  rippled.filters = [rippleFilter()];
  layer.addChild(pictures.layer, rippled);
}
