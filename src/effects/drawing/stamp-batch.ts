/**
 * Hundreds of small pictures from one sheet, drawn in one go: flames, smoke, foam, the marks on a display. A frame
 * begins the batch, stamps what is in view, and ends it.
 */

import { type Container, type IParticle, ParticleContainer, type Texture } from "pixi.js";
import type { Point } from "../../core/geometry.js";
import { asShare } from "../../core/numbers.js";
import { packedColour } from "../colors.js";

/** Without a colour of its own a stamp shows its picture's. */
const WHITE = 0xffffff;
/** Opacities are whole numbers up to this. */
const OPAQUE = 255;

export class StampBatch {
  private readonly stamps: IParticle[] = [];
  private readonly container: ParticleContainer;
  private used = 0;

  constructor(layer: Container, label: string, options: { isGlowing?: boolean; index?: number } = {}) {
    this.container = new ParticleContainer({
      label,
      blendMode: options.isGlowing ? "add" : "normal",
      dynamicProperties: { vertex: true, position: true, rotation: true, uvs: true, color: true },
    });
    layer.addChildAt(this.container, options.index ?? layer.children.length);
  }

  begin(): void {
    this.used = 0;
  }

  /** The next stamp on top, upright and as large as its picture, with its middle at a point. */
  next(texture: Texture, { x, y }: Readonly<Point>, tint = WHITE, opacity = OPAQUE): IParticle {
    let stamp = this.stamps[this.used];
    if (!stamp) {
      stamp = {
        texture,
        x: 0,
        y: 0,
        scaleX: 1,
        scaleY: 1,
        anchorX: 0.5,
        anchorY: 0.5,
        rotation: 0,
        color: 0,
      };
      this.stamps.push(stamp);
    }
    this.used++;
    stamp.texture = texture;
    stamp.x = x;
    stamp.y = y;
    stamp.scaleX = 1;
    stamp.scaleY = 1;
    stamp.rotation = 0;
    stamp.color = packedColour(tint, opacity);
    return stamp;
  }

  /** Stamps a picture, `width` × `height` in the layer's units, with its middle at a point. */
  stamp(
    texture: Texture,
    x: number,
    y: number,
    width: number,
    height: number,
    alpha: number,
    tint = WHITE,
    rotation = 0,
  ): void {
    const stamp = this.next(texture, { x, y }, tint, Math.round(asShare(alpha) * OPAQUE));
    stamp.scaleX = width / texture.orig.width;
    stamp.scaleY = height / texture.orig.height;
    stamp.rotation = rotation;
  }

  end(): void {
    const shown = this.container.particleChildren;
    while (shown.length < this.used) shown.push(this.stamps[shown.length]);
    shown.length = this.used;
  }
}
