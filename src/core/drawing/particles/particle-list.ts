/**
 * The life of the particles. The burning afterburner alone makes over a thousand a second, so the ones that nobody
 * aims at are made from the records of those that have faded.
 */

import { chance } from "../../chance.js";
import type { Particle } from "../../particle.js";
import { particles } from "../../world-lists.js";

const MAX_PARTICLES = 3000;
/** How many stay when there are too many: the oldest go, so the newest flame never flickers. */
const KEPT = 2700;
/** Smaller ones cannot be seen. */
const MIN_SIZE = 0.5;
/** How often a burning flare sheds smoke, per tick. */
const FLARE_TRAIL_CHANCE = 0.4;
const FLARE_TRAIL_COLOR = { r: 255, g: 255, b: 255, a: 0.6 };

const faded: Particle[] = [];

/** A new particle at the list's end, at rest; the caller gives it its look. */
export function addParticle(x: number, y: number, size: number, lifespan: number): Particle {
  const particle: Particle = faded.pop() ?? { x, y, isRecycled: true };
  particle.x = x;
  particle.y = y;
  particle.size = size;
  particle.lifespan = lifespan;
  particle.maxLifespan = lifespan;
  particle.prevX = undefined;
  particle.prevY = undefined;
  particle.vx = 0;
  particle.vy = 0;
  particle.color = undefined;
  particle.shrinkRate = undefined;
  particle.born = false;
  particle.isGlow = false;
  particle.isGunSmoke = false;
  particle.isVapor = false;
  particle.isWake = false;
  particle.isVesselWake = false;
  particle.isExpandingWake = false;
  particle.maxSize = undefined;
  particle.onGround = false;
  particle.glowTint = undefined;
  particles.push(particle);
  return particle;
}

/** Drops the oldest particles in place. */
function dropOldest(count: number): void {
  for (let i = 0; i < count; i++) recycle(particles[i]);
  particles.copyWithin(0, count);
  particles.length -= count;
}

function recycle(particle: Particle): void {
  if (particle.isRecycled) faded.push(particle);
}

function shedTrail(flare: Particle): void {
  const trail = addParticle(flare.x, flare.y, (flare.size ?? 1) * 0.8, 80);
  trail.maxLifespan = undefined;
  trail.vx = (flare.vx ?? 0) * 0.1;
  trail.vy = (flare.vy ?? 0) * 0.1;
  trail.color = FLARE_TRAIL_COLOR;
  trail.shrinkRate = 0.02;
}

/** One tick of a particle's life; false once it has faded. */
function age(particle: Particle): boolean {
  const { vx = 0, vy = 0 } = particle;
  if (particle.born) {
    // Its emitter set the previous point, so that it is drawn on the moving nozzle or wingtip.
    particle.born = false;
    particle.prevX = (particle.prevX ?? particle.x) + vx;
    particle.prevY = (particle.prevY ?? particle.y) + vy;
  } else {
    particle.prevX = particle.x;
    particle.prevY = particle.y;
  }
  particle.x += vx;
  particle.y += vy;
  const lifespan = (particle.lifespan ?? 0) - 1;
  particle.lifespan = lifespan;
  if (particle.shrinkRate !== undefined) particle.size = (particle.size ?? 1) - particle.shrinkRate;
  if (particle.isExpandingWake) {
    particle.size = ((particle.maxSize ?? 1) * lifespan) / (particle.maxLifespan ?? lifespan);
  }
  return lifespan > 0 && (particle.size ?? 1) > MIN_SIZE;
}

export function updateParticles(): void {
  if (particles.length > MAX_PARTICLES) dropOldest(particles.length - KEPT);
  const count = particles.length;
  let alive = 0;
  for (let i = 0; i < count; i++) {
    const particle = particles[i];
    if (!age(particle)) {
      recycle(particle);
      continue;
    }
    particles[alive++] = particle;
    if (particle.isFlareCore && chance() < FLARE_TRAIL_CHANCE) shedTrail(particle);
  }
  // What the flares shed stands behind the old list's end: it closes up over the gap.
  if (alive === count) return;
  particles.copyWithin(alive, count);
  particles.length -= count - alive;
}
