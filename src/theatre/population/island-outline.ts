/** The coast of a sea island: a ragged ring, made rougher by halving its edges. */

import type { SeededRandom } from "../../core/seeded-random.js";
import type { Polygon } from "../../landscape/landmass/landmass.js";

const ROUNDS = 4;
/** How far a new corner may lie off its edge's middle, as a share of the edge's length either way. */
const ROUGHNESS = 0.4;

export function seaIslandOutline(random: SeededRandom, x: number, y: number, size: number): Polygon {
  const corners = Math.floor(random.range(8, 12));
  let ring: Polygon = [];
  for (let i = 0; i < corners; i++) {
    const angle = (i / corners) * Math.PI * 2;
    const reach = size * random.range(0.8, 1.2);
    ring.push({ x: x + Math.cos(angle) * reach, y: y + Math.sin(angle) * reach });
  }
  for (let round = 0; round < ROUNDS; round++) {
    const finer: Polygon = [];
    ring.forEach((a, i) => {
      const b = ring[(i + 1) % ring.length];
      const off = (random.next() - 0.5) * ROUGHNESS;
      // The offset grows with the edge, so the edge's own vector, turned, is all it takes.
      finer.push(a, { x: (a.x + b.x) / 2 - (b.y - a.y) * off, y: (a.y + b.y) / 2 + (b.x - a.x) * off });
    });
    ring = finer;
  }
  return ring;
}
