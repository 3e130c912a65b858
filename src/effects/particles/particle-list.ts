/**
 * The life of the particles. The burning afterburner alone makes over a thousand a second, so the ones that nobody
 * aims at are made from the records of those that have faded.
 */

import { chance } from "../../core/chance.js";
import type { Particle } from "../../core/sortie/particle.js";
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

const faded: Particle[] = [];

/** A record with every field: thousands of one shape are quick to go through and change in place. */
function newRecord(): Particle {
  return {
    x: 0,
    y: 0,
    prevX: 0,
    prevY: 0,
    vx: 0,
    vy: 0,
    size: 0,
    maxSize: 0,
    shrinkRate: 0,
    lifespan: 0,
    maxLifespan: 0,
    color: undefined,
    glowTint: undefined,
    born: false,
    isGlow: false,
    onGround: false,
    isGunSmoke: false,
    isVapor: false,
    isWake: false,
    isVesselWake: false,
    isExpandingWake: false,
    isRecycled: true,
  };
}
const BLANK = newRecord();

/** A new particle at the list's end, at rest; the caller gives it its look. */
export function addParticle(x: number, y: number, size: number, lifespan: number): Particle {
  const particle = Object.assign(faded.pop() ?? newRecord(), BLANK);
  particle.x = x;
  particle.y = y;
  particle.prevX = x;
  particle.prevY = y;
  particle.size = size;
  particle.maxSize = size;
  particle.lifespan = lifespan;
  particle.maxLifespan = lifespan;
  particles.push(particle);
  return particle;
}

/** Closes the gap before `from`, which starts at `to`, in place. */
function closeGap(to: number, from: number): void {
  if (to === from) return;
  while (from < particles.length) particles[to++] = particles[from++];
  particles.length = to;
}

function dropOldest(count: number): void {
  for (let i = 0; i < count; i++) recycle(particles[i]);
  closeGap(0, count);
}

function recycle(particle: Particle): void {
  if (particle.isRecycled) faded.push(particle);
}

function shedTrail(flare: Particle): void {
  const trail = addParticle(flare.x, flare.y, (flare.size ?? 1) * 0.8, 80);
  trail.maxLifespan = FLARE_TRAIL_FULL;
  trail.vx = (flare.vx ?? 0) * 0.1;
  trail.vy = (flare.vy ?? 0) * 0.1;
  trail.color = FLARE_TRAIL_COLOR;
  trail.shrinkRate = 0.02;
}

/** One tick of a particle's life; false once it has faded. */
function age(particle: Particle): boolean {
  const { x, y, vx = 0, vy = 0 } = particle;
  if (particle.born) {
    // Its emitter set the previous point, so that it is drawn on the moving nozzle or wingtip.
    particle.born = false;
    particle.prevX = (particle.prevX ?? x) + vx;
    particle.prevY = (particle.prevY ?? y) + vy;
  } else {
    particle.prevX = x;
    particle.prevY = y;
  }
  particle.x = x + vx;
  particle.y = y + vy;
  const lifespan = (particle.lifespan ?? 0) - 1;
  let size = (particle.size ?? 1) - (particle.shrinkRate ?? 0);
  if (particle.isExpandingWake)
    size = ((particle.maxSize ?? 1) * lifespan) / (particle.maxLifespan ?? lifespan);
  particle.lifespan = lifespan;
  particle.size = size;
  return lifespan > 0 && size > MIN_SIZE;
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
  // What the flares shed stands behind the old list's end.
  closeGap(alive, count);
}
