/** Has the effects' programs compiled before the first flight, and the first blast. */

import { AlphaFilter, type Container, Sprite, Texture } from "pixi.js";
import { openSea } from "../sea/sea-tile.js";
import { newDrops } from "../weather/falling.js";
import { allGrades } from "../weather/ground-grade.js";
import { drawSkyMap } from "../weather/sky-map.js";
import { painted } from "./fx-layers.js";
import { rippleFilter } from "./heat-haze.js";
import { PictureBatch } from "./picture-batch.js";
import { StampBatch } from "./stamp-batch.js";

/** Adds something to a layer that needs each program, a pixel large. */
export function addEffectSamples(layer: Container): void {
  const pictures = new PictureBatch("sample", painted.dot.source);
  pictures.begin({ x: 0, y: 0 });
  pictures.cover(painted.dot, { x: 0, y: 0, scaleX: 1, scaleY: 1, alpha: 1, turn: 0 });
  pictures.end();
  const stamps = new StampBatch(layer, "sample");
  stamps.begin();
  stamps.next(Texture.WHITE, { x: 0, y: 0 });
  stamps.end();
  const filtered = new Sprite(Texture.WHITE);
  filtered.filters = [rippleFilter(), new AlphaFilter(), ...allGrades()];
  layer.addChild(pictures.layer, filtered, openSea(Texture.WHITE.source), newDrops());
  // The sky is no part of a layer: it has a small picture of its own.
  drawSkyMap();
}
