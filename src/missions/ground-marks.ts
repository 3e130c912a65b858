/** Rings on the ground round what a tasking is about, as the helmet shows them by night and in rain: they pulse, and go with it. */

import { Container, Graphics } from "pixi.js";
import type { Point } from "../core/geometry.js";
import { reticleLayer } from "../core/screen/layers.js";
import { now } from "../core/time/clock.js";
import { terrainLiftAt } from "../world/index.js";

/** A ring or a dot; those that pulse grow by a share and come and go. */
export interface MarkPart {
  /** World units; `line` 0: filled. */
  radius: number;
  line: number;
  color: number;
  alpha: number;
  pulses?: number;
}

const marks: GroundMark[] = [];

export class GroundMark {
  private readonly shape = new Container();
  private readonly pulsing: { part: Graphics; by: number; alpha: number }[] = [];

  /** `beat`: radians a second. */
  constructor(
    private readonly beat: number,
    parts: readonly MarkPart[],
  ) {
    for (const { radius, line, color, alpha, pulses } of parts) {
      const part = new Graphics().circle(0, 0, radius);
      if (line > 0) part.stroke({ width: line, color });
      else part.fill(color);
      part.alpha = alpha;
      this.shape.addChild(part);
      if (pulses) this.pulsing.push({ part, by: pulses, alpha });
    }
    marks.push(this);
  }

  show({ x, y }: Readonly<Point>, size = 1): void {
    if (!this.shape.parent) reticleLayer.addChild(this.shape);
    const pulse = 0.5 + 0.5 * Math.sin((this.beat * now()) / 1000);
    for (const { part, by, alpha } of this.pulsing) {
      part.scale.set(1 + by * pulse);
      part.alpha = alpha * (0.45 + 0.55 * pulse);
    }
    this.shape.position.set(x, y - terrainLiftAt(x, y));
    this.shape.scale.set(size);
    this.shape.alpha = 1;
  }

  hide(): void {
    this.shape.alpha = 0;
  }
}

export function hideGroundMarks(): void {
  for (const mark of marks) mark.hide();
}
