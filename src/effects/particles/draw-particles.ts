/** Draws the particles in view: glows shine into what lies below, puffs cover it, foam lies flat on the sea. */

import type { Texture } from "pixi.js";
import { UNSQUASH, VIEW_SQUASH } from "../../core/constants.js";
import { particleTextures } from "../../core/pictures/sprite-registry.js";
import { interpolationAlpha } from "../../core/run-flags.js";
import { camera, view } from "../../core/screen/camera.js";
import {
  additiveParticleLayer,
  airGlowLayer,
  carrierWakeLayer,
  particleLayer,
  vesselWakeLayer,
} from "../../core/screen/layers.js";
import type { Particle } from "../../core/sortie/particle.js";
import { particles } from "../../core/world/world-lists.js";
import { StampBatch } from "../drawing/stamp-batch.js";

/** Particles this far outside the view are left out, screen px at zoom 1. */
const MARGIN = 50;
/** A particle without a birth life fades as if it had lived this long. */
const USUAL_LIFE = 150;
/** A glow's halo against its radius. */
const GLOW_WIDTH = 10;
const CHAFF_GREY = 0xaaaaaa;
const GUN_SMOKE_GREY = 0x444444;
const WHITE = 0xffffff;

function newBatches() {
  return {
    puffs: new StampBatch(particleLayer, "puffs", { index: 0 }),
    airGlows: new StampBatch(airGlowLayer, "airGlows", { isGlowing: true }),
    groundGlows: new StampBatch(additiveParticleLayer, "groundGlows", { isGlowing: true }),
    churn: new StampBatch(carrierWakeLayer, "churn"),
    vesselFoam: new StampBatch(vesselWakeLayer, "vesselFoam"),
  };
}
/** Made with the first frame, above what their layers hold by then. */
let batches: ReturnType<typeof newBatches> | null = null;

/** A wake's foam swells in quickly and thins out slowly. */
function wakeAlpha(life: number): number {
  const progress = 1 - life;
  return progress < 0.06 ? progress / 0.06 : life ** 0.6 * 0.65;
}

function opacity(particle: Particle): number {
  const life = (particle.lifespan ?? 0) / (particle.maxLifespan ?? USUAL_LIFE);
  return Math.min(particle.color?.a ?? 1, particle.isExpandingWake ? wakeAlpha(life) : life);
}

function puffTint(particle: Particle): number {
  if (particle.isChaff) return CHAFF_GREY;
  if (particle.isGunSmoke) return GUN_SMOKE_GREY;
  const { color } = particle;
  if (particle.isVapor || !color) return WHITE;
  return (color.r << 16) | (color.g << 8) | color.b;
}

function drawGlow(batch: StampBatch, particle: Particle, x: number, y: number, size: number): void {
  const { glowTint } = particle;
  const texture = glowTint === undefined ? particleTextures.glow : particleTextures.glowWhite;
  const width = GLOW_WIDTH * size;
  batch.stamp(texture as Texture, x, y, width, width * UNSQUASH, opacity(particle), glowTint);
}

export function drawParticles(): void {
  const { glow, puff, foam } = particleTextures;
  if (!glow || !puff || !foam) return;
  batches ??= newBatches();
  const { puffs, airGlows, groundGlows, churn, vesselFoam } = batches;
  for (const name in batches) batches[name as keyof typeof batches].begin();

  const back = 1 - interpolationAlpha;
  for (let i = particles.length - 1; i >= 0; i--) {
    const particle = particles[i];
    const x = particle.x + ((particle.prevX ?? particle.x) - particle.x) * back;
    const y = particle.y + ((particle.prevY ?? particle.y) - particle.y) * back;
    const screenX = x - camera.x;
    const screenY = (y - camera.y) * VIEW_SQUASH;
    if (screenX < -MARGIN || screenX > view.w + MARGIN) continue;
    if (screenY < -MARGIN || screenY > view.h + MARGIN) continue;

    const size = Math.max(0.1, particle.size ?? 1);
    if (particle.isGlow) {
      drawGlow(particle.onGround ? groundGlows : airGlows, particle, x, y, size);
    } else if (particle.isWake || particle.isVesselWake) {
      (particle.isWake ? churn : vesselFoam).stamp(foam, x, y, size, size, opacity(particle));
    } else {
      puffs.stamp(puff, x, y, 2 * size, 2 * size * UNSQUASH, opacity(particle), puffTint(particle));
    }
  }
  for (const name in batches) batches[name as keyof typeof batches].end();
}
