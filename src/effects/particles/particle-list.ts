/** The life of the particles, of which the burning afterburner alone makes over a thousand a second. */

import { chance } from "../../core/chance.js";
import { PARTICLE_KINDS, type Particle, type ParticleName } from "../../core/sortie/particle.js";
import { particles } from "../../core/world/world-lists.js";

const MAX_PARTICLES = 3000;
/** How many stay when there are too many: the oldest go, so the newest flame never flickers. */
const KEPT = 2700;
/** Smaller ones cannot be seen. */
const MIN_SIZE = 0.5;
/** How often a burning flare sheds smoke, per tick. */
const FLARE_TRAIL_CHANCE = 0.4;
/** Its smoke starts half faded: as if it had lived from here on. */
const FLARE_TRAIL_FULL = 150;
const FLARE_TRAIL_COLOR = { r: 255, g: 255, b: 255, a: 0.6 };

const WHITE = { r: 255, g: 255, b: 255, a: 1 };

type ParticleStart = Pick<Particle, "x" | "y" | "size" | "lifespan"> & Partial<Particle>;

/**
 * A new particle, at rest and white unless told otherwise. One that streams from something on the move is told by
 * `prevX` and `prevY` where it would have been a tick ago.
 */
export function addParticle(name: ParticleName, start: ParticleStart): Particle {
  const { x, y, prevX, prevY, size, lifespan } = start;
  const { vx = 0, vy = 0, maxSize = size, shrinkRate = 0, maxLifespan = lifespan, color = WHITE } = start;
  return particles.add({
    kind: PARTICLE_KINDS[name],
    x,
    y,
    prevX: prevX ?? x,
    prevY: prevY ?? y,
    vx,
    vy,
    size,
    maxSize,
    shrinkRate,
    lifespan,
    maxLifespan,
    color,
    isNew: prevX !== undefined,
  });
}

function shedSmoke({ x, y, vx, vy, size }: Particle): void {
  addParticle("smoke", {
    x,
    y,
    size: size * 0.8,
    lifespan: 80,
    maxLifespan: FLARE_TRAIL_FULL,
    vx: vx * 0.1,
    vy: vy * 0.1,
    color: FLARE_TRAIL_COLOR,
    shrinkRate: 0.02,
  });
}

/** One tick of a particle's life; false once it has faded. */
function age(particle: Particle): boolean {
  const { kind, x, y, vx, vy, isNew, maxSize, maxLifespan } = particle;
  particle.prevX = isNew ? particle.prevX + vx : x;
  particle.prevY = isNew ? particle.prevY + vy : y;
  particle.isNew = false;
  particle.x = x + vx;
  particle.y = y + vy;
  particle.lifespan--;
  particle.size = kind.isFoam
    ? (maxSize * particle.lifespan) / maxLifespan
    : particle.size - particle.shrinkRate;
  return particle.lifespan > 0 && particle.size > MIN_SIZE;
}

export function updateParticles(): void {
  // How many of the oldest have yet to make room.
  let surplus = particles.count > MAX_PARTICLES ? particles.count - KEPT : 0;
  particles.advance((particle) => {
    if (surplus-- > 0 || !age(particle)) return false;
    if (particle.kind.leavesSmoke && chance() < FLARE_TRAIL_CHANCE) shedSmoke(particle);
    return true;
  });
}
