/** Draws the particles in view: glows shine into what lies below, puffs cover it, foam lies flat on the sea. */

import type { Texture } from "pixi.js";
import { UNSQUASH, VIEW_SQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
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
import type { Particle, ParticleKind } from "../../core/sortie/particle.js";
import { particles } from "../../core/world/world-lists.js";
import { StampBatch } from "../drawing/stamp-batch.js";

/** Particles this far outside the view are left out, screen px at zoom 1. */
const MARGIN = 50;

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

interface Drawn extends Point {
  size: number;
  opacity: number;
  tint: number;
}

/** Where and how it shows between two ticks; null out of view. */
function findDrawn(particle: Particle): Drawn | null {
  const { kind, prevX, prevY, lifespan, maxLifespan, size, color } = particle;
  const back = 1 - interpolationAlpha;
  const x = particle.x + (prevX - particle.x) * back;
  const y = particle.y + (prevY - particle.y) * back;
  const screenX = x - camera.x;
  const screenY = (y - camera.y) * VIEW_SQUASH;
  if (screenX < -MARGIN || screenX > view.w + MARGIN) return null;
  if (screenY < -MARGIN || screenY > view.h + MARGIN) return null;
  const life = lifespan / maxLifespan;
  return {
    x,
    y,
    size: Math.max(0.1, size),
    opacity: Math.min(color.a, kind.isFoam ? wakeAlpha(life) : life),
    tint: (color.r << 16) | (color.g << 8) | color.b,
  };
}

function stampDrawn(batch: StampBatch, texture: Texture, look: Look, drawn: Drawn, tint?: number): void {
  const stamp = batch.next(texture, drawn, tint, Math.round(drawn.opacity * look.cover * 255));
  stamp.scaleX = (drawn.size * look.width) / texture.orig.width;
  stamp.scaleY = (drawn.size * look.height) / texture.orig.height;
}

export function drawParticles(): void {
  const { glow, puff, foam } = particleTextures;
  if (!glow || !puff || !foam) return;
  batches ??= newBatches();
  const { puffs, airFlames, airGlows, groundFlames, groundGlows, churn, vesselFoam } = batches;
  for (const name in batches) batches[name as keyof typeof batches].begin();

  const draw: Readonly<Record<ParticleKind["look"], (drawn: Drawn) => void>> = {
    puff: (drawn) => stampDrawn(puffs, puff, PUFF, drawn, drawn.tint),
    airGlow(drawn) {
      stampDrawn(airFlames, glow, FLAME, drawn);
      stampDrawn(airGlows, glow, GLOW, drawn);
    },
    groundGlow(drawn) {
      stampDrawn(groundFlames, glow, FLAME, drawn);
      stampDrawn(groundGlows, glow, GLOW, drawn);
    },
    churn: (drawn) => stampDrawn(churn, foam, FOAM, drawn),
    vesselFoam: (drawn) => stampDrawn(vesselFoam, foam, FOAM, drawn),
  };
  // The newest first: the older ones cover them.
  for (let i = particles.count - 1; i >= 0; i--) {
    const drawn = findDrawn(particles.all[i]);
    if (drawn) draw[particles.all[i].kind.look](drawn);
  }
  for (const name in batches) batches[name as keyof typeof batches].end();
}
