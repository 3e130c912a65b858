/** Where effects lie among the layers: craters under all that stands, blasts over it, air bursts among the aircraft. */

import {
  airLayer,
  airportLayer,
  blazeLayer,
  particleLayer,
  reticleLayer,
  targetMarkLayer,
  worldLayer,
} from "../../core/screen/layers.js";
import { type PaintedSheet, paintSheet } from "./painted-sheet.js";
import { PictureBatch } from "./picture-batch.js";

export let painted: PaintedSheet;
/** Flat on the ground: craters and the light of flashes. */
export let fxGroundLayer: PictureBatch;
/** What stands on the ground or rises from it, by depth. */
export let fxLayer: PictureBatch;
/** What glows there. */
export let fxAddLayer: PictureBatch;
/** Among the aircraft, out of the weather's haze. */
export let fxAirLayer: PictureBatch;
/** Smoke above the aircraft. */
export let fxHighLayer: PictureBatch;
/** All of them. */
export const fxLayers: PictureBatch[] = [];

/** Once at boot, when the tree of layers stands. */
export function setupFxLayers(): void {
  painted = paintSheet();
  const newBatch = (label: string, isInWeather?: boolean): PictureBatch =>
    new PictureBatch(label, painted.glow.source, isInWeather);
  fxGroundLayer = newBatch("fxGroundLayer");
  fxLayer = newBatch("fxLayer", true);
  fxAddLayer = newBatch("fxAddLayer", true);
  fxAirLayer = newBatch("fxAirLayer");
  fxHighLayer = newBatch("fxHighLayer");
  fxLayers.push(fxGroundLayer, fxLayer, fxAddLayer, fxAirLayer, fxHighLayer);
  worldLayer.addChildAt(fxGroundLayer.layer, worldLayer.getChildIndex(airportLayer) + 1);
  blazeLayer.addChildAt(fxLayer.layer, 0);
  blazeLayer.addChildAt(fxAddLayer.layer, 1);
  airLayer.addChildAt(fxAirLayer.layer, airLayer.getChildIndex(particleLayer) + 1);
}

/** Aircraft join the air layer as they appear: high smoke and the pilot's marks go back on top of them. */
export function keepMarksOnTop(): void {
  const { children } = airLayer;
  const top = children.length - 1;
  const isInOrder =
    children[top] === targetMarkLayer &&
    children[top - 1] === reticleLayer &&
    children[top - 2] === fxHighLayer.layer;
  if (!isInOrder) airLayer.addChild(fxHighLayer.layer, reticleLayer, targetMarkLayer);
}
