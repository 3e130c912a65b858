/**
 * Fades sprites in the steps that a screen can show. The renderer's own property makes a number each time that it is
 * set or read, also when nothing changes.
 */

import type { Container } from "pixi.js";

const STEPS = 255;

/** How opaque a sprite was last made. */
export interface Opacity {
  steps: number;
}

export const opaque = (): Opacity => ({ steps: STEPS });

/** `shown` belongs to this sprite alone. */
export function setOpacity(sprite: Container, shown: Opacity, alpha: number): void {
  const steps = Math.round(alpha * STEPS);
  if (steps === shown.steps) return;
  shown.steps = steps;
  sprite.alpha = steps / STEPS;
}
