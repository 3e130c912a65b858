/** A damaged target in view smokes, the thicker the worse, and at the end it burns. */

import { isNearView } from "../core/camera.js";
import { between, chance } from "../core/chance.js";
import type { WorldTarget } from "../core/world-target.js";
import { addParticle } from "../drawing/index.js";
import { groundLiftAt } from "../world/index.js";

interface SmokeBand {
  /** The share of full health from which on it smokes so, and the share at which its flames show. */
  health: number;
  /** A puff's chance per tick. */
  rate: number;
  size: [low: number, high: number];
  color: { r: number; g: number; b: number; a: number };
}
/** The share of full health from which on a target smokes. */
const SMOKES = 0.75;
/** The worst first. */
const BANDS: readonly SmokeBand[] = [
  { health: 0.25, rate: 0.5, size: [4, 10], color: { r: 5, g: 5, b: 5, a: 0.85 } },
  { health: 0.5, rate: 0.4, size: [4, 10], color: { r: 60, g: 60, b: 60, a: 0.7 } },
  { health: SMOKES, rate: 0.2, size: [3, 7], color: { r: 130, g: 130, b: 130, a: 0.55 } },
];
const FLAME_RATE = 0.3;
const FLAMES = [
  { r: 255, g: 140, b: 0, a: 0.9 },
  { r: 255, g: 60, b: 0, a: 0.85 },
] as const;

/** Airborne and seaborne targets are drawn at their map point, all others on the terrain. */
function drawnY({ type, x, y }: WorldTarget): number {
  const isOnLand = type === "ground" || type === "sam" || type === "tst";
  return isOnLand ? y - groundLiftAt(x, y) : y;
}

/** One tick of a live target. */
export function emitDamageSmoke(target: WorldTarget): void {
  if (target.health > SMOKES * target.maxHealth || !isNearView(target.x, target.y, 0)) return;
  const health = target.health / target.maxHealth;
  const band = BANDS.findIndex((each) => health <= each.health);
  const { rate, size, color } = BANDS[band];
  const y = drawnY(target);
  if (chance() < rate) {
    const smoke = addParticle(target.x + between(-6, 6), y + between(-6, 6), between(...size), 300);
    smoke.vx = between(-0.15, 0.15);
    // A fighter's trail forms as it flies on; everything else's smoke rises.
    smoke.vy = target.type === "fighter" ? between(-0.15, 0.15) : between(-1.3, -0.3);
    smoke.color = color;
    smoke.shrinkRate = -0.02;
  }
  if (band === 0 && chance() < FLAME_RATE) emitFlame(target.x, y);
}

function emitFlame(x: number, y: number): void {
  const flame = addParticle(x + between(-5, 5), y + between(-5, 5), between(0.5, 2), 20);
  flame.vx = between(-0.4, 0.4);
  flame.vy = between(-1.1, -0.3);
  flame.color = FLAMES[chance() < 0.5 ? 0 : 1];
  flame.shrinkRate = 0.08;
  flame.isGlow = true;
  flame.onGround = true;
}
