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

/** A picture's size on the map against the particle's, and how much of the particle's opacity it shows. */
interface Look {
  width: number;
  height: number;
  cover: number;
}
const PUFF: Look = { width: 2, height: 2 * UNSQUASH, cover: 1 };
/** It lies flat on the sea. */
const FOAM: Look = { width: 1, height: 1, cover: 1 };
const GLOW: Look = { width: 10, height: 10 * UNSQUASH, cover: 1 };
/** Light alone is lost on snow, so each glow also covers what lies below it. */
const FLAME: Look = { ...GLOW, cover: 0.5 };

const CHAFF_GREY = 0xaaaaaa;
const GUN_SMOKE_GREY = 0x444444;
const WHITE = 0xffffff;

function newBatches() {
  return {
    puffs: new StampBatch(particleLayer, "puffs", { index: 0 }),
    airFlames: new StampBatch(airGlowLayer, "airFlames"),
    airGlows: new StampBatch(airGlowLayer, "airGlows", { isGlowing: true }),
    groundFlames: new StampBatch(additiveParticleLayer, "groundFlames"),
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

/** The particle that is being drawn. Numbers handed from function to function would each be made anew. */
const drawn = { x: 0, y: 0, size: 0, opacity: 0 };

/** Finds where and how it shows between two ticks; false out of view. */
function findDrawn(particle: Particle): boolean {
  const back = 1 - interpolationAlpha;
  const x = particle.x + ((particle.prevX ?? particle.x) - particle.x) * back;
  const y = particle.y + ((particle.prevY ?? particle.y) - particle.y) * back;
  const screenX = x - camera.x;
  const screenY = (y - camera.y) * VIEW_SQUASH;
  if (screenX < -MARGIN || screenX > view.w + MARGIN) return false;
  if (screenY < -MARGIN || screenY > view.h + MARGIN) return false;
  const life = particle.lifespan / (particle.maxLifespan ?? USUAL_LIFE);
  drawn.x = x;
  drawn.y = y;
  drawn.size = Math.max(0.1, particle.size ?? 1);
  // Not "?.a ?? 1": each colour's opacity would leave a number behind.
  const most = particle.color ? particle.color.a : 1;
  drawn.opacity = Math.min(most, particle.isExpandingWake ? wakeAlpha(life) : life);
  return true;
}

function puffTint(particle: Particle): number {
  if (particle.isChaff) return CHAFF_GREY;
  if (particle.isGunSmoke) return GUN_SMOKE_GREY;
  const { color } = particle;
  if (particle.isVapor || !color) return WHITE;
  return (color.r << 16) | (color.g << 8) | color.b;
}

function stampDrawn(batch: StampBatch, texture: Texture, look: Look, tint?: number): void {
  const stamp = batch.next(texture, tint, Math.round(drawn.opacity * look.cover * 255));
  stamp.x = drawn.x;
  stamp.y = drawn.y;
  stamp.scaleX = (drawn.size * look.width) / texture.orig.width;
  stamp.scaleY = (drawn.size * look.height) / texture.orig.height;
}

export function drawParticles(): void {
  const { glow, puff, foam } = particleTextures;
  if (!glow || !puff || !foam) return;
  batches ??= newBatches();
  const { puffs, airFlames, airGlows, groundFlames, groundGlows, churn, vesselFoam } = batches;
  for (const name in batches) batches[name as keyof typeof batches].begin();

  for (let i = particles.count - 1; i >= 0; i--) {
    const particle = particles.all[i];
    if (!findDrawn(particle)) continue;
    if (particle.isGlow) {
      stampDrawn(particle.onGround ? groundFlames : airFlames, glow, FLAME);
      stampDrawn(particle.onGround ? groundGlows : airGlows, glow, GLOW);
    } else if (particle.isWake || particle.isVesselWake) {
      stampDrawn(particle.isWake ? churn : vesselFoam, foam, FOAM);
    } else {
      stampDrawn(puffs, puff, PUFF, puffTint(particle));
    }
  }
  for (const name in batches) batches[name as keyof typeof batches].end();
}
