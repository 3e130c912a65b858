/** The aim mark of free-fall bombs, under the reticles' layer and hidden until such a bomb is chosen. */

import { Sprite } from "pixi.js";
import { particleTextures } from "../core/pictures/sprite-registry.js";
import { reticleLayer, setBombIndicatorSprite } from "../core/screen/layers.js";

export function addBombIndicator(): void {
  const mark = new Sprite({ texture: particleTextures.bombIndicator, anchor: 0.5, visible: false });
  reticleLayer.addChild(mark);
  setBombIndicatorSprite(mark);
}
