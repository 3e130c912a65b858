/** The pictures of the units in view, on the ground and on the water. */

import type { Texture } from "pixi.js";
import { UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { canyonTrafficLayer, targetLayer, unitLightLayer } from "../../core/screen/layers.js";
import { unitLight } from "../../effects/index.js";
import { onCanyonDeck } from "../../world/index.js";
import { SpritePool } from "./sprite-pool.js";

const onLand = new SpritePool(targetLayer);
const onCanyonBridges = new SpritePool(canyonTrafficLayer);
/** Among which the next unit is shown. */
let units = onLand;
/** Each of them once more, as light, while the weather is dark. */
const lights = new SpritePool(unitLightLayer);
let light = 0;

export function beginUnits(): void {
  light = unitLight();
  onLand.begin();
  onCanyonBridges.begin();
  lights.begin();
}

export function endUnits(): void {
  onLand.end();
  onCanyonBridges.end();
  lights.end();
}

/** Before a unit is shown. */
export function lookWhereItStands(unit: Readonly<Point>): void {
  units = onCanyonDeck(unit) ? onCanyonBridges : onLand;
}

/**
 * The size of a picture with so many world units to a pixel: the sheets are drawn at the view's angle, so it isn't
 * squashed with the ground.
 */
export function standing(scale: number): Readonly<Point> {
  return { x: scale, y: scale * UNSQUASH };
}

/** Stands a picture by its anchor on a world point; `size` is made by `standing`. */
export function showUnit(
  texture: Texture,
  at: Readonly<Point>,
  size: Readonly<Point>,
  tint?: number,
  alpha?: number,
): void {
  units.show(texture, at, size, tint, alpha);
  if (light > 0) lights.show(texture, at, size, tint, light * (alpha ?? 1));
}
