/**
 * The pictures of the units in view. A frame begins, shows what it sees in its order, and ends; the sprites serve
 * whoever comes into view, so none belongs to a unit and none is left behind by an old theatre.
 */

import { Sprite, type Texture } from "pixi.js";
import { UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { targetLayer } from "../../core/screen/layers.js";
import { type Opacity, opaque, setOpacity } from "../../core/screen/opacity.js";

/** The anchor of pictures that bring none of their own. */
const MIDDLE: Readonly<Point> = { x: 0.5, y: 0.5 };

const sprites: Sprite[] = [];
/** By sprite. */
const opacities: Opacity[] = [];
/** How many the frame shows, and how many the last one showed. */
let shown = 0;
let shownBefore = 0;

export function beginUnits(): void {
  shownBefore = shown;
  shown = 0;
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
  tint = 0xffffff,
  alpha = 1,
): void {
  let sprite = sprites[shown];
  if (!sprite) {
    sprite = new Sprite();
    sprites.push(sprite);
    opacities.push(opaque());
    targetLayer.addChild(sprite);
  }
  setOpacity(sprite, opacities[shown], alpha);
  shown++;
  sprite.texture = texture;
  sprite.anchor.copyFrom(texture.defaultAnchor ?? MIDDLE);
  sprite.position.copyFrom(at);
  sprite.scale.copyFrom(size);
  sprite.tint = tint;
}

/** Sprites left over fade: hiding them would make the renderer sort its whole scene anew. */
export function endUnits(): void {
  for (let i = shown; i < shownBefore; i++) setOpacity(sprites[i], opacities[i], 0);
}
