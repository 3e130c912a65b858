/** Ragged round outlines: cloth on the ground, dye on the water. */

import { between, chance } from "../../core/chance.js";
import type { Point } from "../../core/geometry.js";

/** A wave round the outline. */
interface Harmonic {
  waves: number;
  size: number;
  phase: number;
}

export interface Outline {
  radius: number;
  /** How ragged it is, and with how many waves laid over each other. */
  ragged: number;
  harmonics: number;
  /** Turned by so many radians and drawn out along that direction. */
  angle?: number;
  stretch?: number;
  points?: number;
}

function wobble(harmonics: number, ragged: number): Harmonic[] {
  return Array.from({ length: harmonics }, (_, i) => ({
    waves: 2 + i + Math.floor(3 * chance()),
    size: (ragged * between(0.4, 1)) / (1 + 0.6 * i),
    phase: between(0, 2 * Math.PI),
  }));
}

/** A new outline round a point, as a list x, y, x, y … */
export function raggedOutline(
  { x, y }: Readonly<Point>,
  { radius, ragged, harmonics, angle = 0, stretch = 1, points = 28 }: Outline,
): number[] {
  const waves = wobble(harmonics, ragged);
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  return Array.from({ length: points }, (_, i) => {
    const turn = (2 * Math.PI * i) / points;
    const r = waves.reduce((sum, { waves: k, size, phase }) => sum + size * Math.sin(k * turn + phase), 1);
    const along = Math.cos(turn) * r * radius * stretch;
    const across = Math.sin(turn) * r * radius;
    return [x + along * cos - across * sin, y + along * sin + across * cos];
  }).flat();
}
