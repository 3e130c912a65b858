/** Draws the winding centre line of a landform between two points. */

import type { SeededRandom } from "../../core/seeded-random.js";
import { spineNoise } from "../noise/line-noise.js";
import type { Spine } from "./relief.js";

/** A bend's reach to either side and its length along the line, world units. */
export interface Bend {
  swing: number;
  length: number;
}

/** From (ax, ay) towards (bx, by), a vertex every `step`, bending in long and short waves. */
export function spine(
  random: SeededRandom,
  ax: number,
  ay: number,
  bx: number,
  by: number,
  long: Bend,
  short: Bend,
  step = 400,
): Spine {
  const length = Math.hypot(bx - ax, by - ay);
  const ux = (bx - ax) / length;
  const uy = (by - ay) / length;
  const longNoise = spineNoise(random, long.length, length);
  const shortNoise = spineNoise(random, short.length, length);
  const pts: number[] = [];
  const s: number[] = [];
  let len = 0;
  for (let t = 0; t <= length; t += step) {
    const off = long.swing * longNoise(t) + short.swing * shortNoise(t);
    const x = ax + ux * t - uy * off;
    const y = ay + uy * t + ux * off;
    if (s.length > 0) len += Math.hypot(x - pts[pts.length - 2], y - pts[pts.length - 1]);
    pts.push(x, y);
    s.push(len);
  }
  return { pts, s, len };
}
