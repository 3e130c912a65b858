/** The green of every aim mark: a wide faint glow, a narrower one, and a thin pale line. */

import type { Graphics, GraphicsContext } from "pixi.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { camera } from "../../core/screen/camera.js";

const GREEN = 0x00ff00;
const PALE_GREEN = 0xccffcc;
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
  for (let i = 0; i < 3; i++) {
    shape(target);
    const width = i < 2 ? widths[i] : Math.max(widths[i], thinnest());
    target.stroke({ width, alpha: alphas[i], color: i < 2 ? GREEN : PALE_GREEN });
  }
}
