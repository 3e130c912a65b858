/** The life of the particles, of which the burning afterburner alone makes over a thousand a second. */

import { chance } from "../../core/chance.js";
import type { Point } from "../../core/geometry.js";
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

/** Field by field: copied from a blank record, each number would be made anew. */
function makeBlank(particle: Particle): void {
  particle.vx = 0;
  particle.vy = 0;
  particle.shrinkRate = 0;
  particle.color = undefined;
  particle.born = false;
  particle.isGlow = false;
  particle.onGround = false;
  particle.isGunSmoke = false;
  particle.isVapor = false;
  particle.isWake = false;
  particle.isVesselWake = false;
  particle.isExpandingWake = false;
  particle.isFlareCore = false;
  particle.isChaff = false;
}

/** How a particle begins. */
export interface ParticleStart extends Point {
  size: number;
  lifespan: number;
}
const start: ParticleStart = { x: 0, y: 0, size: 0, lifespan: 0 };

function startAt(x: number, y: number): void {
  start.x = x;
  start.y = y;
}

function startWith(size: number, lifespan: number): void {
  start.size = size;
  start.lifespan = lifespan;
}

/**
 * A new particle at the list's end, at rest; the caller gives it its look. Its numbers go over in a record: this and the
 * two above are so short that the engine mostly builds them in, and then makes no object of any of the four.
 */
export function addParticle(x: number, y: number, size: number, lifespan: number): Particle {
  startAt(x, y);
  startWith(size, lifespan);
  return startParticle(start);
}

/** The same from a record that the caller keeps: it leaves nothing behind however the engine compiles the two. */
export function startParticle({ x, y, size, lifespan }: Readonly<ParticleStart>): Particle {
  const particle = particles.add();
  makeBlank(particle);
  particle.x = x;
  particle.y = y;
  particle.prevX = x;
  particle.prevY = y;
  particle.size = size;
  particle.maxSize = size;
  particle.lifespan = lifespan;
  particle.maxLifespan = lifespan;
  return particle;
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
  const lifespan = particle.lifespan - 1;
  let size = (particle.size ?? 1) - (particle.shrinkRate ?? 0);
  if (particle.isExpandingWake)
    size = ((particle.maxSize ?? 1) * lifespan) / (particle.maxLifespan ?? lifespan);
  particle.lifespan = lifespan;
  particle.size = size;
  return lifespan > 0 && size > MIN_SIZE;
}

/** How many of the oldest have yet to make room in this tick. */
let surplus = 0;

function step(particle: Particle): boolean {
  const hasToGo = surplus > 0;
  if (hasToGo) surplus--;
  if (hasToGo || !age(particle)) {
    // A missile may still be after a decoy.
    if (particle.isFlareCore || particle.isChaff) particles.letGo(particle);
    return false;
  }
  if (particle.isFlareCore && chance() < FLARE_TRAIL_CHANCE) shedTrail(particle);
  return true;
}

export function updateParticles(): void {
  surplus = particles.count > MAX_PARTICLES ? particles.count - KEPT : 0;
  particles.advance(step);
}
