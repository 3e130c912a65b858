/**
 * Pictures that move and change in every frame. A frame begins, shows what it sees in its order, and ends; the sprites
 * serve whoever comes into view, so none belongs to a unit and none is left behind by an old theatre.
 */

import { type Container, Sprite, type Texture } from "pixi.js";
import type { Point } from "../../core/geometry.js";

/** The anchor of pictures that bring none of their own. */
const MIDDLE: Readonly<Point> = { x: 0.5, y: 0.5 };

export class SpritePool {
  private readonly sprites: Sprite[] = [];
  /** How many the frame shows, and how many the last one showed. */
  private shown = 0;
  private shownBefore = 0;

  constructor(private readonly layer: Container) {}

  begin(): void {
    this.shownBefore = this.shown;
    this.shown = 0;
  }

  /** Stands a picture by its anchor on a point of the layer. */
  show(texture: Texture, at: Readonly<Point>, size: Readonly<Point>, tint = 0xffffff, alpha = 1): void {
    let sprite = this.sprites[this.shown];
    if (!sprite) {
      sprite = new Sprite();
      this.sprites.push(sprite);
      this.layer.addChild(sprite);
    }
    this.shown++;
    sprite.alpha = alpha;
    sprite.texture = texture;
    sprite.anchor.copyFrom(texture.defaultAnchor ?? MIDDLE);
    sprite.position.copyFrom(at);
    sprite.scale.copyFrom(size);
    sprite.tint = tint;
  }

  /** Sprites left over fade: hiding them would make the renderer sort its whole scene anew. */
  end(): void {
    for (let i = this.shown; i < this.shownBefore; i++) this.sprites[i].alpha = 0;
  }
}
