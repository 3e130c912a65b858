/** Midpoint displacement: turns a few corners into a fractal shore. */

import type { SeededRandom } from "../../core/seeded-random.js";
import type { Vertex } from "./landmass.js";

/**
 * Splits every edge `iterations` times, moving each new point sideways by up to half of `jitter` times the edge's
 * length, one draw an edge. A closed outline's last edge leads back to its first point.
 */
export function roughen(
  points: readonly Vertex[],
  random: SeededRandom,
  iterations: number,
  jitter: number,
  closed: boolean,
): Vertex[] {
  let rough = [...points];
  for (let round = 0; round < iterations; round++) {
    const finer: Vertex[] = [];
    const edges = closed ? rough.length : rough.length - 1;
    for (let i = 0; i < edges; i++) {
      const p = rough[i];
      const q = rough[i + 1 < rough.length ? i + 1 : 0];
      const dx = q.x - p.x;
      const dy = q.y - p.y;
      // Sideways by a share of the length: the edge's normal times the length is its own turned vector.
      const aside = (random.next() - 0.5) * jitter;
      finer.push(p, { x: (p.x + q.x) / 2 - dy * aside, y: (p.y + q.y) / 2 + dx * aside });
    }
    if (!closed) finer.push(rough[rough.length - 1]);
    rough = finer;
  }
  return rough;
}
