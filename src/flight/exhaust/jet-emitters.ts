/** The jet's own fire and smoke: the afterburner's flame and the cannon's puffs. */

import { between, chance } from "../../core/chance.js";
import { FRAME_HEADINGS } from "../../core/constants.js";
import { pointAlong, radians } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { addParticle } from "../../effects/index.js";
import { jetNozzle, type Nozzle } from "./nozzle.js";

/** Particles a tick at full afterburner. */
const FLAME_RATE = 25;
const FLAME_COLOR = { r: 255, g: 175, b: 0, a: 0.4 };
/** Slowly, for the flame thins out towards its end: specks that shrank away would leave it in dots. */
const FLAME_SHRINKING = 0.12;
/** Below this speed the jet stands, and its flame is longer, wider and slower to fade. */
const STANDING_SPEED = 1.5;
const STANDING_SPREAD = 0.22;

const GUN_SMOKE_COLOR = { r: 68, g: 68, b: 68, a: 0.4 };
/** From the jet's middle to its muzzle, px of its frame. */
const MUZZLE_AHEAD = 60;

/** A burner that is lit: its nozzle as drawn, how far it is spooled up, and the aircraft's scale, speed and last step. */
export interface Burner extends Nozzle {
  /** 0 to 1. */
  intensity: number;
  scale: number;
  speed: number;
  stepX: number;
  stepY: number;
}

export function emitAfterburnerParticles(): void {
  const { afterburnerIntensity: intensity, visualScale: scale, currentSpeed: speed } = player;
  const nozzle = FLAME_RATE * intensity < 1 ? null : jetNozzle();
  if (!nozzle) return;
  const [stepX, stepY] = [player.x - player.prevX, player.y - player.prevY];
  emitFlame({ ...nozzle, intensity, scale, speed, stepX, stepY });
}

/** One tick of an afterburner's flame. */
export function emitFlame(burner: Readonly<Burner>): void {
  const { intensity, scale, stepX, stepY } = burner;
  const count = Math.floor(FLAME_RATE * intensity);
  const isStanding = burner.speed < STANDING_SPEED;
  const aft = radians(burner.deg - 180);
  for (let i = 0; i < count; i++) {
    const direction = isStanding ? aft + (chance() - 0.5) * STANDING_SPREAD : aft;
    const speed = between(0.5, 2) * intensity * scale * (isStanding ? 4 : 1);
    const vx = speed * Math.sin(direction);
    const vy = -speed * Math.cos(direction);
    // Spread along the way that the nozzle flew in this tick, so that the flame is one piece at any speed.
    const back = chance();
    const x = burner.x + (vx - stepX) * back;
    const y = burner.y + (vy - stepY) * back;
    const size = between(1.5, 3) * scale * (isStanding ? 1.4 : 1);
    addParticle("flame", {
      x,
      y,
      size,
      lifespan: isStanding ? between(10, 22) : between(4, 10),
      prevX: x - stepX,
      prevY: y - stepY,
      vx,
      vy,
      color: FLAME_COLOR,
      shrinkRate: FLAME_SHRINKING * scale,
    });
  }
}

/** Three puffs for each cannon shot, along the way flown since the last tick. */
export function emitGunSmoke(): void {
  const ahead = MUZZLE_AHEAD * player.visualScale;
  const muzzle = pointAlong(playerCentre(), FRAME_HEADINGS[player.currentFrame], ahead);
  for (let i = 0; i < 3; i++) {
    const back = 1 - i / 2;
    addParticle("smoke", {
      x: muzzle.x - (player.x - player.prevX) * back,
      y: muzzle.y - (player.y - player.prevY) * back,
      size: between(2, 6) * player.visualScale,
      lifespan: 180,
      vx: (chance() - 0.5) * 0.4,
      vy: (chance() - 0.5) * 0.4,
      color: GUN_SMOKE_COLOR,
      shrinkRate: 0.02,
    });
  }
}
