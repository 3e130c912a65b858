/** The flown world's lists: made once, filled and emptied in place. */

import type { Airport } from "../airfields/airport.js";
import { ShortLived } from "../short-lived.js";
import type { Particle } from "../sortie/particle.js";
import type { Projectile } from "../sortie/projectile.js";
import type { WorldTarget } from "./world-target.js";

export const worldAirports: Airport[] = [];
/** Every destroyable thing; the enemy's pass walks it in order each tick. */
export const worldTargets: WorldTarget[] = [];
/** Every shot in flight, whoever fired it. */
export const projectiles: Projectile[] = [];
export const particles = new ShortLived<Particle>();

/** The live target of least cost below a limit; of equals the first. What waits for its place is none. */
export function cheapest(limit: number, cost: (target: WorldTarget) => number): WorldTarget | null {
  let best: WorldTarget | null = null;
  let least = limit;
  for (const target of worldTargets) {
    if (!target.alive || target.unplaced) continue;
    const price = cost(target);
    if (price >= least) continue;
    best = target;
    least = price;
  }
  return best;
}
