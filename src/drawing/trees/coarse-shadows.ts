/** Where a processor draws, the shadows of trees and houses take fewer pixels: they are soft, and a town has thousands. */

import { AlphaFilter, Rectangle } from "pixi.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { camera, view } from "../../core/screen/camera.js";
import { drawingQuality } from "../../core/screen/drawing-quality.js";
import { treeShadowLayer } from "../../core/screen/layers.js";
import { sunlight } from "../../effects/index.js";

/** The view in the layer's own units: without it the renderer would measure every shadow. */
const area = new Rectangle();

/** Each drawn frame, once the camera has its place. */
export function coarsenShadows(): void {
  const { shadowResolution } = drawingQuality;
  // Over the open sea and under a closed sky the layer must cost nothing.
  treeShadowLayer.visible = sunlight() > 0.01 && treeShadowLayer.children.some(({ visible }) => visible);
  if (shadowResolution === 1) return;
  if (!treeShadowLayer.filterArea) {
    treeShadowLayer.filters = [new AlphaFilter({ alpha: 1, resolution: shadowResolution })];
    treeShadowLayer.filterArea = area;
  }
  area.x = camera.x;
  area.y = camera.y;
  area.width = view.w;
  area.height = view.h / VIEW_SQUASH;
}
