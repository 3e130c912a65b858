/**
 * A vector drawing that is made once and shows in many places. A frame begins, places it wherever it needs it, and
 * ends.
 */

import { type Container, Graphics, GraphicsContext } from "pixi.js";
import type { Point } from "../../core/geometry.js";

export class PlacedShape {
  /** The drawing, round its own origin. */
  readonly context = new GraphicsContext();
  private readonly placed: Graphics[] = [];
  private used = 0;
  /** How many of them show. */
  private shown = 0;

  constructor(private readonly layer: Container) {}

  begin(): void {
    this.used = 0;
  }

  /** The answer is the shape there, for whoever wants to turn it. */
  place(at: Readonly<Point>): Graphics {
    let shape = this.placed[this.used];
    if (!shape) {
      shape = this.layer.addChild(new Graphics(this.context));
      this.placed.push(shape);
    }
    if (this.used >= this.shown) {
      shape.alpha = 1;
      this.shown++;
    }
    this.used++;
    shape.position.copyFrom(at);
    return shape;
  }

  /** What the frame did not need fades: hiding it would make the renderer sort its whole scene anew. */
  end(): void {
    while (this.shown > this.used) this.placed[--this.shown].alpha = 0;
  }
}
