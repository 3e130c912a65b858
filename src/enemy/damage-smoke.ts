/** A damaged target in view smokes, the thicker the worse, and at the end it burns. */

import { between, chance } from "../core/chance.js";
import { HIGH_Z, LIFT_PER_HEIGHT } from "../core/constants.js";
import { isNearView } from "../core/screen/camera.js";
import { kindOf } from "../core/world/target-kinds.js";
import type { WorldTarget } from "../core/world/world-target.js";
import { addParticle, puff, puffKind } from "../effects/index.js";
import { groundLiftAt } from "../world/index.js";

interface SmokeBand {
  /** The share of full health from which on it smokes so, and the share at which its flames show. */
  health: number;
  /** A puff's chance per tick. */
  rate: number;
  /** World units across. */
  size: [low: number, high: number];
  tint: number;
  a: number;
}
/** A fighter's smoke rises a little and still stays below the aircraft. */
const TRAIL_Z = HIGH_Z - 25;
/** The share of full health from which on a target smokes. */
const SMOKES = 0.75;
/** The worst first. */
const BANDS: readonly SmokeBand[] = [
  { health: 0.25, rate: 0.5, size: [8, 20], tint: 0x1c1a18, a: 0.5 },
  { health: 0.5, rate: 0.4, size: [8, 20], tint: 0x3c3c3c, a: 0.45 },
  { health: SMOKES, rate: 0.2, size: [6, 14], tint: 0x828282, a: 0.4 },
];
const FLAME_RATE = 0.3;
const FLAMES = [
  { r: 255, g: 140, b: 0, a: 0.9 },
  { r: 255, g: 60, b: 0, a: 0.85 },
] as const;

/** One tick of a live target. */
export function emitTargetSmoke(target: WorldTarget): void {
  if (target.health <= SMOKES * target.maxHealth && isNearView(target, 0)) smokeAndBurn(target);
}

/** The place in `BANDS` of a share of full health. */
function bandOf(health: number): number {
  let band = 0;
  while (health > BANDS[band].health) band++;
  return band;
}

function smokeAndBurn(target: WorldTarget): void {
  const band = bandOf(target.health / target.maxHealth);
  const isSmoking = chance() < BANDS[band].rate;
  const isBurning = band === 0 && chance() < FLAME_RATE;
  if (!isSmoking && !isBurning) return;
  const { place, fliesHigh } = kindOf(target);
  const lift = place === "land" ? groundLiftAt(target.x, target.y) : 0;
  if (isSmoking && fliesHigh) trailSmoke(target, BANDS[band]);
  else if (isSmoking) riseSmoke(target, lift, BANDS[band]);
  if (isBurning) emitFlame(target.x, target.y - lift);
}

const trail = puffKind({ z: TRAIL_Z, vz: 0.1, drag: 0.98, a: 0.5, wind: 0.6, air: true });

/** A fighter's trail forms as it flies on. */
function trailSmoke({ x, y }: WorldTarget, { size, tint }: SmokeBand): void {
  const across = between(size[0], size[1]);
  puff({
    ...trail,
    x,
    y: y + TRAIL_Z * LIFT_PER_HEIGHT,
    vx: between(-0.2, 0.2),
    vy: between(-0.2, 0.2),
    s0: 0.6 * across,
    s1: 2.6 * across,
    life: between(150, 240),
    tint,
  });
}

const rising = puffKind({ z: 4, thick: 40, wind: 0.6 });

/** Everything else's smoke rises. */
function riseSmoke({ x, y }: WorldTarget, lift: number, { size, tint, a }: SmokeBand): void {
  const across = between(size[0], size[1]);
  puff({
    ...rising,
    x: x + between(-6, 6),
    y: y + between(-6, 6),
    lift,
    vx: between(-0.15, 0.15),
    vz: between(0.5, 1),
    s0: across,
    s1: across + 45,
    tint,
    a,
  });
}

function emitFlame(x: number, y: number): void {
  addParticle("groundFlame", {
    x: x + between(-5, 5),
    y: y + between(-5, 5),
    size: between(0.5, 2),
    lifespan: 20,
    vx: between(-0.4, 0.4),
    vy: between(-1.1, -0.3),
    color: FLAMES[chance() < 0.5 ? 0 : 1],
    shrinkRate: 0.08,
  });
}
