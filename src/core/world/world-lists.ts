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
