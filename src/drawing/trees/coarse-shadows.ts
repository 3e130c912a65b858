/**
 * The shadows of trees and houses, as strong as the sun. Where a processor draws they take fewer pixels: they are soft, and
 * a town has thousands.
 */

import { AlphaFilter, Rectangle } from "pixi.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { asShare } from "../../core/numbers.js";
import { camera, view } from "../../core/screen/camera.js";
import { drawingQuality } from "../../core/screen/drawing-quality.js";
import { treeShadowLayer } from "../../core/screen/layers.js";
import { sunlight } from "../../effects/index.js";

/** The view in the layer's own units: without it the renderer would measure every shadow. */
const area = new Rectangle();

/** Share of a clear day's: fainter ones are left out where a processor draws. */
const FAINT = 0.3;

/** Their strength, 0 to 1. */
export function shadowStrength(): number {
  return drawingQuality.shadowResolution === 1 ? sunlight() : asShare((sunlight() - FAINT) / (1 - FAINT));
}

/** Each drawn frame, once the camera has its place. */
export function coarsenShadows(): void {
  const { shadowResolution } = drawingQuality;
  if (shadowResolution === 1) return;
  if (!treeShadowLayer.filterArea) {
    treeShadowLayer.filters = [new AlphaFilter({ alpha: 1, resolution: shadowResolution })];
    treeShadowLayer.filterArea = area;
  }
  // Over the open sea and under a closed sky the layer must cost nothing.
  treeShadowLayer.visible = shadowStrength() > 0 && treeShadowLayer.children.some(({ visible }) => visible);
  area.x = camera.x;
  area.y = camera.y;
  area.width = view.w;
  area.height = view.h / VIEW_SQUASH;
}
