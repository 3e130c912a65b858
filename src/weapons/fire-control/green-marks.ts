/**
 * The green marks on what the pilot may aim at. A shape is drawn once for the view's zoom; a frame begins, places it
 * wherever it needs it, and ends.
 */

import { Container, Graphics, GraphicsContext } from "pixi.js";
import type { Point } from "../../core/geometry.js";
import { camera } from "../../core/screen/camera.js";
import { reticleLayer } from "../../core/screen/layers.js";
import { type GlowLook, strokeGlowing, TARGET_GLOW } from "./green-lines.js";

const marks: GreenMark[] = [];
let layer: Container | null = null;

export class GreenMark {
  private readonly context = new GraphicsContext();
  private readonly placed: Graphics[] = [];
  private used = 0;
  private drawnZoom = 0;

  /** `shape` goes round the point on which the mark is placed, in world units. */
  constructor(
    private readonly shape: (context: GraphicsContext) => void,
    private readonly look: GlowLook,
  ) {
    marks.push(this);
  }

  begin(): void {
    this.used = 0;
    if (camera.zoom === this.drawnZoom) return;
    this.drawnZoom = camera.zoom;
    this.context.clear();
    strokeGlowing(this.context, this.shape, this.look);
  }

  place(at: Readonly<Point>): void {
    let mark = this.placed[this.used];
    if (!mark) {
      layer ??= reticleLayer.addChild(new Container({ label: "greenMarks" }));
      mark = layer.addChild(new Graphics(this.context));
      this.placed.push(mark);
    }
    this.used++;
    mark.visible = true;
    mark.position.copyFrom(at);
  }

  end(): void {
    const { placed } = this;
    for (let i = this.used; i < placed.length && placed[i].visible; i++) placed[i].visible = false;
  }
}

/** A box round a target, as wide as the world is seen from above. */
export function boxRound(side: number): GreenMark {
  return new GreenMark((context) => context.rect(-side / 2, -side / 2, side, side), TARGET_GLOW);
}

export function beginGreenMarks(): void {
  for (const mark of marks) mark.begin();
}

export function endGreenMarks(): void {
  for (const mark of marks) mark.end();
}
