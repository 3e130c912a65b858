/** The decoys, which nobody has built yet. */

import type { Particle } from "../core/sortie/particle.js";
import type { MissileTarget } from "../core/sortie/projectile.js";

export function deployFlares(): void {}
export function updateCountermeasures(): void {}
/** The decoys' chance against every enemy missile that chases `who`. */
export function releaseCountermeasures(
  _who: MissileTarget,
  _x: number,
  _y: number,
  _heading: number,
  _flare: Particle | null,
  _chaff: Particle | null,
  _isHot = false,
): void {}
