/** The green of every aim mark: a wide faint glow, a narrower one, and a thin pale line with a dark rim. */

import type { Graphics, GraphicsContext } from "pixi.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { camera } from "../../core/screen/camera.js";

const GREEN = 0x00ff00;
const PALE_GREEN = 0xccffcc;
/** Pale green is lost over snow and sand without it. A pixel on either side of the line. */
const RIM = { color: 0x001400, alpha: 0.45, pixels: 1 };
type Three = readonly [number, number, number];

/** The three strokes, from the widest to the thinnest; widths in world units. */
export interface GlowLook {
  widths: Three;
  alphas: Three;
}

/** Of what marks a target. */
export const TARGET_GLOW: GlowLook = { widths: [8, 4, 1.5], alphas: [0.15, 0.35, 1] };

/** The thin line is at least a pixel wide, also where the view squashes it: else parts of it would be missing. */
export const thinnest = (): number => 1 / (camera.zoom * VIEW_SQUASH);

/** Strokes a shape of the world's layers. What is kept must be drawn anew when the view's zoom changes. */
export function strokeGlowing<Target extends Graphics | GraphicsContext>(
  target: Target,
  shape: (target: Target) => void,
  { widths, alphas }: GlowLook,
): void {
  const line = Math.max(widths[2], thinnest());
  const strokes = [
    { width: widths[0], alpha: alphas[0], color: GREEN },
    { width: widths[1], alpha: alphas[1], color: GREEN },
    { width: line + 2 * RIM.pixels * thinnest(), alpha: RIM.alpha, color: RIM.color },
    { width: line, alpha: alphas[2], color: PALE_GREEN },
  ];
  for (const stroke of strokes) {
    shape(target);
    target.stroke(stroke);
  }
}
