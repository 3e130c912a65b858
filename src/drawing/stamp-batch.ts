/**
 * Hundreds of small pictures from one sheet, drawn in one go: flames, smoke, foam. A frame begins the batch, stamps
 * what is in view, and ends it; nothing is made anew but when a frame needs more stamps than any before.
 */

import { type Container, type IParticle, ParticleContainer, type Texture } from "pixi.js";

/** Without a colour of its own a stamp shows its picture's. */
const WHITE = 0xffffff;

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

  /** Stamps a picture, `width` × `height` in the layer's units, with its middle at a point; later ones lie on top. */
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
    let stamp = this.stamps[this.used];
    if (!stamp) {
      stamp = { texture, x, y, scaleX: 1, scaleY: 1, anchorX: 0.5, anchorY: 0.5, rotation: 0, color: 0 };
      this.stamps.push(stamp);
    }
    this.used++;
    stamp.texture = texture;
    stamp.x = x;
    stamp.y = y;
    stamp.scaleX = width / texture.orig.width;
    stamp.scaleY = height / texture.orig.height;
    stamp.rotation = rotation;
    // The graphics card reads opacity, blue, green, red.
    const bgr = ((tint & 0xff) << 16) | (tint & 0xff00) | (tint >> 16);
    stamp.color = ((Math.round(Math.min(1, Math.max(0, alpha)) * 255) << 24) | bgr) >>> 0;
  }

  end(): void {
    const shown = this.container.particleChildren;
    while (shown.length < this.used) shown.push(this.stamps[shown.length]);
    shown.length = this.used;
  }
}
