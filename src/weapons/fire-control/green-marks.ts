/**
 * The green marks on what the pilot may aim at. A shape is drawn once for the view's zoom; a frame begins, places it
 * wherever it needs it, and ends.
 */

import { Container, type GraphicsContext } from "pixi.js";
import { camera } from "../../core/screen/camera.js";
import { reticleLayer } from "../../core/screen/layers.js";
import { PlacedShape } from "../../effects/index.js";
import { type GlowLook, strokeGlowing, TARGET_GLOW } from "./green-lines.js";

const marks: GreenMark[] = [];
const layer = new Container({ label: "greenMarks" });

export class GreenMark extends PlacedShape {
  private drawnZoom = 0;

  /** `shape` goes round the point on which the mark is placed, in world units. */
  constructor(
    private readonly shape: (context: GraphicsContext) => void,
    private readonly look: GlowLook,
  ) {
    super(layer);
    marks.push(this);
  }

  override begin(): void {
    super.begin();
    if (camera.zoom === this.drawnZoom) return;
    this.drawnZoom = camera.zoom;
    this.context.clear();
    strokeGlowing(this.context, this.shape, this.look);
  }
}

/** A box round a target, as wide as the world is seen from above. */
export function boxRound(side: number): GreenMark {
  return new GreenMark((context) => context.rect(-side / 2, -side / 2, side, side), TARGET_GLOW);
}

export function beginGreenMarks(): void {
  if (!layer.parent) reticleLayer.addChild(layer);
  for (const mark of marks) mark.begin();
}

export function endGreenMarks(): void {
  for (const mark of marks) mark.end();
}
