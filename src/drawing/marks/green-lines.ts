/** The green of every aim mark: a wide faint glow, a narrower one, and a thin pale line. */

import type { Graphics, GraphicsContext } from "pixi.js";

const GREEN = 0x00ff00;
const PALE_GREEN = 0xccffcc;
type Three = readonly [number, number, number];

export function strokeGlowing<Target extends Graphics | GraphicsContext>(
  target: Target,
  shape: (target: Target) => void,
  widths: Three,
  alphas: Three,
): void {
  for (let i = 0; i < 3; i++) {
    shape(target);
    target.stroke({ width: widths[i], alpha: alphas[i], color: i < 2 ? GREEN : PALE_GREEN });
  }
}
